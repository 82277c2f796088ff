#include "kernel/application/game_start_entry.h"

#include "engine/scene/scene_object.h"
#include "kernel/application/mine_game_logic_module.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"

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
} // namespace

void GameStartEntry::OnCreate() {
    GameStart = sceneObject->GetComponent<IGameStart>();
    if (!GameStart) {
        CLog::Error("游戏启动失败，缺少游戏启动入口脚本");
        return;
    }
    GameStart->StartEntry = this;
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
    LogInitStep("VersionMondule初始化完成");
    constexpr int HostMode = 3, Team3 = 0;
    auto next = [this] { OnResourceModuleReady(); };
    if (AppSetting::UseNewRes)
        Initialize("PackageResourcesModule", next, {HostMode, Team3});
    else
        Initialize("AssetbundleModule", next);
}

void GameStartEntry::OnResourceModuleReady() {
    LogInitStep("资源模块初始化完成");
    if (!AppSetting::UseNewRes) Initialize("ResourcesModule");
    Initialize("UIModule", [this] { OnUIModuleReady(); });
}

void GameStartEntry::OnUIModuleReady() {
    LogInitStep("UI模块初始化完成，开始初始化其他次级模块");
    for (auto* module :
         {"LangModule", "FsmManager", "MineGameLogicModule", "TimeModule", "EffectModule", "ObjectPoolManager"}) {
        Initialize(module);
    }
    Initialize("ProcedureManager", [this] { OnCoreModulesReady(); });
}

void GameStartEntry::OnCoreModulesReady() {
    StartModules();
    GameStart->InitPatchManager();
}

void GameStartEntry::OpenLoading() {
    LogInitStep("LoadingUIOpen");
    Services::Sdk().EngineGameStart();
    if (AppSetting::UseNewRes) {
        GameStart->InitConfig_newRes();
    } else if (LoadConfigBundle) {
        LoadConfigBundle([self = Ref<GameStartEntry>(this)](Ptr<Counted> bundle) {
            if (!self) return;
            self->LogInitStep("ConfigLoadOver");
            self->GameStart->InitConfig(bundle);
        });
    } else {
        CLog::Error("GameStartEntry: nothing loads the configuration");
    }
}

void GameStartEntry::BeginGame() {
    LogInitStep("开始初始化进游戏前的逻辑");
    GameStart->SetLayerCollisionMatrix();
    GameStart->MnieGameProjectSetting();
    GameStart->RegisterProcedure();
    GameStart->RegisterLogicCtr();
    Services::Presentation().InitAudio();
    GameFrameEntry::GetModule<MineGameLogicModule>()->InitCtrl(!m_Fastmode);
    BeginPlay();
    GameStart->StartGame();
}

} // namespace GameFrame
