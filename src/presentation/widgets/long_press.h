#pragma once
// Tell when a finger has been held on their object for a while.

#include "engine/widgets/pointer.h"

namespace GameFrame {

class LongPressEventTrigger : public Component,
                              public PointerDownHandler,
                              public PointerUpHandler,
                              public PointerExitHandler,
                              public PointerClickHandler {
public:
    SHARED_TYPE(LongPressEventTrigger, Component, durationThreshold, moveDisCancel)
    float durationThreshold = 0.7f; // seconds
    float moveDisCancel = 10;       // pixels: a finger that moves further in the frame of its release cancels
    Listeners<> onLongPress;        // once a press

    void OnUpdate() override;
    void OnDisable() override { isPointerDown = false; } // the finger's way is not told any more
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override { isPointerDown = false; }
    void OnPointerClick(PointerEvent&) override;

protected:
    virtual void OnShortPress() {}

private:
    bool isPointerDown = false, longPressTriggered = false;
    double pressStartTime = 0;
};

class LongPressOrClickEventTrigger : public LongPressEventTrigger {
public:
    SHARED_TYPE(LongPressOrClickEventTrigger, LongPressEventTrigger)
    Listeners<> onClick; // a press that ended before it was long

protected:
    void OnShortPress() override { onClick(); }
};

} // namespace GameFrame
