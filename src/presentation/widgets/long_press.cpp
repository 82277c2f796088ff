#include "presentation/widgets/long_press.h"

#include "engine/system/time.h"

namespace GameFrame {

DEFINE_TYPE(LongPressEventTrigger)
DEFINE_TYPE(LongPressOrClickEventTrigger)

void LongPressEventTrigger::OnPointerDown(PointerEvent&) {
    pressStartTime = Time::Now();
    isPointerDown = true;
    longPressTriggered = false;
}

void LongPressEventTrigger::OnUpdate() {
    if (!isPointerDown || longPressTriggered || Time::Now() - pressStartTime <= double(durationThreshold)) return;
    longPressTriggered = true;
    onLongPress();
}

void LongPressEventTrigger::OnPointerUp(PointerEvent& event) {
    if (event.delta.Length() > moveDisCancel) isPointerDown = false;
}

void LongPressEventTrigger::OnPointerClick(PointerEvent&) {
    if (longPressTriggered) return;
    OnShortPress();
    isPointerDown = false;
}

} // namespace GameFrame
