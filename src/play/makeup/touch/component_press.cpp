#include "play/makeup/touch/component_press.h"

#include "engine/system/time.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2::UI::MainMenu {

using GameFrame::MsgDispatcher;

DEFINE_TYPE(ComponentPress)

namespace {
void Tell(Action action) { // a copy: it may set new ones
    if (action) action();
}
} // namespace

void ComponentPress::SetPressParams(float seconds, Action press, Action release, Action complete,
                                    Action releaseAfterComplete, float bubble) {
    onPress = std::move(press);
    onRelease = std::move(release);
    onComplete = std::move(complete);
    onReleaseAfterComplete = std::move(releaseAfterComplete);
    pressTime = seconds;
    bubbleTime = bubble;
    pressedTime = 0;
    isPressing = isComplete = false;
    finger.reset();
}

void ComponentPress::OnPointerDown(PointerEvent& event) {
    if (isComplete) return Release(); // the hand that has held it may lie there for long
    if (!canPress || finger) return;
    finger = event.finger;
    Release(); // the tap before may last still
    Press();
}

void ComponentPress::OnPointerEnter(PointerEvent& event) {
    if (finger == event.finger) Press(); // it had slid out
}

void ComponentPress::OnPointerExit(PointerEvent& event) {
    if (finger == event.finger) Release();
}

void ComponentPress::OnPointerUp(PointerEvent& event) {
    if (finger != event.finger) return;
    finger.reset();
    if (lastedTime >= tapTime) Release();
}

void ComponentPress::Press() {
    if (std::exchange(isPressing, true)) return;
    lastedTime = 0;
    Tell(onPress);
}

// A finger that lifts leaves, too: one release.
void ComponentPress::Release() {
    if (!std::exchange(isPressing, false)) return;
    Tell(isComplete ? onReleaseAfterComplete : onRelease);
}

void ComponentPress::OnUpdate() {
    if (!isPressing) return;
    lastedTime += float(Time::Delta());
    if (canPress && !isComplete) Count();
    if (!finger && (isComplete || lastedTime >= tapTime)) Release();
}

void ComponentPress::Count() {
    const float before = std::exchange(pressedTime, pressedTime + float(Time::Delta()));
    if (bubbleTime > 0 && before <= bubbleTime && pressedTime > bubbleTime)
        MsgDispatcher::SendMessage(GameEvent::WashFaceBubble_Start);
    if (pressedTime <= pressTime) return;
    isComplete = true;
    canPress = false;
    Tell(onComplete);
}

} // namespace Velmira2::UI::MainMenu
