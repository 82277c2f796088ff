#include "presentation/screens/base_ui.h"

#include "engine/log.h"
#include "engine/pointer.h"
#include "kernel/game_frame_entry.h"
#include "kernel/msg_dispatcher.h"
#include "presentation/screens/ui_module.h"
#include "resources/resources_module.h"

namespace GameFrame {

namespace {
Ptr<UIModule> Module() { return GameFrameEntry::GetModule<UIModule>(); }
} // namespace

std::string BaseUI::UIPath() const {
    const auto space = GetType().Namespace();
    return std::string(space.substr(space.rfind('.') + 1)) + "/" + std::string(GetType().Name());
}

void BaseUI::OpenScreen(const Args& arguments) {
    args = arguments;
    ShowLoading(true);
    Module()->LoadUI(UIPath(), EnumText(UINode),
                     [self = Ptr<BaseUI>(this)](Ref<SceneObject> layout) { self->OnLayoutLoaded(layout); });
}

void BaseUI::OnLayoutLoaded(Ref<SceneObject> layout) {
    if (m_isDispose || !layout) {
        SceneObject::DestroyNow(layout);
        if (!layout) return;
        GameFrameEntry::GetModule<ResourcesModule>()->UnloadUnusedBundle("UI/" + UIPath() + ".prefab");
        return;
    }
    initView(layout);
    SetupWindowCanvas();
    ShowLoading(false);
    Refresh();
    if (!isClosing) Run([this] { return ScreenOpenRoutine(); });
}

void BaseUI::SetupWindowCanvas() {
    if (UINode != EUINode::UIWindow) return;
    auto module = Module();
    auto canvas = gameObject->GetOrAddComponent<Canvas>();
    windowIndex = module->GetWindowNum() + 1;
    canvas->overrideSorting = true;
    canvas->sortingOrder =
        module->UIWindowCanvasSortingOrderBy300 ? (windowIndex - 1) * 200 + 100 : (windowIndex - 1) * 3 + 10;
    canvas->sortingLayer = "UIWindow";
    gameObject->GetOrAddComponent<Raycaster>();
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

void BaseUI::CloseSelf() {
    if (isClosing) return;
    if (const Action action = CloseAction) action();
    // By its own instance: a newer one of the class stays.
    Module()->CloseScreen(Ptr<BaseUI>(this));
}

void BaseUI::ScreenCloseRoutine() {
    if (std::exchange(isClosing, true)) return;
    Run([this] { return CloseRoutine(); });
}

Routine BaseUI::CloseRoutine() {
    SetTakesPointer(gameObject, false); // a second tap must not work a closing screen
    CloseBefore();
    if (CloseAnim == EUIAnim::Customize)
        co_await CloseAnimCustomize();
    else
        co_await Module()->UIAnim(gameObject, CloseAnim);
    m_isDispose = true;
    const bool hasLayout = bool(gameObject);
    co_await EndOfFrame();
    if (hasLayout) SetVisible(false);
    SceneObject::Destroy(gameObject);
    Dispose();
    co_await EndOfFrame();
    if (hasLayout) GameFrameEntry::GetModule<ResourcesModule>()->UnloadUnusedBundle("UI/" + UIPath() + ".prefab");
    MsgDispatcher::SendMessage(GlobalEventType::CloseUI, {Ptr<BaseUI>(this)});
}

void BaseUI::CloseNow() {
    isClosing = true;
    CloseBefore();
    m_isDispose = true;
    SceneObject::DestroyNow(gameObject);
    Dispose();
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
