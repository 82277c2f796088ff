#include "game/start/mine_game_main.h"

#include "engine/system/application.h"
#include "engine/system/log.h"
#include "game/play/interstitial_rules.h"
#include "game/start/procedures.h"
#include "game/start/roll_call.h"
#include "game/tables/config_mgr.h"
#include "kernel/application/mine_game_logic_module.h"
#include "kernel/application/missing_files.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/user_data_prefs.h"
#include "kernel/time/time_module.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/effects/effect_module.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/ui_module.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/bundles/resources_module.h"
#include "resources/bundles/version_mondule.h"
#include "resources/pools/object_pool_manager.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace Velmira2 {

using namespace GameFrame;
using namespace VexSDK;

void MineGameMain::OnCreate() {
    AppSetting::SetMineGameName(AppName);
    sceneObject->SurviveSceneLoads();
    UserDataPrefs::OnInit();
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<VersionMondule>(), [this] { OnVersionModuleReady(); });
}

void MineGameMain::OnVersionModuleReady() {
    LogInitStep("VersionMondule初始化完成");
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<AssetbundleModule>(), [this] { OnAssetBundleModuleReady(); });
}

void MineGameMain::OnAssetBundleModuleReady() {
    LogInitStep("资源模块初始化完成，开始初始化其他次级模块");
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<ResourcesModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<UIModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<LangModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<FsmManager>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<MineGameLogicModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<TimeModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<EffectModule>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<ObjectPoolManager>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<ProcedureManager>(), [this] { OnCoreModulesReady(); });
}

void MineGameMain::OnCoreModulesReady() {
    StartModules();
    StartRoutine(LoadingStartTask());
}

Routine MineGameMain::LoadingStartTask() {
    Engine::Log::Info("OpenLoadingUI");
    co_await NextFrame();
    // Screens need the root, whose layout may take longer than a frame.
    co_await Until([] { return GameFrameEntry::GetModule<UIModule>()->IsInitialized; });
    LoadConfigBundle();
}

void MineGameMain::LoadConfigBundle() {
    LogInitStep("LoadingUIOpen");
    SDKToolManager::Instance->EngineGameStart_Override();
    ResLoadHelper::LoadAsset("data/config", [this](Ptr<ResourcesInfo> bundle) { OnConfigLoaded(bundle); });
}

void MineGameMain::OnConfigLoaded(Ptr<ResourcesInfo> bundle) {
    LogInitStep("ConfigLoadOver");
    const bool isRead = bundle && bundle->bundle && Guard("the game's tables", [&] {
                            ConfigMgr::Instance().SetConfigABRes(bundle);
                            ConfigMgr::Instance().Initialize();
                        });
    if (isRead)
        InitGameLogic();
    else
        EndForMissingFiles();
}

void MineGameMain::InitGameLogic() {
    LogInitStep("开始初始化进游戏前的逻辑");
    Application::SetTargetFrameRate(60);
    Application::SetAntiAliasing(4);
    RegisterProcedures();
    auto logic = GameFrameEntry::GetModule<MineGameLogicModule>();
    for (auto& control : LogicControls()) logic->RegisterLogicCtr(control, false);
    AudioManager::Instance().InitAudioManager();
    logic->InitCtrl(true);
    ConfigMgr::Instance().InitChanelData();
    MoudleManager::Instance().RegistAddMessage();
    BeginPlay();
    GameFrameEntry::GetModule<ProcedureManager>()->StartProcedure<Procedure::ProcedurePreLoad>();
}

void MineGameMain::RegisterProcedures() {
    GameFrameEntry::GetModule<ProcedureManager>()->Register(
        {New<Procedure::ProcedurePreLoad>(), New<Procedure::ProcedureStarGame>(), New<Procedure::ProcedureExitGame>()});
}

} // namespace Velmira2
