#pragma once
// Slots for pointer events on any scene object. A binding replaces what the slot held.

#include "engine/base/value.h"
#include "engine/widgets/pointer.h"

namespace GameFrame {

class EventListener : public Component,
                      public PointerEnterHandler,
                      public PointerExitHandler,
                      public PointerDownHandler,
                      public PointerUpHandler,
                      public PointerClickHandler,
                      public SelectHandler {
public:
    TYPE(EventListener, Component)
    using PointerDataDelegate = std::function<void(PointerEvent&)>;
    using BaseDataDelegate = Action;
    using AxisDataDelegate = std::function<void(Vec2)>;
    PointerDataDelegate onClick, onDown, onEnter, onExit, onUp;
    BaseDataDelegate onSelect, onUpdateSelect; // the second in every frame while it is selected
    AxisDataDelegate onMove;                   // an arrow key, meanwhile
    static Ref<EventListener> Get(Ref<SceneObject> object) { return object->GetOrAddComponent<EventListener>(); }
    static Ref<EventListener> Get(Ref<Component> component) { return Get(component->sceneObject); }

    void OnPointerEnter(PointerEvent& event) override { Call(onEnter, event); }
    void OnPointerExit(PointerEvent& event) override { Call(onExit, event); }
    void OnPointerDown(PointerEvent& event) override { Call(onDown, event); }
    void OnPointerUp(PointerEvent& event) override { Call(onUp, event); }
    void OnPointerClick(PointerEvent& event) override { Call(onClick, event); }
    void OnSelect() override { Call(onSelect); }
    void OnUpdateSelected() override { Call(onUpdateSelect); }
    void OnMove(Vec2 direction) override { Call(onMove, direction); }

    template <class Slot, class... A> static void Call(const Slot& slot, A&&... event) {
        if (const auto call = slot) call(event...); // it may replace itself
    }
};

// The same for drags. A click in the middle of one is none.
class DragEventListener : public Component,
                          public BeginDragHandler,
                          public DragHandler,
                          public EndDragHandler,
                          public DropHandler,
                          public PointerClickHandler {
public:
    TYPE(DragEventListener, Component)
    EventListener::PointerDataDelegate onDrag, onBeginDrag, onEndDrag, onDrop, onClick;
    Value arg;
    static Ref<DragEventListener> Get(Ref<SceneObject> object, Value arg = nullptr) {
        auto listener = object->GetOrAddComponent<DragEventListener>();
        listener->arg = std::move(arg);
        return listener;
    }

    void OnBeginDrag(PointerEvent& event) override {
        EventListener::Call(onBeginDrag, event);
        isDragging = true;
    }
    void OnDrag(PointerEvent& event) override { EventListener::Call(onDrag, event); }
    void OnEndDrag(PointerEvent& event) override {
        EventListener::Call(onEndDrag, event);
        isDragging = false;
    }
    void OnDrop(PointerEvent& event) override {
        EventListener::Call(onDrop, event);
        isDragging = false;
    }
    void OnPointerClick(PointerEvent& event) override {
        if (!isDragging) EventListener::Call(onClick, event);
    }

private:
    bool isDragging = false;
};

} // namespace GameFrame
