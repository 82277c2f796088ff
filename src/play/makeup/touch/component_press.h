#pragma once
// A place that wants to be held for some seconds. Several presses add up.

#include "engine/base/value.h"
#include "engine/widgets/pointer.h"

#include <optional>

namespace Velmira2::UI::MainMenu {

class ComponentPress : public Component,
                       public PointerDownHandler,
                       public PointerUpHandler,
                       public PointerEnterHandler,
                       public PointerExitHandler {
public:
    SHARED_TYPE(ComponentPress, Component)
    // Starts afresh. After `bubbleTime` seconds, if that is more than 0, "WashFaceBubble_Start" is sent.
    void SetPressParams(float pressTime, Action onPress, Action onRelease, Action onComplete,
                        Action onReleaseAfterComplete, float bubbleTime);
    bool CanPress() const { return canPress; }
    void SetComponentCanPress(bool can) { canPress = can; }

    void OnUpdate() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerEnter(PointerEvent&) override;
    void OnPointerExit(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

private:
    void Press();
    void Release();

    Action onPress, onRelease, onComplete, onReleaseAfterComplete;
    float pressTime = 0, bubbleTime = 0, pressedTime = 0;
    bool canPress = false, isPressing = false, isComplete = false;
    std::optional<int> finger; // the one that holds it; others and the palm do nothing
};

} // namespace Velmira2::UI::MainMenu
