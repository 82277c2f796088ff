#include "game/base/app_info.h"

#include "engine/system/log.h"
#include "kernel/time/game_frame_host.h"
#include "kernel/tools/clog.h"
#include "sdk/core/vex_sdk_manager.h"

namespace GameFrame::APPInfo {

void InitializeApp() {
    CLog::Log("InitAppInfo");
    AppSetting::EPlatformType = releasePlatform;
    AppSetting::IsReleaseAB = true;
    CLog::Log("IsReleaseAB");
    VexSDK::VexSDKManager::InitSDK();
    GameFrameHost::Init();
}

void ShowAppBuildVersion() {
    AppSetting::appBuildTestApkVer = "2312181829";
    Engine::Log::Info("App打包版本：" + AppSetting::appBuildTestApkVer);
}

} // namespace GameFrame::APPInfo
