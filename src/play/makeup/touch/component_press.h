#pragma once
// A place that wants to be held for some seconds. Several presses add up, and a tap may count for longer than it lasts.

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
    void SetTapTime(float seconds) { tapTime = seconds; } // a press lasts so long at least, though the finger lifts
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
    void Count();

    Action onPress, onRelease, onComplete, onReleaseAfterComplete;
    float pressTime = 0, bubbleTime = 0, tapTime = 0;
    float pressedTime = 0, lastedTime = 0; // all presses, and the one at hand
    bool canPress = false, isPressing = false, isComplete = false;
    std::optional<int> finger; // the one that holds it; others and the palm do nothing
};

} // namespace Velmira2::UI::MainMenu
