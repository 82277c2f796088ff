#include "sdk/sdk_services.h"

#include "kernel/saving/app_setting.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/appinfo/permission_mgr.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace VexSDK {

using namespace GameFrame;

namespace {

struct Sdk : SdkServices {
    void InitSDK() override { VexSDKManager::InitSDK(); }

    // The device and the application
    void ShowToast(const std::string& text) override { ToolBridge::ShowToast(text); }
    bool IsSupportLog() override { return ToolBridge::IsSupportLogStatic(); }
    bool IsDebugVersion() override { return SDKToolManager::Instance && SDKToolManager::Instance->IsDebugVer; }
    int DaysByFirstLaunch() override { return ToolBridge::GetDaysByFirstLaunch(); }
    std::string DeviceId() override { return AppInfoBridge::GetDeviceId(); }
    std::string VersionName() override { return AppInfoBridge::GetVersionName(); }
    std::string PackageName() override { return AppInfoBridge::GetPackageName(); }
    std::string VexId() override { return AppInfo().GetVexId(); }
    void SetGameId(int id) override { AppInfo().SetGameId(id); }
    std::string GetInstallVersion() override { return AppInfoBridge::GetInstallVersion(); }
    int GetNetworkingState() override { return ToolBridge::GetNetworkingStateStatic(); }
    int GetLocaleLanguageCode() override { return AppInfoBridge::GetLocaleLanguageCode(); }
    int GetSystemLanguage() override { return AppInfoBridge::GetSystemLanguage(); }

    // Addresses and packs of the game's resources
    std::string GetGameNewCDNDomainByTeam(int team) override {
        return Tools().GetGameNewCDNDomainByTeam(TeamType(team));
    }
    Routine AwaitLoadGameInfo() override { return Tools().AwaitLoadGameInfo(); }
    int GetGameAssetType(const std::string& gameName) override { return int(Tools().GetGameAssetType(gameName)); }
    std::string GetGoogleAssetPath(const std::string& gameName) override {
        return ToolBridge::GetGoogleAssetPath(gameName);
    }

    bool IsGameHomeInEngine() override { return Tools().IsGameHomeEngine(); }

    // Texts that another platform keeps
    std::string GetOtherPlatformText(const std::string& key) override {
        ISDK* platform = VexSDKManager::Instance()->OtherPlatformSdk();
        return platform ? platform->WebGlGetStringSync(key, "") : "";
    }
    void SetOtherPlatformText(const std::string& key, const std::string& text) override {
        if (ISDK* platform = VexSDKManager::Instance()->OtherPlatformSdk()) platform->WebGlSetStringSync(key, text);
    }

    // Switches and permissions
    bool GetSDKOpenFunctionState(SDKOpenFunction function, bool isRefresh) override {
        return VexSDKManager::Instance()->GetSDKOpenFunctionState(function, isRefresh);
    }
    void BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons,
                         const Args& arguments) override {
        VexSDKManager::Instance()->BindFunctionBtn(function, buttons, arguments);
    }
    void TriggerPermissionRequest(int homeOpenCount, float secondsSinceStart) override {
        PermissionMgr::TriggerPermissionRequest(homeOpenCount, secondsSinceStart);
    }
    void ClearPermissions() override { PermissionMgr::ClearPermissions(); }

    // Short sounds
    void PreloadEffect(const std::string& paths) override { ToolBridge::PreloadEffect(paths); }
    int PlayEffect(const std::string& path, float volume) override {
        return ToolBridge::PlayEffect(path, false, 1, 0, volume);
    }
    void StopEffect(int id) override { ToolBridge::StopEffect(id); }
    void SetEffectsVolume(float volume) override { ToolBridge::SetEffectsVolume(volume); }
    void End() override { ToolBridge::End(); }

    // Reports
    void EngineGameStart() override { ToolBridge::EngineGameStart(); }
    void ReportStartGame() override { Reports().StartMineGame(); }
    void ReportGameNetInfo(const std::string& url, int errorCode, const std::string& error, int milliseconds) override {
        Reports().ReportGameNetInfo(0, url, error.empty() ? "1" : "0", errorCode, error, milliseconds);
    }
    void ReportLogOpen() override { Reports().ReportGMLogOpen(); }
    void ReportUserIdChanged(const std::string& from, const std::string& to) override {
        Reports().ReportLoginUserIDChange(from, to);
    }
    void ReportClientError(int code, const std::string& text) override {
        if (ReportManager::Instance) Reports().Reportclient_error(code, text); // it may come before the start
    }
    void ReportUserDataSaved(const std::string& text) override { Reports().ReportSaveUserData(text); }
    void ReportLoginSync(const std::string& event, const Args& arguments) override;

private:
    static SDKToolManager& Tools() { return *SDKToolManager::Instance; }
    static AppInfoManager& AppInfo() { return *AppInfoManager::Instance; }
    static ReportManager& Reports() { return *ReportManager::Instance; }

    std::string syncedUser;
};

// Every event of the synchronisation carries the user that it began with.
void Sdk::ReportLoginSync(const std::string& event, const Args& arguments) {
    ReportProperties properties;
    if (event == "login_startsyndata") {
        syncedUser = std::to_string(arguments.Get<int64_t>(0));
        properties = {{"login_isfocusupdate", int(arguments.Get<bool>(1))},
                      {"login_isnewplayer", int(arguments.Get<bool>(2))}};
    } else if (event == "login_SynDatachangeuser") {
        properties = {{"login_lastuid", arguments[0]}};
    } else if (arguments.size() > 0) {
        std::string keys;
        for (auto& key : arguments) keys += key.Or<std::string>() + "*";
        properties = {{"login_keys", keys}};
    }
    properties.emplace_back("login_uid", syncedUser);
    Reports().Report(event, properties);
}

} // namespace

void InstallSdk() { Services::Install<SdkServices>(new Sdk); }

} // namespace VexSDK
