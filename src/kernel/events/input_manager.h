#pragma once
// Turns raw touches and keys into gestures for registered listeners, wherever the pointer is: begin, hold, move, end
// and click of one finger; hold, move, end and pinch of several; keys down, held and up.

#include "engine/base/delegate.h"
#include "engine/widgets/input.h"
#include "kernel/tools/persistent.h"

namespace GameFrame {

struct MulTouchData {
    int id = 0; // its place among the frame's touches, lifting ones counted
    float x = 0, y = 0;
};

class InputManager : public Component {
public:
    SHARED_TYPE(InputManager, Component)
    using Fingers = std::vector<MulTouchData>;
    using Keys = std::vector<int>;
    using OnTouchHandle = Delegate<float, float>; // pixels
    using OnTouchDebugHandle = Delegate<const std::string&>;
    using OnMulTouchHandle = Delegate<int, const Fingers&>;
    using OnMulTouchEndHandle = Delegate<>;
    using OnScaleHandle = Delegate<float>;
    using OnKeyHandle = Delegate<int>;
    using OnKeyHoldHandle = Delegate<const Keys&>;

    static Ref<InputManager> Instance();
    static void Shutdown(); // forgets every listener

    static inline int MoveStep = 50; // a press that moves less than this is a click

// A listener that was added twice is called twice; removing takes away the one added last.
#define GF_LISTENERS(name, Handle)                                                                                     \
    static void Add##name##Listener(Handle handle) { Instance()->on.name.Add(std::move(handle)); }                     \
    static void Remove##name##Listener(const Handle& handle) { Instance()->on.name.Remove(handle); }
    GF_LISTENERS(TouchBegin, OnTouchHandle)
    GF_LISTENERS(TouchHold, OnTouchHandle)
    GF_LISTENERS(TouchMove, OnTouchHandle)
    GF_LISTENERS(TouchEnd, OnTouchHandle)
    GF_LISTENERS(Click, OnTouchHandle)
    GF_LISTENERS(TouchDebug, OnTouchDebugHandle)  // never called
    GF_LISTENERS(MulTouchBegin, OnMulTouchHandle) // never called
    GF_LISTENERS(MulTouchHold, OnMulTouchHandle)
    GF_LISTENERS(MulTouchMove, OnMulTouchHandle)
    GF_LISTENERS(MulTouchEnd, OnMulTouchEndHandle) // the last finger left, single ones too
    GF_LISTENERS(Scale, OnScaleHandle)             // a pinch by 50 pixels is 1; the wheel's own value
    GF_LISTENERS(KeyDown, OnKeyHandle)
    GF_LISTENERS(KeyHold, OnKeyHoldHandle) // at the keyboard's repeat rate
    GF_LISTENERS(KeyUp, OnKeyHandle)
#undef GF_LISTENERS

    float MouseX() const { return mouse.x; }
    float MouseY() const { return mouse.y; }
    int MulTouchLen() const { return mulTouchCount; }

    void CheckTouch();
    void OnUpdate() override;

private:
    void GetTouchInput();
    void EndTouch();
    void FollowFinger(const Touch& touch);
    void FollowFingers(const std::vector<Touch>& touches);
    void GetMouseInput();
    void GetKey(const KeyEvent& event);
    bool IsClick() const { return (mouse - touchStart).Length() < float(MoveStep); }

    struct {
        Listeners<float, float> TouchBegin, TouchHold, TouchMove, TouchEnd, Click;
        Listeners<const std::string&> TouchDebug;
        Listeners<int, const Fingers&> MulTouchBegin, MulTouchHold, MulTouchMove;
        Listeners<> MulTouchEnd;
        Listeners<float> Scale;
        Listeners<int> KeyDown, KeyUp;
        Listeners<const Keys&> KeyHold;
    } on;

    Vec2 mouse, touchStart;
    int mulTouchCount = 0;
    Fingers mulTouches;                          // of the gesture's last frame
    Keys heldKeys;                               // in the order they went down
    bool isTouched = false, isTouchOpen = false; // a finger is down; a begin still has no end
};

} // namespace GameFrame
