#pragma once
// Turns raw touches and keys into gestures for registered listeners, wherever the pointer is: begin, hold, move, end
// and click of one finger; hold, move, end and pinch of several; keys down, held and up.

#include "engine/delegate.h"
#include "engine/input.h"
#include "kernel/persistent.h"

#include <optional>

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
#define GF_LISTENERS(name, list, Handle)                                                                               \
    static void Add##name##Listener(Handle handle) { Instance()->list.Add(std::move(handle)); }                        \
    static void Remove##name##Listener(const Handle& handle) { Instance()->list.Remove(handle); }
    GF_LISTENERS(TouchBegin, onTouchBegin, OnTouchHandle)
    GF_LISTENERS(TouchHold, onTouchHold, OnTouchHandle)
    GF_LISTENERS(TouchMove, onTouchMove, OnTouchHandle)
    GF_LISTENERS(TouchEnd, onTouchEnd, OnTouchHandle)
    GF_LISTENERS(Click, onClick, OnTouchHandle)
    GF_LISTENERS(TouchDebug, onTouchDebug, OnTouchDebugHandle)     // never called
    GF_LISTENERS(MulTouchBegin, onMulTouchBegin, OnMulTouchHandle) // never called
    GF_LISTENERS(MulTouchHold, onMulTouchHold, OnMulTouchHandle)
    GF_LISTENERS(MulTouchMove, onMulTouchMove, OnMulTouchHandle)
    GF_LISTENERS(MulTouchEnd, onMulTouchEnd, OnMulTouchEndHandle) // the last finger left, single ones too
    GF_LISTENERS(Scale, onScale, OnScaleHandle)                   // a pinch by 50 pixels is 1; the wheel's own value
    GF_LISTENERS(KeyDown, onKeyDown, OnKeyHandle)
    GF_LISTENERS(KeyHold, onKeyHold, OnKeyHoldHandle) // at the keyboard's repeat rate
    GF_LISTENERS(KeyUp, onKeyUp, OnKeyHandle)
#undef GF_LISTENERS

    float MouseX() const { return mouse.x; }
    float MouseY() const { return mouse.y; }
    int MulTouchLen() const { return mulTouchCount; }

    void CheckTouch();
    void OnUpdate() override;

private:
    void GetTouchInput();
    void FollowFinger(const Touch& touch);
    void FollowFingers(const std::vector<Touch>& touches);
    void GetMouseInput();
    void GetKey(const KeyEvent& event);
    bool IsClick() const { return (mouse - touchStart).Length() < float(MoveStep); }

    Listeners<float, float> onTouchBegin, onTouchHold, onTouchMove, onTouchEnd, onClick;
    Listeners<const std::string&> onTouchDebug;
    Listeners<int, const Fingers&> onMulTouchBegin, onMulTouchHold, onMulTouchMove;
    Listeners<> onMulTouchEnd;
    Listeners<float> onScale;
    Listeners<int> onKeyDown, onKeyUp;
    Listeners<const Keys&> onKeyHold;

    Vec2 mouse, touchStart;
    int mulTouchCount = 0;
    Fingers mulTouches; // of the gesture's last frame
    Keys heldKeys;      // in the order they went down
};

} // namespace GameFrame
