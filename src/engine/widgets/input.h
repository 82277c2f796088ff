#pragma once
// Fingers and keys. The mouse arrives as finger 0 and never as a mouse. Pixels, origin at the lower left.

#include "engine/base/math.h"

#include <string>
#include <vector>

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int finger = 0;
    Vec2 position, delta;
    TouchPhase phase = TouchPhase::Began;
    float pressure = 1;
    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

enum class KeyCode {
    None,
    Back /* escape */,
    Enter,
    Space,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    F12,
    Control,
    A = 65,
    C = 67,
    E = 69,
    P = 80,
    Q = 81,
    V = 86,
    W = 87,
    X = 88,
    Z = 90
};

// A key that went down or up, at the keyboard's repeat rate.
struct KeyEvent {
    int code = 0; // KeyCode; letters as their capital's ASCII code
    bool isDown = false, isRepeat = false;
};

namespace Input {

const std::vector<Touch>& Touches(); // of this frame
bool IsTouchSupported();             // true
bool IsMousePresent();               // false
// Touch 0 read as a mouse, for who asks for one.
Vec2 PointerPosition();
bool IsPointerDown();
bool WentPointerDown();
bool WentPointerUp();
float SinceTouch(); // seconds since a finger came down
float ScrollDelta();

bool IsKeyDown(int code);
bool WentKeyDown(int code);
bool IsAnyKeyDown();
bool WentAnyKeyDown();
const std::vector<KeyEvent>& KeyEvents();
const std::string& TypedText();
std::string Clipboard();
void SetClipboard(const std::string& text);

// For the window and the agent. What goes down and up between two frames shows "began" in one and "ended" in the next.
void FingerDown(int finger, Vec2 position);
void FingerMove(int finger, Vec2 position);
void FingerUp(int finger, Vec2 position);
void FingerCancel(int finger);
void CancelFingers(); // all: nobody sees the game any more
void Key(int code, bool isDown, bool isRepeat = false);
void Typed(std::string_view text);
void Scroll(float delta);
void Reset();

} // namespace Input
} // namespace Engine
