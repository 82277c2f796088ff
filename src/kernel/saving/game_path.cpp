#include "kernel/saving/game_path.h"

#include "engine/system/application.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

#include <filesystem>

namespace GameFrame {

namespace {

// The game is played also where nothing can be stored: the first save that fails tells the player.
void Make(const std::string& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) CLog::Error("\"" + folder + "\" can't be made: " + error.message());
}

} // namespace

GamePath& GamePath::Instance() {
    static GamePath& instance = *new GamePath;
    return instance;
}

GamePath::GamePath() {
    const std::string data = Application::DataPath();
    const std::string base =
        Application::IsPhone() ? Application::PersistentDataPath() + "/" : data.substr(0, data.rfind('/') + 1);
    RootPath = base + "LocalFile/";
    LogPath = RootPath + "Log/";
    UserDataPath = RootPath + "UserData/";
    AssetsDataPath = RootPath + "AssetsData/";
    StreamingAssetsPath = Application::StreamingAssetsPath();
    for (auto& folder : {RootPath, LogPath, UserDataPath, AssetsDataPath}) Make(folder);
}

void GamePath::FindMineGamePath() {
    ReshMineGameDataPath();
    PatchMainfestPath = AssetsDataPath + AppSetting::MineGameName() + "/";
    PatchAseetsPath = PatchMainfestPath + "Data/";
    for (auto& folder : {MineGameDataPath, MineGameDataBasePath, PatchMainfestPath, PatchAseetsPath}) Make(folder);
}

void GamePath::ReshMineGameDataPath() {
    MineGameDataBasePath = RootPath + AppSetting::MineGameName() + "/";
    const std::string userId = GlobalData::LoginUserID();
    MineGameDataPath = StringTools::IsFolderName(userId) ? MineGameDataBasePath + userId + "/" : MineGameDataBasePath;
}

void GamePath::CreateUserFolder(const std::string& userId) {
    if (userId.empty())
        CLog::FrameworkLog("创建用户文件夹失败，用户ID为空");
    else if (StringTools::IsFolderName(userId))
        Make(RootPath + AppSetting::MineGameName() + "/" + userId + "/");
}

std::string GamePath::GetXcodeIosPath() {
    CLog::Warning("当前平台不是IOS，此方法返回null");
    return "";
}

} // namespace GameFrame
