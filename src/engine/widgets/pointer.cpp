#include "engine/widgets/pointer.h"

#include "engine/drawing/drawing_order.h"
#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/widgets/collider.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"

#include <map>

namespace Engine {

namespace {

using Objects = std::vector<Ref<SceneObject>>;

// A finger from its touch to its release.
struct Pointer {
    PointerEvent event;
    Objects over;               // entered and not yet left, innermost first
    Ref<SceneObject> clickable; // would take the click of this press
    float scale = 1;            // its own then
};

struct State {
    std::map<int, Pointer> pointers; // by finger
    Objects closed;                  // take no events, nor does anything below
    std::vector<Ref<EventSystem>> systems;
    std::vector<Ref<Raycaster>> floors; // all of them: any may become one
    Ref<SceneObject> lastClicked;
    double lastClickTime = 0;
    int clickCount = 0;
};

State& Shared() {
    static auto& state = *new State;
    return state;
}

bool IsClosed(const SceneObject& object) {
    return std::ranges::any_of(Shared().closed, [&](auto& root) { return root && object.IsBelow(*root); });
}

template <class Handler> Ref<Component> Awake(const Ref<Handler>& handler) {
    auto component = handler.template As<Component>();
    return component && component->IsActiveAndEnabled() ? component : nullptr;
}

template <class Handler> Ref<SceneObject> Nearest(Ref<SceneObject> from) {
    for (; from; from = from->Parent()) {
        for (auto& handler : from->GetComponents<Handler>()) {
            if (Awake(handler)) return from;
        }
    }
    return nullptr;
}

template <class Handler, class... A, class... B>
void Send(Ref<SceneObject> to, void (Handler::*call)(A...), B&&... arguments) {
    if (!to || IsClosed(*to)) return;
    for (auto& handler : to->GetComponents<Handler>()) {
        // An earlier handler may have switched it off.
        if (auto component = Awake(handler)) {
            Guard(std::string(component->GetType().Name()) + ", pointer event",
                  [&] { ((*handler).*call)(arguments...); });
        }
    }
}

// From a touch to its release

void Enter(Pointer& pointer, Ref<SceneObject> object) {
    Objects now;
    for (auto at = object; at; at = at->Parent()) now.push_back(at);
    if (now == pointer.over && object == pointer.event.entered) return;
    const auto before = std::exchange(pointer.over, now);
    auto isIn = [](const Objects& list, auto& object) { return std::ranges::find(list, object) != list.end(); };
    for (auto& left : before) {
        if (left && !isIn(now, left)) Send(left, &PointerExitHandler::OnPointerExit, pointer.event);
    }
    pointer.event.entered = object;
    for (auto& entered : now) {
        if (entered && !isIn(before, entered)) Send(entered, &PointerEnterHandler::OnPointerEnter, pointer.event);
    }
}

void Press(Pointer& pointer, Ref<SceneObject> hit) {
    PointerEvent& event = pointer.event;
    event.pressPosition = event.position;
    event.pressTime = float(Time::Unscaled());
    event.pressed = Nearest<PointerDownHandler>(hit);
    event.dragged = Nearest<DragHandler>(hit);
    pointer.clickable = Nearest<PointerClickHandler>(hit);
    if (pointer.clickable) pointer.scale = pointer.clickable->LossyScale().x;

    if (auto system = EventSystem::Current(); system && system->selected) {
        if (!hit || !hit->IsBelow(*system->selected)) system->Select(nullptr);
    }
    Send(event.dragged, &DragHandler::OnDragPossible, event);
    Send(event.pressed, &PointerDownHandler::OnPointerDown, event);
    if (!event.pressed) event.pressed = pointer.clickable;
}

void EndPress(Pointer& pointer) {
    Send(pointer.event.pressed, &PointerUpHandler::OnPointerUp, pointer.event);
    pointer.event.mayClick = false;
    pointer.event.pressed = nullptr;
}

// A finger never holds quite still, nor does a mouse: that one slips as many pixels where they are large.
bool HasLeftPlace(const PointerEvent& event) {
    const float dpi = std::max(Application::ScreenDpi(), 160.0f);
    return std::ranges::any_of(event.dragged->GetComponents<DragHandler>(), [&](auto& handler) {
        return handler->WayOf(event.position - event.pressPosition).Length() > 10 * dpi / 160;
    });
}

void Drag(Pointer& pointer, bool mayBegin) {
    PointerEvent& event = pointer.event;
    if (!event.dragged || event.delta == Vec2()) return;
    if (!event.isDragging) {
        if (!mayBegin || !HasLeftPlace(event)) return;
        event.isDragging = true;
        Send(event.dragged, &BeginDragHandler::OnBeginDrag, event);
        if (event.pressed != event.dragged) EndPress(pointer);
    }
    Send(event.dragged, &DragHandler::OnDrag, event);
}

void Click(PointerEvent& event, Ref<SceneObject> object) {
    State& state = Shared();
    const double now = Time::Unscaled();
    const bool isAgain = object == state.lastClicked && now - state.lastClickTime < 0.3;
    event.clickCount = state.clickCount = isAgain ? state.clickCount + 1 : 1;
    state.lastClicked = object;
    state.lastClickTime = now;
    Send(object, &PointerClickHandler::OnPointerClick, event);
}

// A button gives way under the finger: who lifts it at the edge that it had before still means the button.
bool IsClick(const Pointer& pointer, Ref<SceneObject> hit) {
    const auto& button = pointer.clickable;
    if (!pointer.event.mayClick || !button) return false;
    if (const float left = button->LossyScale().x / pointer.scale; left > 0 && left < 1) {
        const Vec2 middle = PointerCamera(*button)->WorldToScreen(button->Position());
        const auto hits = EventSystem::Current()->HitAll(middle + (pointer.event.position - middle) * left);
        hit = hits.empty() ? nullptr : hits.front().object;
    }
    return Nearest<PointerClickHandler>(hit) == button;
}

void Release(Pointer& pointer, Ref<SceneObject> hit) {
    PointerEvent& event = pointer.event;
    const bool isClick = IsClick(pointer, hit);
    Send(event.pressed, &PointerUpHandler::OnPointerUp, event);
    if (isClick) {
        Click(event, pointer.clickable);
    } else if (event.isDragging) {
        Send(Nearest<DropHandler>(hit), &DropHandler::OnDrop, event);
    }
    if (event.isDragging) Send(event.dragged, &EndDragHandler::OnEndDrag, event);
    event.isDragging = false;
    Enter(pointer, nullptr);
}

void Cancel(Pointer& pointer) {
    pointer.event.mayClick = false;
    Release(pointer, nullptr);
}

void Follow(const Touch& touch, const EventSystem& system) {
    auto& pointers = Shared().pointers;
    if (touch.phase == TouchPhase::Began) {
        if (Gui::Covers(touch.position)) return; // a diagnostic window lies above
        pointers[touch.finger] = {};
    } else if (!pointers.contains(touch.finger)) {
        return; // it came down while nobody took events
    }
    Pointer& pointer = pointers[touch.finger];
    pointer.event.finger = touch.finger;
    pointer.event.position = touch.position;
    pointer.event.delta = touch.delta;

    const auto hits = system.HitAll(touch.position);
    const auto hit = hits.empty() ? Ref<SceneObject>() : hits.front().object;
    Enter(pointer, hit);
    if (touch.phase == TouchPhase::Began) Press(pointer, hit);
    Drag(pointer, !touch.IsOver());
    if (touch.phase == TouchPhase::Ended) Release(pointer, hit);
    if (touch.phase == TouchPhase::Cancelled) Cancel(pointer);
    if (touch.IsOver()) pointers.erase(touch.finger);
}

void UpdateSelected(EventSystem& system) {
    Send(system.selected, &SelectHandler::OnUpdateSelected);
    const std::pair<KeyCode, Vec2> arrows[] = {
        {KeyCode::Left, {-1, 0}}, {KeyCode::Right, {1, 0}}, {KeyCode::Up, {0, 1}}, {KeyCode::Down, {0, -1}}};
    for (auto& [key, direction] : arrows) {
        if (Input::WentKeyDown(int(key))) Send(system.selected, &SelectHandler::OnMove, direction);
    }
}

void TellPointers() {
    State& state = Shared();
    const auto touches = Input::Touches(); // a handler may reset the input
    const auto system = EventSystem::Current();
    // Fingers that are gone without a release, and all of them when nobody takes events any more.
    for (auto at = state.pointers.begin(); at != state.pointers.end();) {
        if (system && std::ranges::find(touches, at->first, &Touch::finger) != touches.end()) {
            ++at;
        } else {
            Cancel(at->second);
            at = state.pointers.erase(at);
        }
    }
    for (auto& touch : touches) {
        if (auto current = EventSystem::Current()) Follow(touch, *current);
    }
    if (auto current = EventSystem::Current(); current && current->selected) UpdateSelected(*current);
}

[[maybe_unused]] const bool arePointersInFrame = (InPhase(Phase::Pointer, TellPointers), true);

// What is hit

bool LetsThrough(SceneObject& object) {
    for (Ref<SceneObject> at = &object; at; at = at->Parent()) {
        auto group = at->GetComponent<CanvasGroup>();
        if (group && group->IsEnabled() && (!group->blocksRaycasts || group->alpha <= 0)) return false;
    }
    return true;
}

bool HandlesAnything(Ref<SceneObject> object) {
    return Nearest<PointerDownHandler>(object) || Nearest<PointerClickHandler>(object) ||
           Nearest<PointerEnterHandler>(object) || Nearest<PointerUpHandler>(object) ||
           Nearest<PointerExitHandler>(object) || Nearest<DragHandler>(object) || Nearest<DropHandler>(object);
}

// The camera through which an object's canvas takes events; none when it takes none.
class CanvasCamera {
public:
    Ref<Camera> Of(const SceneObject& object) {
        if (object.GetComponent<Canvas>()) return Find(object);
        // Neighbours in the drawing order mostly share their parent.
        if (const auto parent = object.Parent(); !(parent == lastParent)) {
            lastParent = parent;
            camera = Find(object);
        }
        return camera;
    }

private:
    static Ref<Camera> Find(const SceneObject& object) {
        const auto canvas = object.GetComponentAbove<Canvas>();
        const auto caster = canvas ? canvas->sceneObject->GetComponent<Raycaster>() : nullptr;
        return caster && caster->IsActiveAndEnabled() ? PointerCamera(object) : nullptr;
    }
    Ref<SceneObject> lastParent;
    Ref<Camera> camera;
};

// How high the canvas of an object lies: overlay, layer, order.
using Height = std::tuple<bool, int, int>;

Height HeightOf(const SceneObject& object) {
    auto canvas = object.GetComponentAbove<Canvas>();
    while (canvas && !canvas->overrideSorting && !canvas->IsRoot())
        canvas = canvas->sceneObject->Parent()->GetComponentAbove<Canvas>();
    if (!canvas) return {};
    return {canvas->Root()->isOverlay, SortingLayers::IndexOf(canvas->sortingLayer), canvas->sortingOrder};
}

// Of the highest canvas that keeps events from what lies lower.
Height FloorUnder(Vec2 screen) {
    Height floor{};
    for (auto& caster : Shared().floors) {
        if (!caster || !caster->isFloor || !caster->IsActiveAndEnabled()) continue;
        SceneObject& object = *caster->sceneObject;
        const auto camera = PointerCamera(object);
        if (!camera || object.LossyScale().x == 0 || !LetsThrough(object)) continue;
        if (object.GetRect().Contains(camera->ScreenToLocal(object, screen))) floor = std::max(floor, HeightOf(object));
    }
    return floor;
}

} // namespace

void Raycaster::OnCreate() {
    auto& floors = Shared().floors;
    std::erase_if(floors, [](auto& caster) { return !caster; });
    floors.push_back(this);
}

Ref<Camera> PointerCamera(const SceneObject& object) {
    const auto canvas = object.GetComponentAbove<Canvas>();
    const auto root = canvas ? canvas->Root() : nullptr;
    return root && root->camera ? root->camera : Camera::Main();
}

void SetTakesPointer(Ref<SceneObject> root, bool takes) {
    if (!root) return;
    auto& closed = Shared().closed;
    std::erase_if(closed, [&](auto& object) { return !object || object == root; });
    if (!takes) closed.push_back(root);
}

// The event system

Ref<EventSystem> EventSystem::Current() {
    for (auto& system : Shared().systems) {
        if (system && system->IsActiveAndEnabled()) return system;
    }
    return nullptr;
}

void EventSystem::OnCreate() {
    auto& systems = Shared().systems;
    std::erase_if(systems, [](auto& system) { return !system; });
    systems.push_back(this);
}

std::vector<PointerHit> EventSystem::HitAll(Vec2 screen) const {
    std::vector<PointerHit> hits;
    std::vector<Collider::Hit> colliders; // the topmost is the last
    if (auto camera = Camera::Main()) colliders = Collider::At(camera->ScreenToWorld(screen));
    std::ranges::reverse(colliders);
    auto takeColliders = [&](int downTo) {
        for (; !colliders.empty() && colliders.back().depth >= downTo; colliders.pop_back()) {
            const auto object = colliders.back().collider->sceneObject;
            if (LetsThrough(*object) && HandlesAnything(object)) hits.push_back({object, false});
        }
    };
    const auto order = DrawOrder();
    CanvasCamera canvasCamera;
    for (int i = int(order.size()) - 1; i >= 0; --i) {
        takeColliders(i);
        auto* graphic = dynamic_cast<Graphic*>(order[i]);
        if (!graphic || !graphic->raycast) continue;
        SceneObject& object = *graphic->sceneObject;
        const auto camera = canvasCamera.Of(object);
        if (!camera || !graphic->IsHit(camera->ScreenToLocal(object, screen))) continue;
        if (LetsThrough(object) && IsUnmasked(*graphic, camera->ScreenToWorld(screen))) hits.push_back({&object, true});
    }
    takeColliders(-1);
    const Height floor = FloorUnder(screen);
    std::erase_if(hits, [&](auto& hit) { return HeightOf(*hit.object) < floor; });
    return hits;
}

bool EventSystem::IsPointerOverObject(int finger) const {
    auto& touches = Input::Touches();
    const auto touch = std::ranges::find(touches, finger, &Touch::finger);
    return touch != touches.end() && std::ranges::any_of(HitAll(touch->position), &PointerHit::isGraphic);
}

void EventSystem::Select(Ref<SceneObject> object) {
    if (object == selected) return;
    const auto before = std::exchange(selected, object);
    Send(before, &SelectHandler::OnDeselect);
    Send(object, &SelectHandler::OnSelect);
}

void EventTrigger::Clear() {
    for (auto& entry : entries) entry.Clear();
}

} // namespace Engine
