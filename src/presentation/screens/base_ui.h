#pragma once
// The base of every screen: takes its arguments, loads and binds its layout, sorts it above the others, animates it in
// and out and gives everything back. A subclass names its node and animations in its constructor and overrides the
// hooks.

#include "kernel/events/update_manager.h"
#include "presentation/screens/ui_object.h"

namespace GameFrame {

enum class EUINode { UIMain, UIWindow, UIPopup, UITip, UIAlert, UIStory, UIMessage };
enum class EUIAnim { None, FadeIn, FadeOut, ScaleIn, ScaleOut, Customize };

class BaseUI : public UIObject {
public:
    ENGINE_TYPE_INFO(BaseUI, UIObject)
    const Type& GetType() const override { return TypeInfo(); }

    EUINode UINode = EUINode::UIWindow;
    EUIAnim OpenAnim = EUIAnim::None, CloseAnim = EUIAnim::None;
    bool EnableLoading = false, ShowTop = true;
    Action CloseAction; // called by CloseSelf before the close
    int windowIndex = 0;

    // An argument of the opening; the type's default past the end.
    template <class T> T GetArg(size_t index) const { return args.Get<T>(index); }
    template <class T> T GetArg() const { // the first of that type
        for (auto& argument : args) {
            if (auto value = argument.template As<T>()) return *value;
        }
        return T();
    }

    virtual void Refresh() {}
    virtual void OpenLater() {}   // after the open animation
    virtual void CloseBefore() {} // first step of every close, also of one whose layout never arrived
    virtual void CloseSelf();
    virtual void showLoading() { ShowLoading(true); } // while the layout loads
    virtual void closeLoading() { ShowLoading(false); }
    virtual Task<void> Await(); // until the layout is bound, or the screen disposed
    virtual Routine AwaitIEnumerator() { co_await Await(); }
    // Who taps on and on still means the screen before this one, which stands already: it hears taps after a pause, or
    // once it was seen for a while.
    void TakeTapsSoon() { TakeTapsSoon(gameObject); }
    void TakeTapsSoon(Ref<SceneObject> part); // and the rest at once
    // For a part that comes where another lay: only the second of a double tap still means that one.
    void IgnoreDoubleTap(Ref<SceneObject> part);
    static constexpr float DoubleTap = 0.5f; // seconds from touch to touch
    // In front of the other windows, as when it came
    void StandInFront() { SetupWindowCanvas(gameObject); }

    void SetVisible(bool isVisible) override;
    void Dispose() override;

protected:
    double hearsAfter = 0.6; // seconds until it hears even somebody who has paused
    float pause = 0.35;      // so long without a touch
    Routines::Wait TapsPause() const;

    virtual Routine OpenAnimCustomize() { co_return; }
    virtual Routine CloseAnimCustomize() { co_return; }
    // Runs on the update host, beyond the screen's own object; the screen lives as long as it runs.
    template <class F> RoutineHandle Run(F make) {
        return UpdateManager::Instance()->StartRoutine(
            [self = Ptr<BaseUI>(this), make]() -> Routine { return make(); });
    }

private:
    friend class UIModule;
    void OpenScreen(const Args& arguments);
    void OnLayoutLoaded(Ref<SceneObject> layout, Ptr<IResCallBackInfo> info);
    Ref<SceneObject> HoldPointer();
    void SetupWindowCanvas(Ref<SceneObject> window);
    void ShowLoading(bool isShown);
    Routine ScreenOpenRoutine();
    void TakeTapsAfter(Routines::Wait wait, Ref<SceneObject> part);
    Routine TakeTapsRoutine(Routines::Wait wait, Ref<SceneObject> part);
    void ScreenCloseRoutine();
    Routine CloseRoutine();
    void CloseNow();
    bool IsLoadOver();

    Args args;
    Ptr<IResCallBackInfo> loadInfo; // of the layout, once it is bound
    Ref<SceneObject> pointerHold;   // lies where the layout will, until it is there
    bool isClosing = false;
};

} // namespace GameFrame
