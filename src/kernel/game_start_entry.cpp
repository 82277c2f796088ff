/*
 * Runs the start-up as a chain of callbacks: the version module's completion leads to the resource
 * module, then to the UI, then to the remaining modules, after which the game's IGameStart
 * component takes over. That component leads back in through LoadingUIShow and InitConfigOver, and
 * play begins only once it has called both. Three flags decide what a frame steps: resources alone
 * while loading, all modules during play, nothing after the exit.
 */
#include "kernel/game_start_entry.h"

#include "engine/scene_object.h"
#include "engine/time.h"
#include "kernel/app_setting.h"
#include "kernel/clog.h"
#include "kernel/data_manager.h"
#include "kernel/game_frame_entry.h"
#include "kernel/game_path.h"
#include "kernel/global_data.h"
#include "kernel/mine_game_logic_module.h"
#include "kernel/msg_dispatcher.h"
#include "kernel/services.h"
#include "kernel/update_manager.h"

namespace GameFrame {

DEFINE_TYPE(IGameStart)
DEFINE_TYPE(GameStartEntry)

void IGameStart::LoadingUIShow() { StartEntry->OpenLoading(); }
void IGameStart::InitConfigOver() { StartEntry->BeginGame(); }

namespace {
// By name: most modules belong to layers above.
void Initialize(const std::string& module, Action completed = nullptr, const Args& arguments = {}) {
    GameFrameEntry::Initialize(GameFrameEntry::GetModule("GameFrame." + module), std::move(completed), arguments);
}
void Save() {
    UserDataPrefs::OnSave();
    DataManagerPool::Instance().SaveData();
}
} // namespace

void GameStartEntry::LogStart(const std::string& text) const {
    if (isShowInitGameLog) CLog::Log(text);
}

void GameStartEntry::OnCreate() {
    GameStart = sceneObject->GetComponent<IGameStart>();
    // Without the component nothing is initialised and the update flags stay false, so OnUpdate
    // does nothing.
    if (!GameStart) {
        CLog::Error("游戏启动失败，缺少游戏启动入口脚本");
        return;
    }
    // Must be set before InitPatchManager runs, since LoadingUIShow and InitConfigOver go through
    // it.
    GameStart->StartEntry = this;
    // In a collection the global values replace this component's own. That has to happen before
    // AppName is passed on below and before OnCoreModulesReady reads the language.
    if (AppSetting::IsGameColletion) {
        AppName = GlobalData::MineAppName;
        appDefaultLangType = GlobalData::appDefaultLangType;
        langLibrary = GlobalData::localELangLibrary;
    }
    AppSetting::SetMineGameName(AppName);
    sceneObject->SurviveSceneLoads();
    UserDataPrefs::OnInit();
    Initialize("VersionMondule", [this] { OnVersionModuleReady(); });
}

void GameStartEntry::OnVersionModuleReady() {
    LogStart("VersionMondule初始化完成");
    constexpr int HostMode = 3, Team3 = 0;
    auto next = [this] { OnResourceModuleReady(); };
    if (AppSetting::UseNewRes)
        Initialize("PackageResourcesModule", next, {HostMode, Team3});
    else
        Initialize("AssetbundleModule", next);
}

void GameStartEntry::OnResourceModuleReady() {
    LogStart("资源模块初始化完成");
    // No completion is passed here, so the UI module is requested without waiting for a callback
    // from this one.
    if (!AppSetting::UseNewRes) Initialize("ResourcesModule");
    Initialize("UIModule", [this] { OnUIModuleReady(); });
}

void GameStartEntry::OnUIModuleReady() {
    LogStart("UI模块初始化完成，开始初始化其他次级模块");
    // These report to nobody; only the completion of ProcedureManager, requested last, leads on.
    for (auto* module :
         {"LangModule", "FsmManager", "MineGameLogicModule", "TimeModule", "EffectModule", "ObjectPoolManager"}) {
        Initialize(module);
    }
    Initialize("ProcedureManager", [this] { OnCoreModulesReady(); });
}

void GameStartEntry::OnCoreModulesReady() {
    GameFrameEntry::Start();
    LogStart("核心模块初始化完成");
    GamePath::Instance().FindMineGamePath();
    // Set before InitPatchManager, which may run straight through to BeginGame within the call.
    // Set after it, the flag would undo the reset there and stay on during play.
    IsResourceUpdate = true;
    Services::Presentation().SetLanguageLibrary(langLibrary, appDefaultLangType);
    GameStart->InitPatchManager();
}

void GameStartEntry::OpenLoading() {
    LogStart("LoadingUIOpen");
    Services::Sdk().EngineGameStart();
    if (AppSetting::UseNewRes) {
        GameStart->InitConfig_newRes();
    } else if (LoadConfigBundle) {
        // The bundle may arrive when this entry is gone, so the callback tests its reference
        // before using it.
        LoadConfigBundle([self = Ref<GameStartEntry>(this)](Ptr<Counted> bundle) {
            if (!self) return;
            self->LogStart("ConfigLoadOver");
            self->GameStart->InitConfig(bundle);
        });
    } else {
        CLog::Error("GameStartEntry: nothing loads the configuration");
    }
}

void GameStartEntry::BeginGame() {
    LogStart("开始初始化进游戏前的逻辑");
    GameStart->SetLayerCollisionMatrix();
    GameStart->MnieGameProjectSetting();
    GameStart->RegisterProcedure();
    GameStart->RegisterLogicCtr();
    Services::Presentation().InitAudio();
    // The controllers are registered before this call; fast mode passes false.
    GameFrameEntry::GetModule<MineGameLogicModule>()->InitCtrl(!m_Fastmode);
    IsResourceUpdate = false;
    IsModuleUpdate = true;
    LogStart("开始游戏");
    Services::Sdk().SetGameId(gameId);
    GameFrameEntry::CommonSettings();
    Services::Sdk().ReportStartGame(AppName);
    // Added before StartGame, so that an exit sent from inside that call is already heard.
    MsgDispatcher::AddEventListener(GlobalEventType::ExitGame, On<&GameStartEntry::OnExitGame>(this));
    GameStart->StartGame();
}

void GameStartEntry::OnUpdate() {
    if (IsStopped) return;
    if (IsResourceUpdate) GameFrameEntry::ResourcesModuleUpdate(Time::Delta(), Time::UnscaledDelta());
    if (IsModuleUpdate) GameFrameEntry::Update(Time::Delta(), Time::UnscaledDelta());
}

void GameStartEntry::OnApplicationFocus(bool hasFocus) {
    LogStart(Format("OnApplicationFocus {0}", hasFocus));
    if (!EnterGame) return;
    // Losing the focus sends true, regaining it false. During a video no message goes out, but the
    // save below still happens.
    if (!GlobalData::IsLookVideo) MsgDispatcher::SendMessage(GlobalEventType::GamePause, {!hasFocus});
    if (hasFocus) return;
    Save();
    LogStart("数据存储完成");
}

void GameStartEntry::OnApplicationQuit() { Save(); }

void GameStartEntry::OnExitGame(const Args&) {
    LogStart("客户端逻辑退出完成，开始释放资源");
    Services::Presentation().DestroyAudio();
    IsStopped = true;
    Services::Account().ClosePurchase();
    SceneObject::Destroy(sceneObject);
    SceneObject::Destroy(UpdateManager::Instance()->sceneObject);
    UserDataPrefs::OnSave();
    MsgDispatcher::ClearEvent();
    // The flag is static and would outlast this entry, so it is reset for the next one.
    EnterGame = false;
}

} // namespace GameFrame
