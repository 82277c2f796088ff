// Packs of the games' resources, delivered by a store: SDKToolManager's part of them.

#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "sdk/core/util.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace VexSDK {

using namespace GameFrame;
using PackType = GameFrame::GPAssetPackType;

Routine SDKToolManager::LoadGameInfo() {
    const auto request = WebRequest::Get(Application::StreamingAssetsPath() + "/" + GameConst::GameInfoFileName);
    request->Send();
    co_await request;
    if (!request->HasError()) ReadGameInfo(request->bytes);
    m_gameInfoReadOver = true; // whatever came: the game's start waits for it
    CLog::FrameworkLog("加载玩法信息文件完成");
}

void SDKToolManager::ReadGameInfo(const std::string& json) {
    std::vector<GameInfo> rows;
    try {
        rows = PlatformJson::Read<std::vector<GameInfo>>(json);
    } catch (const std::exception& error) { return CLog::Error(std::string("GADConfig: ") + error.what()); }
    dicGameInfo.emplace();
    for (auto& row : rows) {
        if (!dicGameInfo->emplace(row.GameName, row).second)
            CLog::Warning("多玩法信息表中有重复的GameName=[" + row.GameName + "]");
    }
    if (!GlobalData::IsReleaseVersion()) ShowToast("警告：，请确认是否开启谷歌资源分包");
    CLog::FrameworkLog("加载多玩法信息配置表成功" + json);
}

Routine SDKToolManager::AwaitLoadGameInfo() {
    co_await Until([this] { return m_gameInfoReadOver; });
}

PackType SDKToolManager::GetGameAssetType(const std::string& GameName) {
    if (!dicGameInfo) return PackType::Disable;
    const auto game = dicGameInfo->find(GameName);
    return game == dicGameInfo->end() ? PackType::Disable : game->second.GPAssetPackType;
}

int SDKToolManager::GetGameAssetState(const std::string& GameName) {
    enum { Absent, Ready, Downloading };
    if (!dicGameInfo) {
        CLog::Warning("GameInfo集合未null");
        return Absent;
    }
    if (GetGameAssetType(GameName) == PackType::Disable) {
        CLog::FrameworkLog("[" + GameName + "]不进行资源分包");
        return Ready;
    }
    if (GetGoogleAssetPath(GameName).empty()) return downingGameAssets.contains(GameName) ? Downloading : Absent;
    downingGameAssets.erase(GameName);
    return Ready;
}

void SDKToolManager::DownGameAsset(const std::string& GameName) {
    const std::string game = "[" + GameName + "]";
    if (GetGameAssetType(GameName) == PackType::Disable) return CLog::FrameworkLog(game + "不进行资源分包,不触发下载");
    if (!GetGoogleAssetPath(GameName).empty()) return CLog::FrameworkLog("本地拥有" + game + "资源包,不进行重复下载");
    CLog::FrameworkLog("本地未拥有" + game + "资源包");
    const bool isNew = downingGameAssets.insert(GameName).second;
    CLog::FrameworkLog(isNew ? "开始下载" + game + "资源" : game + " 重新下载");
    DownloadGoogleAsset(GameName);
}

void SDKToolManager::downloadGoogleAssetSuccessCallBack(const std::string& data) {
    CLog::SDKLog("downloadGoogleAssetSuccessCallBack回调" + data);
    DownloadGoogleAssetResultCallBack(Util::DataParse(data)["moduleName"], 0);
}

void SDKToolManager::downloadGoogleAssetFailCallBack(const std::string& data) {
    constexpr int UnknownError = 2;
    CLog::SDKLog("downloadGoogleAssetFailCallBack回调" + data);
    const Answer answer = Util::DataParse(data);
    DownloadGoogleAssetResultCallBack(answer["moduleName"], answer.Int("errorCode", UnknownError));
}

void SDKToolManager::downloadGoogleAssetScheduleCallBack(const std::string& data) {
    CLog::SDKLog("downloadGoogleAssetScheduleCallBack回调" + data);
    const Answer answer = Util::DataParse(data);
    DownloadGoogleAssetProgressEvent(answer["moduleName"], answer.Long("downloadSize"), answer.Long("totalSize"));
}

} // namespace VexSDK
