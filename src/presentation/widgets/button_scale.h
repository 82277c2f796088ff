#pragma once
// Makes a button give way under the finger: the target shrinks while it is pressed and springs back on release.

#include "engine/motion/tween.h"
#include "engine/widgets/pointer.h"

namespace GameFrame {

class ButtonScale : public Component,
                    public PointerEnterHandler,
                    public PointerExitHandler,
                    public PointerDownHandler,
                    public PointerUpHandler {
public:
    SHARED_TYPE(ButtonScale, Component, tweenTarget, showHover, hoverDuration, showPressed, pressedScale,
                pressedDuration, IsRepeating)
    Ref<SceneObject> tweenTarget; // nothing: its own object
    bool showHover = false;
    Vec3 hoverScale = Vec3::One();
    float hoverDuration = 0.2f;
    bool showPressed = true; // from the first press on: as the button is interactable
    Vec3 pressedScale{0.8f, 0.8f, 0.8f};
    float pressedDuration = 0.1f;
    bool IsRepeating = false; // a held button that repeats: OnHold shows each time, a press nothing

    void OnHold();
    void LetGo(); // where it can't hear the finger lift

    void OnStart() override { RememberBase(); }
    void OnDisable() override { LetGo(); }
    void OnPointerEnter(PointerEvent&) override { OnHover(true); }
    void OnPointerExit(PointerEvent&) override { OnHover(false); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

private:
    void OnHover(bool isOver);
    void OnPress(bool pressed);
    void RememberBase();
    void RefreshInteractable();
    bool IsSelected() const;

    Vec3 baseScale;
    bool started = false, isPressed = false;
    Tween pulse; // of a hold
};

} // namespace GameFrame
