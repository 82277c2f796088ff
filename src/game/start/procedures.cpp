#include "game/start/procedures.h"

#include "debugger/host/debug_costom_control.h"
#include "engine/system/log.h"
#include "game/base/game_screens.h"
#include "game/play/game_helper.h"
#include "game/shop/iap_model.h"
#include "game/start/mine_game_main.h"
#include "kernel/application/missing_files.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/time/time_module.h"
#include "resources/bundles/res_load_helper.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::Procedure {

using VexSDK::ReportManager;

namespace {
void ReportPlayTime(int seconds) { ReportManager::Instance->ReportGamePlayTime(seconds); }

// There is nothing to see without it.
Task<void> EndWithout(Ptr<BaseUI> screen) {
    co_await screen->Await();
    if (!screen->gameObject) EndForMissingFiles();
}

Task<void> RestorePurchasesSoon() {
    co_await Seconds(2);
    if (const auto purchases = DataManagerPool::Instance().GetModel<IapModel>()) purchases->InitRestoreBuyStatus();
}

bool IsUnpacked(const SpriteAtlas& atlas) {
    for (auto& [name, sprite] : atlas.sprites) sprite->texture->Prepare();
    return std::ranges::all_of(atlas.sprites, [](auto& entry) { return entry.second->texture->IsReady(); });
}

// The first screen stands there whole.
Task<void> BeginOnceUnpacked(Ptr<SpriteAtlas> atlas, Action begin) {
    co_await Until([atlas] { return !atlas || IsUnpacked(*atlas); });
    begin();
}
} // namespace

void ProcedurePreLoad::OnEnter(ProcedureOwner& machine) {
    ProcedureBase::OnEnter(machine);
    Engine::Log::Info("预加载完成");
    ResLoadHelper::LoadTexture("UI/loading_bg01.png", [](Ptr<ResourcesInfo>) {});
    ResLoadHelper::LoadTexture("UI/loading_bg.png", [this, fsm = Ptr<ProcedureOwner>(&machine)](Ptr<ResourcesInfo>) {
        LoadLoadingAtlas(fsm);
    });
}

void ProcedurePreLoad::LoadLoadingAtlas(Ptr<ProcedureOwner> machine) {
    ResLoadHelper::LoadAsset("uiatlas/loading.spriteatlas",
                             [self = Ptr<ProcedurePreLoad>(this), machine](Ptr<ResourcesInfo> info) {
                                 BeginOnceUnpacked(info ? info->mainObject.As<SpriteAtlas>() : nullptr,
                                                   [=] { self->ChangeState<ProcedureStarGame>(*machine); });
                             });
}

void ProcedureStarGame::OnEnter(ProcedureOwner& machine) {
    ProcedureBase::OnEnter(machine);
    procedureFsm = &machine;
    MsgDispatcher::AddEventListener(GlobalEventType::ReadyExitGame, On<&ProcedureStarGame::OnReadyExitGame>(this));
    playTimeTimerId = GameFrameEntry::GetModule<TimeModule>()->AddLoopTimer(30, true, ReportPlayTime, true, false);
    ReportManager::Instance->StartGameModel(EnumText(MineGameModel::LevelModel));
    MineGameMain::EnterGame = true;
    GlobalData::CheckNewDay();
    ShowHomeScreen();
}

void ProcedureStarGame::RegisterDebugFunctions() {
    using CommonGameModule::Debugger::DebugCostomControl;
    DebugCostomControl::AddFunction("关闭视频", On<&ProcedureStarGame::DisableVideoAds>(this));
    DebugCostomControl::AddFunction("开启视频", On<&ProcedureStarGame::EnableVideoAds>(this));
}

void ProcedureStarGame::DisableVideoAds(const std::string&) { GameHelper::IsHaveVideoAds = false; }
void ProcedureStarGame::EnableVideoAds(const std::string&) { GameHelper::IsHaveVideoAds = true; }

void ProcedureStarGame::ShowHomeScreen() {
    RegisterDebugFunctions();
    GameHelper::BindingPhotoTexture();
    Engine::Log::Info("显示主UI");
    GameScreens::Open("GameLoadUI");
    if (const auto home = GameScreens::Open("LoadingUI", {true})) EndWithout(home);
    RestorePurchasesSoon();
}

void ProcedureStarGame::OnReadyExitGame(const Args&) {
    MsgDispatcher::SendMessage(GlobalEventType::MineGameExitLogic);
    ChangeState<ProcedureExitGame>(*procedureFsm);
}

void ProcedureStarGame::OnLeave(ProcedureOwner& machine, bool isShutdown) {
    ProcedureBase::OnLeave(machine, isShutdown);
    GameFrameEntry::GetModule<TimeModule>()->RemoveLoopTimer(playTimeTimerId, ReportPlayTime);
    MsgDispatcher::RemoveEventListener(GlobalEventType::ReadyExitGame, On<&ProcedureStarGame::OnReadyExitGame>(this));
}

void ProcedureExitGame::OnEnter(ProcedureOwner& machine) {
    ProcedureBase::OnEnter(machine);
    UserDataPrefs::OnSave();
    MsgDispatcher::SendMessage(GlobalEventType::ExitGame);
}

} // namespace Velmira2::Procedure
