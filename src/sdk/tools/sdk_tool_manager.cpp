#include "sdk/tools/sdk_tool_manager.h"

#include "engine/system/application.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/time/game_frame_host.h"
#include "kernel/tools/clog.h"
#include "presentation/lang/lang_module.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/core/domain_isolation.h"
#include "sdk/core/sdk_define.h"
#include "sdk/core/util.h"
#include "sdk/core/vex_sdk_manager.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(SDKToolManager)

void SDKToolManager::OnCreate() {
    Instance = this;
    IsDebugVer = IsDebugVersion() || AppSetting::IsIgnoreSDK;
}

void SDKToolManager::OnStart() {
    if (!AppSetting::IsVersionPackage && IsDebugVer) ShowToast("请注意，这个包是测试包！！！！");
    InitConfig();
    StartRoutine(LoadGameInfo());
}

// The device

void SDKToolManager::VibrateStatic_Override(int64_t milliseconds, int shakeLevel) {
    if (GlobalData::Vibration() != 0) VibrateStatic(milliseconds, shakeLevel);
}

void SDKToolManager::AppQuit() { Application::Quit(); }

void SDKToolManager::CleanAllFileCache() {
    CLog::FrameworkLog("CleanAllFileCache清除缓存");
    if (ISDK* platform = VexSDKManager::Instance()->OtherPlatformSdk()) platform->CleanAllFileCache();
}

int64_t SDKToolManager::GetServerTimeByServerTimeZone() {
    const int64_t time = GetServerTimeByServerTimeZoneStatic();
    return time == 0 ? 0 : time - ServerTimeDifference;
}

void SDKToolManager::StartSettingStatic_M(const std::string& pageTitle) {
    StartSettingStatic(pageTitle.empty() && LangModule::IsChinaPhone ? "更多设置" : pageTitle);
}

// The testers' tool

void SDKToolManager::checkTestModeCallback(const std::string& data) {
    Log::Info("获取内网情况：" + data);
    if (Util::DataParse(data).Int("code") == 1) {
        IntranetResult = true;
        CLog::SetIsShowLog(true);
        if (GlobalData::IsReleaseVersion()) {
            ShowToast("警告：正式包开启GM模块");
            ReportManager::Instance->ReportGMLogOpen();
        }
    }
    IsIntranetCheckOver = true;
}

Task<void> SDKToolManager::Await() {
    constexpr double LongestWait = 10;
    const double end = Time::Unscaled() + LongestWait;
    co_await Until([this, end] { return IsIntranetCheckOver || Time::Unscaled() >= end; });
}

Task<bool> SDKToolManager::IsCanShowGM() {
    if (IsDebugVer) co_return true;
    IntranetResult = IsIntranetCheckOver = false;
    CheckTestModeStatic();
    co_await Await();
    const std::string parameter = AppInfoManager::GetOnlineConfigParams("gm_tool_param");
    if (parameter.empty()) co_return bool(IntranetResult);
    const int value = Util::ToInt(parameter);
    Log::Info("GM在线参数值为" + std::to_string(value));
    if (value == 1) ShowToast("警告！，GM在线参数为1");
    co_return value == 1;
}

// Addresses

std::string SDKToolManager::GetGameCDNDomainStatic_Override(CdnType cdnType) {
    constexpr int MainlandChina = 100;
    if (AppInfoManager::GetLocaleCountryCode() != MainlandChina) return GetGameCDNDomainStatic("cdn-xjp");
    return GetGameCDNDomainStatic(cdnType == CdnType::Old ? "pelqoapposs" : "cdn-hz");
}

std::string SDKToolManager::GetGameNewCDNDomainByTeam(TeamType teamType) {
    const char* team = teamType == TeamType::Team4 ? "chuangxin" : teamType == TeamType::Team5 ? "app-vy" : "app-3";
    const std::string address = GetGameCDNDomainStatic_Override(CdnType::New) + "/" + team + "/" +
                                (GlobalData::IsReleaseVersion() ? "Release" : "Test") + "/" +
                                AppSetting::MineGameName() + "/" + AppSetting::PlatformName();
    CLog::SDKLog("获取的CDN地址：" + address);
    return address;
}

std::string SDKToolManager::GetGameBizDomainStatic_Override(const std::string& gamename, DType dType,
                                                            const std::string& businessName) {
    if (dType == DType::RD) {
        return AppSetting::IsXYXNativeMode() ? DomainIsolationMgr::GetGameDonmain(gamename, businessName)
                                             : GetGameBizDomainStatic(gamename, businessName);
    }
    if (IsActiveD) return GameFrameHost::Instance()->GetDomainValue(gamename, int(dType), businessName);
    CLog::SDKLog("要获取测试域名，请打开[NetDType]在线参数");
    return "";
}

void SDKToolManager::InitConfig() {
    const std::string type = AppInfoManager::GetOnlineConfigParams(SdkDefine::DParam);
    if (type.empty() || type == "1") return;
    IsActiveD = true;
    if (!IsDebugVer) {
        ShowToast("错误!，非法的域名获取模式");
        ReportManager::Instance->ReportGetDType();
    }
    CLog::SDKLog("准备加载域名配置");
    GameFrameHost::Instance()->LoadDomainTable();
}

} // namespace VexSDK
