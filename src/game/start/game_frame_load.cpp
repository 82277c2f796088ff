#include "game/start/game_frame_load.h"

#include "engine/content/scenes.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/tools/clog.h"
#include "presentation/screens/ui_module.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/bundles/resources_module.h"
#include "resources/bundles/version_mondule.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace GameFrame {

using namespace VexSDK;

namespace {
constexpr const char* NoGame = "-1";
}

void GameFrameLoad::OnCreate() {
    if (auto screens = GameFrameEntry::HaveModule<UIModule>()) screens->CloseAllNow();
}

void GameFrameLoad::OnStart() {
    VexSDKManager::Instance()->AdddStartGameAction([self = Ref<GameFrameLoad>(this)](const std::string& appName) {
        if (self) self->OnSdkStartGame(appName);
    });
    CLog::Log("进入到GameFrameLoad场景");
    GameFrameEntry::Shutdown();
    if (GameFrameEntry::IsGoGameMenu)
        GoToMenu();
    else if (GlobalData::MineAppName != NoGame)
        StartModuleInitialisation();
    else if (!std::exchange(firstEntry, false) || GameFrameEntry::IsStarted)
        SDKToolManager::ShowUnionGameStatic(GlobalData::EngineType, GlobalData::GameName);
}

void GameFrameLoad::GoToMenu() {
    if (GlobalData::MineAppName == NoGame)
        SDKToolManager::GoUnionGameHomeStatic();
    else if (!GameFrameEntry::GameMenuSceneName.empty())
        Scenes::Load(GameFrameEntry::GameMenuSceneName);
    else
        CLog::Error("游戏菜单场景是空的");
}

void GameFrameLoad::OnSdkStartGame(const std::string& appName) {
    GlobalData::MineAppName = appName;
    StartModuleInitialisation();
}

void GameFrameLoad::StartModuleInitialisation() {
    AppSetting::SetMineGameName(GlobalData::MineAppName);
    GameFrameEntry::GetModule<VersionMondule>();
    GameFrameEntry::GetModule<AssetbundleModule>();
    GameFrameEntry::GetModule<ResourcesModule>();
    moduleQueue = GameFrameEntry::GetAllModule();
    initialising = true;
    InitialiseNext();
}

void GameFrameLoad::InitialiseNext() {
    const auto module = moduleQueue.front();
    moduleQueue.pop();
    GameFrameEntry::Initialize(module, [self = Ref<GameFrameLoad>(this)] {
        if (self) self->moduleReady = true;
    });
}

void GameFrameLoad::OnUpdate() {
    if (!initialising || !std::exchange(moduleReady, false)) return;
    if (!moduleQueue.empty()) {
        InitialiseNext();
        return;
    }
    initialising = false;
    CLog::Log("模块Initialize完成");
    EnterMainScene();
}

void GameFrameLoad::EnterMainScene() {
    GameFrameEntry::Start();
    Scenes::Load(GameConst::MineGameMainScene); // built in, as at the first start
}

} // namespace GameFrame
