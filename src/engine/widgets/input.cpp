#include "engine/widgets/input.h"

#include "engine/system/frame.h"
#include "engine/system/time.h"

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_stdinc.h>
#include <deque>
#include <set>

namespace Engine::Input {

namespace {

struct Step {
    TouchPhase phase;
    Vec2 position;
};

// A finger that is on the screen, or has still something to tell.
struct Finger {
    Touch touch;
    std::deque<Step> waiting;
    bool isDown = false; // behind all that waits
};

// What the keyboard and the wheel told in one frame.
struct Typing {
    std::vector<KeyEvent> keys;
    std::string text;
    float scroll = 0;
};

struct State {
    std::vector<Finger> fingers; // in the order they came down
    std::vector<Touch> touches;
    float sinceTouch = INFINITY;
    Vec2 pointer;
    std::set<int> heldKeys;
    Typing now, next;
    std::string clipboard; // without a window there is no other
} state;

// Takes what waits, up to one coming down or going up: either is seen for a frame.
void Advance(Finger& finger) {
    Touch& touch = finger.touch;
    const Vec2 before = touch.position;
    touch.phase = TouchPhase::Stationary;
    while (!finger.waiting.empty() && touch.phase == TouchPhase::Stationary) {
        const Step step = finger.waiting.front();
        finger.waiting.pop_front();
        touch.position = step.position;
        if (step.phase != TouchPhase::Moved) touch.phase = step.phase;
    }
    touch.delta = touch.phase == TouchPhase::Began ? Vec2() : touch.position - before;
    if (touch.phase == TouchPhase::Stationary && touch.delta != Vec2()) touch.phase = TouchPhase::Moved;
}

void BeginFrame() {
    std::erase_if(state.fingers, [](auto& finger) { return finger.touch.IsOver() && finger.waiting.empty(); });
    state.touches.clear();
    state.sinceTouch += Time::Delta();
    for (auto& finger : state.fingers) {
        Advance(finger);
        state.touches.push_back(finger.touch);
        if (finger.touch.phase == TouchPhase::Began) state.sinceTouch = 0;
    }
    if (!state.touches.empty()) state.pointer = state.touches.front().position;
    state.now = std::exchange(state.next, {});
}

[[maybe_unused]] const bool isInputInFrame = (InPhase(Phase::Input, BeginFrame), true);

Finger* Find(int id) {
    for (auto& finger : state.fingers) {
        if (finger.touch.finger == id) return &finger;
    }
    return nullptr;
}

void End(int id, TouchPhase phase, const Vec2* position) {
    Finger* finger = Find(id);
    if (!finger || !finger->isDown) return;
    const Vec2 last = finger->waiting.empty() ? finger->touch.position : finger->waiting.back().position;
    finger->waiting.push_back({phase, position ? *position : last});
    finger->isDown = false;
}

} // namespace

const std::vector<Touch>& Touches() { return state.touches; }
bool IsTouchSupported() { return true; }
bool IsMousePresent() { return false; }
Vec2 PointerPosition() { return state.pointer; }
bool IsPointerDown() { return !state.touches.empty() && !state.touches.front().IsOver(); }
bool WentPointerDown() { return !state.touches.empty() && state.touches.front().phase == TouchPhase::Began; }
bool WentPointerUp() { return !state.touches.empty() && state.touches.front().IsOver(); }
float SinceTouch() { return state.sinceTouch; }
float ScrollDelta() { return state.now.scroll; }

bool IsKeyDown(int code) { return state.heldKeys.contains(code) || WentKeyDown(code); }
bool WentKeyDown(int code) {
    return std::ranges::any_of(state.now.keys, [&](auto& e) { return e.code == code && e.isDown && !e.isRepeat; });
}
bool IsAnyKeyDown() { return !state.heldKeys.empty() || WentAnyKeyDown(); }
bool WentAnyKeyDown() {
    return std::ranges::any_of(state.now.keys, [](auto& event) { return event.isDown && !event.isRepeat; });
}
const std::vector<KeyEvent>& KeyEvents() { return state.now.keys; }
const std::string& TypedText() { return state.now.text; }

std::string Clipboard() {
    if (!SDL_HasClipboardText()) return state.clipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void SetClipboard(const std::string& text) {
    state.clipboard = text;
    SDL_SetClipboardText(text.c_str());
}

void FingerDown(int id, Vec2 position) {
    FingerCancel(id); // one that never went up
    Finger* finger = Find(id);
    if (!finger) {
        finger = &state.fingers.emplace_back();
        finger->touch.finger = id;
        finger->touch.position = position;
    }
    finger->waiting.push_back({TouchPhase::Began, position});
    finger->isDown = true;
}

void FingerMove(int id, Vec2 position) {
    Finger* finger = Find(id);
    if (finger && finger->isDown) {
        auto& waiting = finger->waiting;
        if (!waiting.empty() && waiting.back().phase == TouchPhase::Moved) waiting.pop_back();
        waiting.push_back({TouchPhase::Moved, position});
    } else if (state.fingers.empty()) {
        state.pointer = position;
    }
}

void FingerUp(int id, Vec2 position) { End(id, TouchPhase::Ended, &position); }
void FingerCancel(int id) { End(id, TouchPhase::Cancelled, nullptr); }
void CancelFingers() {
    for (auto& finger : state.fingers) FingerCancel(finger.touch.finger);
}

void Key(int code, bool isDown, bool isRepeat) {
    state.next.keys.push_back({code, isDown, isRepeat});
    if (isDown) {
        state.heldKeys.insert(code);
    } else {
        state.heldKeys.erase(code);
    }
}

void Typed(std::string_view text) { state.next.text += text; }
void Scroll(float delta) { state.next.scroll += delta; }
void Reset() { state = {}; }

} // namespace Engine::Input
