#include "kernel/saving/app_setting.h"

#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "kernel/saving/keyword_encryption.h"
#include "kernel/text/platform_json.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

bool ProjectSetting::VerifyLangValue() {
    if (defaultLang < 0 || defaultLang > 14) {
        CLog::Log("DefaultLang格式错误");
        return false;
    }
    if (langLibrary == 0 || langLibrary < -1 || langLibrary > 32766) {
        CLog::Log("LangLibrary格式错误" + std::to_string(langLibrary));
        return false;
    }
    DefaultLang = defaultLang;
    LangLibrary = langLibrary;
    return true;
}

namespace {
std::string gameName;

// A mode of the mini-game platform, told of once: by its first reader.
bool Announced(bool holds, bool& isAsked, const char* line) {
    if (!std::exchange(isAsked, true) && holds) CLog::Log(line);
    return holds;
}
} // namespace

std::string AppSetting::MineGameName() {
    if (gameName.empty()) {
        const std::string path = Application::DataPath();
        gameName = path.substr(path.rfind('/') + 1);
    }
    return gameName;
}

void AppSetting::SetMineGameName(std::string name) {
    // It comes from the host, too, and becomes a part of paths.
    if (name.empty() || StringTools::IsFolderName(name))
        gameName = std::move(name);
    else
        CLog::Error("no name of a game: " + name);
}

std::string AppSetting::PlatformName() {
    switch (Application::RunningPlatform()) {
    case Application::Platform::MacOS:
        return "OSX";
    case Application::Platform::Windows:
        return "Windows";
    case Application::Platform::iPhone:
        return "iOS";
    case Application::Platform::Android:
        return "Android";
    case Application::Platform::Web:
        return "WebGL";
    }
    return "";
}

std::string AppSetting::StreamingAssetsPath() {
    return Application::StreamingAssetsPath() + "/" + PlatformName() + "/" +
           KeywordEncryption::GetValue(MineGameName()) + "/";
}

std::string AppSetting::ABStreamingAssetsPath() {
    if (!IsDYResMode_Web()) return StreamingAssetsPath();
    return Webgl_dy_RemoteURL + "/" + PlatformName() + "/" + KeywordEncryption::GetValue(MineGameName()) + "/";
}

std::string AppSetting::PersistentDataPath() { return Application::PersistentDataPath() + "/" + PlatformName() + "/"; }
std::string AppSetting::DataPath() { return Application::DataPath() + "/"; }
std::string AppSetting::ExportResBaseDir() {
    return std::filesystem::absolute("ProtoConfig/Product/AssetBundles/").generic_string();
}

bool AppSetting::IsXYXNativeMode() {
    static bool isAsked = false;
    return Announced(EPlatformType == EReleasePlatform::RPWebGL_DY, isAsked,
                     "启动抖音Native模式,SDK接口将转入小游戏DYISDK");
}

bool AppSetting::IsDYResMode_Web() {
    static bool isAsked = false;
    return Announced(EPlatformType == EReleasePlatform::RPWebGL_DY && !Webgl_dy_RemoteURL.empty(), isAsked,
                     "抖音Native模式，资源选择放在云存储");
}

Routine AppSetting::LoadProjectSetting() {
    static bool isFinished = false;
    if (isFinished) co_return;
    auto request = WebRequest::Get(Application::StreamingAssetsPath() + "/ProjectSetting.json");
    request->Send();
    co_await request;
    isFinished = true;
    if (request->HasError()) {
        CLog::Warning("工程设置：" + request->error);
        co_return;
    }
    try {
        PSetting = PlatformJson::Read<ProjectSetting>(request->bytes);
    } catch (const std::exception& error) { CLog::Warning("工程设置：" + std::string(error.what())); }
}

} // namespace GameFrame
