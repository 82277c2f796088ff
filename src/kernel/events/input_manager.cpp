#include "kernel/events/input_manager.h"

#include "engine/system/application.h"

namespace GameFrame {

DEFINE_TYPE(InputManager)

Ref<InputManager> InputManager::Instance() {
    static auto& instance = *new Ref<InputManager>;
    return PersistentInstance(instance);
}

void InputManager::Shutdown() { Instance()->on = {}; }

void InputManager::OnUpdate() {
    CheckTouch();
    for (auto& event : Input::KeyEvents()) GetKey(event);
}

void InputManager::CheckTouch() { Application::IsPhone() ? GetTouchInput() : GetMouseInput(); }

void InputManager::EndTouch() {
    if (std::exchange(isTouchOpen, false)) on.TouchEnd(mouse.x, mouse.y);
}

void InputManager::GetTouchInput() {
    const auto touches = Input::Touches();
    isTouched |= !touches.empty();
    if (touches.size() == 1) {
        FollowFinger(touches[0]);
    } else if (touches.size() > 1) {
        FollowFingers(touches);
    } else {
        mulTouches.clear(); // the next pinch starts afresh
        mulTouchCount = 0;
        EndTouch(); // its finger went together with others, or was cancelled
        if (std::exchange(isTouched, false)) on.MulTouchEnd();
    }
}

void InputManager::FollowFinger(const Touch& touch) {
    mulTouchCount = 1;
    if (touch.phase == TouchPhase::Began) EndTouch();
    mouse = touch.position;
    const auto [x, y] = mouse;
    switch (touch.phase) {
    case TouchPhase::Began:
        touchStart = mouse;
        isTouchOpen = true;
        on.TouchBegin(x, y);
        break;
    case TouchPhase::Moved:
        on.TouchMove(x, y);
        break;
    case TouchPhase::Stationary:
        on.TouchHold(x, y);
        break;
    case TouchPhase::Ended:
        isTouchOpen = false;
        on.TouchEnd(x, y);
        if (IsClick()) on.Click(x, y);
        break;
    case TouchPhase::Cancelled:
        break;
    }
}

void InputManager::FollowFingers(const std::vector<Touch>& touches) {
    const Fingers last = std::exchange(mulTouches, {});
    bool hasMoved = false;
    for (size_t i = 0; i < touches.size(); ++i) {
        const Touch& touch = touches[i];
        if (touch.IsOver()) continue;
        mulTouches.push_back({int(i), touch.position.x, touch.position.y});
        hasMoved |= touch.phase == TouchPhase::Moved;
    }
    mulTouchCount = int(mulTouches.size());
    if (mulTouchCount < 2) return;
    const Fingers now = mulTouches; // a listener may end in a poll of its own
    if (!hasMoved) {
        on.MulTouchHold(int(now.size()), now);
        return;
    }
    on.MulTouchMove(int(now.size()), now);
    if (last.size() < 2) return;
    auto spread = [](const Fingers& f) { return Vec2{f[0].x - f[1].x, f[0].y - f[1].y}.Length(); };
    const float scale = (spread(now) - spread(last)) / 50;
    if (scale != 0) on.Scale(scale);
}

void InputManager::GetMouseInput() {
    const Vec2 last = std::exchange(mouse, Input::PointerPosition());
    const auto [x, y] = mouse;
    if (Input::WentPointerDown()) {
        touchStart = mouse;
        on.TouchBegin(x, y);
    } else if (Input::WentPointerUp()) {
        if (IsClick()) on.Click(x, y);
        on.TouchEnd(x, y);
    } else if (Input::IsPointerDown()) {
        (mouse == last ? on.TouchHold : on.TouchMove)(x, y);
    } else {
        mouse = last; // known while the button is down only
    }
    if (const float scroll = Input::ScrollDelta(); scroll != 0) on.Scale(scroll);
}

void InputManager::GetKey(const KeyEvent& event) {
    const int key = event.code;
    if (key != int(KeyCode::None)) {
        const auto held = std::find(heldKeys.begin(), heldKeys.end(), key);
        if (!event.isDown) {
            if (held != heldKeys.end()) heldKeys.erase(held);
            on.KeyUp(key);
        } else if (held == heldKeys.end()) {
            heldKeys.push_back(key);
            on.KeyDown(key);
        }
    }
    if (!heldKeys.empty()) on.KeyHold(Keys(heldKeys));
}

} // namespace GameFrame
