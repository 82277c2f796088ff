#include "presentation/screens/base_ui.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/tools/utils.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/button_scale.h"
#include "resources/res_pipeline.h"

namespace GameFrame {

namespace {
Ptr<UIModule> Module() { return GameFrameEntry::GetModule<UIModule>(); }
} // namespace

void BaseUI::OpenScreen(const Args& arguments) {
    args = arguments;
    showLoading();
    pointerHold = HoldPointer();
    Module()->LoadUI(UIPath(), EnumText(UINode),
                     [self = Ptr<BaseUI>(this)](auto layout, auto info) { self->OnLayoutLoaded(layout, info); });
}

// From the opening on a dialog takes the touches from what lies below it: until its layout is there, a second tap must
// not go on with the screen that is being left.
Ref<SceneObject> BaseUI::HoldPointer() {
    if ((UINode != EUINode::UIWindow && UINode != EUINode::UIPopup) || !Module()->UIRoot) return nullptr;
    const auto hold = SceneObject::Create(UIPath() + ", on its way", Module()->_GetUINode(EnumText(UINode)));
    hold->Fill();
    SetupWindowCanvas(hold);
    hold->AddComponent<Image>()->color = {1, 1, 1, 0};
    return hold;
}

void BaseUI::OnLayoutLoaded(Ref<SceneObject> layout, Ptr<IResCallBackInfo> info) {
    SceneObject::DestroyNow(pointerHold);
    const bool isWanted = layout && !isClosing && !m_isDispose;
    if (isWanted) Guard("binding " + UIPath(), [&] { initView(layout); });
    if (!isInstance) {
        // The next Show tries again, and who waits for this one goes on.
        Module()->Unregister(*this);
        m_isDispose = true;
        closeLoading();
        SceneObject::DestroyNow(layout);
        ResPipeline::Release(info);
        return;
    }
    loadInfo = info;
    if (!gameObject) return; // it closed itself at once
    SetupWindowCanvas(gameObject);
    closeLoading();
    Refresh();
    if (!isClosing) Run([this] { return ScreenOpenRoutine(); });
}

void BaseUI::SetupWindowCanvas(Ref<SceneObject> window) {
    if (UINode != EUINode::UIWindow) return;
    auto module = Module();
    auto canvas = window->GetOrAddComponent<Canvas>();
    windowIndex = 0; // its own doesn't count
    windowIndex = module->GetWindowNum() + 1;
    canvas->overrideSorting = true;
    canvas->sortingOrder =
        module->UIWindowCanvasSortingOrderBy300 ? (windowIndex - 1) * 200 + 100 : (windowIndex - 1) * 3 + 10;
    canvas->sortingLayer = "UIWindow";
    window->GetOrAddComponent<Raycaster>()->isFloor = true;
}

Routine BaseUI::ScreenOpenRoutine() {
    if (OpenAnim == EUIAnim::Customize)
        co_await OpenAnimCustomize();
    else
        co_await Module()->UIAnim(gameObject, OpenAnim);
    // One that was closed meanwhile never opened.
    if (isClosing || m_isDispose) co_return;
    OpenLater();
    MsgDispatcher::SendMessage(GlobalEventType::OpenUI, {Ptr<BaseUI>(this)});
}

namespace {
Routines::Wait UntilPause(double least, float pause) {
    constexpr double Longest = 3;
    return Until([=, begin = Time::Now()] {
        const double seen = Time::Now() - begin;
        return seen >= least && (Input::SinceTouch() >= pause || seen >= Longest);
    });
}
} // namespace

Routines::Wait BaseUI::TapsPause() const { return UntilPause(hearsAfter, pause); }
void BaseUI::TakeTapsSoon(Ref<SceneObject> part) { TakeTapsAfter(TapsPause(), part); }
void BaseUI::IgnoreDoubleTap(Ref<SceneObject> part) { TakeTapsAfter(UntilPause(0, DoubleTap), part); }

void BaseUI::TakeTapsAfter(Routines::Wait wait, Ref<SceneObject> part) {
    SetTakesPointer(part, false);
    for (auto& button : part->GetComponentsBelow<ButtonScale>()) button->LetGo(); // it won't hear the finger lift
    Run([=, this] { return TakeTapsRoutine(wait, part); });
}

Routine BaseUI::TakeTapsRoutine(Routines::Wait wait, Ref<SceneObject> part) {
    co_await wait;
    if (!isClosing) SetTakesPointer(part, true);
}

void BaseUI::CloseSelf() {
    if (isClosing || m_isDispose) return;
    if (const Action action = CloseAction) action();
    // By its own instance: a newer one of the class stays.
    Module()->CloseScreen(Ptr<BaseUI>(this));
}

void BaseUI::ScreenCloseRoutine() {
    if (std::exchange(isClosing, true)) return;
    Run([this] { return CloseRoutine(); });
}

// An error in a hook must not leave a dead screen above the game.

Routine BaseUI::CloseRoutine() {
    const std::string place = "closing " + UIPath();
    SetTakesPointer(gameObject, false); // a second tap must not work a closing screen
    Guard(place, [&] { CloseBefore(); });
    if (CloseAnim == EUIAnim::Customize)
        co_await CloseAnimCustomize();
    else
        co_await Module()->UIAnim(gameObject, CloseAnim);
    m_isDispose = true;
    // The animation of an opening that was cut off must not bring it back for this last frame.
    if (gameObject && CloseAnim != EUIAnim::None) ExtensionMethods::SetVisible(gameObject, false);
    co_await EndOfFrame();
    Guard(place, [&] { SetVisible(false); });
    SceneObject::Destroy(pointerHold);
    SceneObject::Destroy(gameObject);
    Guard(place, [&] { Dispose(); });
    co_await EndOfFrame();
    ResPipeline::Release(std::exchange(loadInfo, nullptr));
    MsgDispatcher::SendMessage(GlobalEventType::CloseUI, {Ptr<BaseUI>(this)});
}

void BaseUI::CloseNow() {
    const std::string place = "closing " + UIPath();
    isClosing = true;
    Guard(place, [&] { CloseBefore(); });
    m_isDispose = true;
    SceneObject::DestroyNow(pointerHold);
    SceneObject::DestroyNow(gameObject);
    Guard(place, [&] { Dispose(); });
}

void BaseUI::SetVisible(bool isVisible) {
    UIObject::SetVisible(isVisible);
    MsgDispatcher::SendMessage(GlobalEventType::GF_VisibleUI, {Ptr<BaseUI>(this), isVisible});
}

void BaseUI::Dispose() {
    UIObject::Dispose();
    args = nullptr;
}

void BaseUI::ShowLoading(bool isShown) {
    if (EnableLoading && Module()->Loading()) ExtensionMethods::SetVisible(Module()->Loading(), isShown);
}

bool BaseUI::IsLoadOver() {
    if (m_isDispose) return true;
    if (!isInstance) return false;
    MsgDispatcher::SendMessage(GlobalEventType::GF_LoadUIOver, {Ptr<BaseUI>(this)});
    return true;
}

Task<void> BaseUI::Await() {
    const Ptr<BaseUI> self(this);
    co_await Until([self] { return self->IsLoadOver(); });
}

} // namespace GameFrame
