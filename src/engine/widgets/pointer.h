#pragma once
// Pointer events: what a finger does to the widgets and colliders under it.
//
// An event goes to the nearest object at or above the hit that handles its kind, and there to every enabled component
// that handles it. On release: up, then click (or drop), then end of drag, then exit. A finger that moves on becomes a
// drag: the press of another object than the dragged one ends without a click. A cancelled touch ends without one, too.

#include "engine/base/delegate.h"
#include "engine/drawing/graphic.h"

namespace Engine {

struct PointerEvent {
    int finger = 0;
    Vec2 position, delta, pressPosition;        // screen pixels
    Ref<SceneObject> entered, pressed, dragged; // really under the pointer; where it went down; who is dragged
    float pressTime = 0;                        // unscaled
    int clickCount = 0;
    bool isDragging = false;
    bool mayClick = true; // a handler may take the click away; a cancelled touch has none
};

// What a component derives from to take events; one interface a kind, so that a scroll view gets the drags that a
// button below it doesn't handle.
struct PointerEnterHandler {
    virtual void OnPointerEnter(PointerEvent&) = 0;
    virtual ~PointerEnterHandler() = default;
};
struct PointerExitHandler {
    virtual void OnPointerExit(PointerEvent&) = 0;
    virtual ~PointerExitHandler() = default;
};
struct PointerDownHandler {
    virtual void OnPointerDown(PointerEvent&) = 0;
    virtual ~PointerDownHandler() = default;
};
struct PointerUpHandler {
    virtual void OnPointerUp(PointerEvent&) = 0;
    virtual ~PointerUpHandler() = default;
};
struct PointerClickHandler {
    virtual void OnPointerClick(PointerEvent&) = 0;
    virtual ~PointerClickHandler() = default;
};
struct BeginDragHandler {
    virtual void OnBeginDrag(PointerEvent&) = 0;
    virtual ~BeginDragHandler() = default;
};
struct DragHandler {
    virtual void OnDragPossible(PointerEvent&) {}            // a finger came down on it or below it
    virtual Vec2 WayOf(Vec2 finger) const { return finger; } // as far as it goes along
    virtual void OnDrag(PointerEvent&) = 0;
    virtual ~DragHandler() = default;
};
struct EndDragHandler {
    virtual void OnEndDrag(PointerEvent&) = 0;
    virtual ~EndDragHandler() = default;
};
struct DropHandler {
    virtual void OnDrop(PointerEvent&) = 0;
    virtual ~DropHandler() = default;
};
struct SelectHandler {
    virtual void OnSelect() = 0;
    virtual void OnDeselect() {}
    virtual void OnUpdateSelected() {}     // in every frame while selected
    virtual void OnMove(Vec2 direction) {} // an arrow key
    virtual ~SelectHandler() = default;
};

// A canvas takes pointer events only with one of these on it; a nested canvas needs its own.
class Raycaster : public Component {
public:
    SHARED_TYPE(Raycaster, Component, isFloor)
    bool isFloor = false; // inside its rectangle nothing that lies lower gets events
    void OnCreate() override;
};

struct PointerHit {
    Ref<SceneObject> object;
    bool isGraphic = false; // a canvas graphic, not a collider
};

class EventSystem : public Component {
public:
    SHARED_TYPE(EventSystem, Component)
    static Ref<EventSystem> Current(); // the first active one; without one nobody gets pointer events

    // Everything under the screen point that takes events, topmost first.
    std::vector<PointerHit> HitAll(Vec2 screen) const;
    bool IsPointerOverObject(int finger = 0) const;
    Ref<SceneObject> selected;
    void Select(Ref<SceneObject> object);
    void OnCreate() override;
};

// The camera through which the fingers reach the object: that of its canvas.
Ref<Camera> PointerCamera(const SceneObject& object);

// From the start of its close a screen hears no more events, and what lies below it doesn't either: the second tap of a
// child who taps twice must not press something else.
void SetTakesPointer(Ref<SceneObject> root, bool takes);

// Standard entries bound by code or layout: for objects that others give behaviour to.
enum class PointerKind { Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag, Drop };
class EventTrigger : public Component,
                     public PointerEnterHandler,
                     public PointerExitHandler,
                     public PointerDownHandler,
                     public PointerUpHandler,
                     public PointerClickHandler,
                     public BeginDragHandler,
                     public DragHandler,
                     public EndDragHandler,
                     public DropHandler {
public:
    SHARED_TYPE(EventTrigger, Component)
    std::array<Listeners<PointerEvent&>, 9> entries;
    Listeners<PointerEvent&>& operator[](PointerKind kind) { return entries[size_t(kind)]; }
    void Clear();
    void OnPointerEnter(PointerEvent& e) override { entries[0](e); }
    void OnPointerExit(PointerEvent& e) override { entries[1](e); }
    void OnPointerDown(PointerEvent& e) override { entries[2](e); }
    void OnPointerUp(PointerEvent& e) override { entries[3](e); }
    void OnPointerClick(PointerEvent& e) override { entries[4](e); }
    void OnBeginDrag(PointerEvent& e) override { entries[5](e); }
    void OnDrag(PointerEvent& e) override { entries[6](e); }
    void OnEndDrag(PointerEvent& e) override { entries[7](e); }
    void OnDrop(PointerEvent& e) override { entries[8](e); }
};

} // namespace Engine
