#include "play/makeup/main_ui.h"

#include "engine/text/text.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "play/makeup/steps.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(MainUI)

MainUI::MainUI() {
    UINode = EUINode::UIMain;
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void MainUI::InitializeLater() {
    const auto game = GameControl::I();
    game->ResetStepState();
    GameHelper::SetBannerVisibile(true);
    controls.AdaptToBanner();
    mirror.Bind();
    controls.Bind();
    lists.Bind();
    if (AppSetting::IsBangs) Get("MakeupMaterialRoot")->SetLocalPosition({0, AppSetting::BangsPixel / 2, 0});
    Get<Text>("Describe")->text = GameFrameEntry::GetModule<LangModule>()->GetFormat("Main.Day.2", game->ModelNumber());
    ListenToEvents();
    tool.ListenToTouches(true);
    customer.LoadCharacterModel();
    customer.LoadDefaultPhotoBackground();
}

void MainUI::Dispose() {
    for (auto& routine : std::exchange(routineList, {})) routine.Stop();
    scratchAudio.Stop();
    lists.Dispose();
    for (auto& [event, handler] : std::exchange(listeners, {})) MsgDispatcher::RemoveEventListener(event, handler);
    tool.ListenToTouches(false);
    BaseUI::Dispose();
}

void MainUI::StartStep(Step step, OperateDirection side) {
    if (const auto* play = FindStep(step)) (side == OperateDirection::Right ? play->startRight : play->start)(*this);
}

void MainUI::FinishSide(Step step, OperateDirection side) {
    const auto& play = *FindStep(step);
    (side == OperateDirection::Right ? play.finishRight : play.finishLeft)(*this);
}

void MainUI::ListenToEvents() {
    Hear(GameEvent::OPENCAMERA, [this](const Args&) { photoPhase.OnOpenCamera(); });
    Hear(GameEvent::Finish_Scratch, [this](const Args&) { scratchAudio.Stop(); });
    Hear(GameEvent::Scrath_Audio_Start_Play, [this](const Args& args) { scratchAudio.Start(args.Get<int>(0)); });
    Hear(GameEvent::Scrath_Audio_Stop_Play, [this](const Args&) { scratchAudio.Stop(); });
    Hear(GameEvent::Select_Sticker, [this](const Args& args) { faceMakeup.OnSelectSticker(args.Get<int>(0)); });
    Hear(GameEvent::Remove_Sticker, [this](const Args& args) { faceMakeup.OnRemoveSticker(args.Get<int>(0)); });
    Hear(GameEvent::BackGround_Change, [this](const Args&) { customer.LoadDefaultPhotoBackground(); });
    Hear(GlobalEventType::GamePause, [this](const Args& args) {
        if (args.Get<bool>(0)) scratchAudio.Stop();
    });
    Hear(GameEvent::WashFaceBubble_Start, [this](const Args&) { cleansing.OnWashFaceBubbleStart(); });
    Hear(GameEvent::BUY_PRODUCT_SUCCESS, [this](const Args&) { lists.CheckUnlocks(); });
    Hear(GameEvent::BuyPackage_Success, [this](const Args&) { lists.BuildMaterialList(); });
    Hear(GameEvent::Diamond_Change, [this](const Args&) { controls.ShowDiamonds(); });
}

void MainUI::Hear(const char* event, MsgDispatcher::EventHandler handler) {
    MsgDispatcher::AddEventListener(event, handler);
    listeners.emplace_back(event, std::move(handler));
}

// A big step begins, or the last one is over.
void MainUI::SetMakeupProgress() {
    controls.SetMakeupProgress();
    const auto game = GameControl::I();
    if (IsDisposed() || game->CurGameState == GameState::End || !game->BigStep) return;
    stillLife.SetOut(game->BigStep->bigProcess);
    mirror.Reflect();
}

void MainUI::DoStartCoroutine(float delay, std::function<void()> action) {
    if (delay <= 0) {
        if (action) action();
        return;
    }
    DoStartCoroutine([](float delay, std::function<void()> action) -> Routine {
        co_await Seconds(delay);
        if (action) action();
    }(delay, std::move(action)));
}

void MainUI::DoStartCoroutine(Routine routine) {
    std::erase_if(routineList, [](auto& started) { return started.IsDone(); });
    routineList.push_back(UpdateManager::Instance()->StartRoutine(std::move(routine)));
}

} // namespace Velmira2::UI::MainMenu
