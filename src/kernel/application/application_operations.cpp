// The operations of GameFrameEntry that concern the whole application: pausing, common settings, switching games.

#include "engine/content/scenes.h"
#include "engine/system/application.h"
#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/time/game_frame_host.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/utils.h"

namespace GameFrame {

void GameFrameEntry::ResourcesModuleUpdate(float frameTime, float unscaledFrameTime) {
    if (AppSetting::UseNewRes || !IsStarted) return;
    // By name: the kernel doesn't know the resource layer's classes.
    if (auto* type = Type::Find("GameFrame.ResourcesModule")) {
        FindOrCreateModule(*type)->OnModuleUpdate(frameTime, unscaledFrameTime);
    }
}

void GameFrameEntry::PauseGame(bool pause, bool setTimeScale) {
    if (setTimeScale) Time::SetScale(pause ? 0 : 1);
    GameFrameHost::Instance()->SetTriggerPause(pause);
}

bool GameFrameEntry::IsPauseGame() { return GameFrameHost::Instance()->PauseState == GamePauseState::Pause; }

void GameFrameEntry::CommonSettings() {
    auto& sdk = Services::Sdk();
    sdk.InitSDK();
    const float dpi = Application::ScreenDpi();
    Utility::Converter::ScreenDpi = dpi > 0 ? dpi : DefaultScreenDpi;
    Application::SetTargetFrameRate(AppSetting::GameFrameRate);
    Services::Account().SetAdsGameName(AppSetting::MineGameName() + "," + AppSetting::mineGameModelName);
    const bool isRelease = GlobalData::IsReleaseVersion();
    const bool isLogged = !isRelease || sdk.IsSupportLog();
    CLog::SetIsShowLog(isLogged);
    if (isRelease && isLogged) {
        sdk.ShowToast("警告：正式包开启了日志");
        sdk.ReportLogOpen();
    }
}

namespace {
void LoadLoaderScene(bool isGoGameMenu, const std::string& appName) {
    GameFrameEntry::IsGoGameMenu = isGoGameMenu;
    GlobalData::MineAppName = appName;
    Scenes::Load("GameFrameLoad");
}
} // namespace

void GameFrameEntry::StartGame(const std::string& appName, const std::string& gameMenuScene) {
    Services::Presentation().HideTransition([=] {
        if (!gameMenuScene.empty()) GameMenuSceneName = gameMenuScene;
        MsgDispatcher::SendMessage(GlobalEventType::ReadyExitGame);
        Services::Account().HideBanner();
        LoadLoaderScene(false, appName);
    });
}

void GameFrameEntry::BackToGameGameMenu() {
    Services::Presentation().HideTransition([] {
        Services::Account().HideBanner();
        MsgDispatcher::SendMessage(GlobalEventType::ReadyExitGame);
        LoadLoaderScene(true, Services::Sdk().IsGameHomeInEngine() ? "0" : "-1");
    });
}

void GameFrameEntry::StartOtherEngineGame(int engineType, const std::string& gameName) {
    if (engineType == 1) {
        CLog::Error("当前引擎的游戏请使用StartGame启动");
        return;
    }
    MsgDispatcher::SendMessage(GlobalEventType::ReadyExitGame);
    GlobalData::EngineType = engineType;
    GlobalData::GameName = gameName;
    LoadLoaderScene(false, "-1");
}

void GameFrameEntry::EnterHomeUI() {
    Services::Sdk().TriggerPermissionRequest(++HomeUIOpenCount, float(Time::Real()));
    Services::Account().ShowUpdateDialog();
}

} // namespace GameFrame
