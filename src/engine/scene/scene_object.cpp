/*
 * Builds, finds, activates, ends and copies the objects of the scene tree. An object is listed
 * either among its parent's children or among the world's roots, and Leave takes it out of that
 * list. Releasing, activating and reparenting lead to UpdateActivity, which settles the flags of
 * the subtree and then has Wake bring the components into line. Ending has two stages: End makes
 * the last calls and retires, while DeleteLater is left to free the memory. A new object is held,
 * and so inactive, until Release, which lets callers fill it first.
 */
#include "engine/scene/scene_object.h"

#include "engine/scene/world.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <map>

namespace Engine {

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    auto object = CreateHeld(std::move(name));
    // Still held here, so SetParent wakes nothing, and OnCreate later finds parent and layer in
    // place.
    if (parent) {
        object->SetParent(parent);
        object->layer = parent->layer;
    }
    object->Release();
    return object;
}

Ref<SceneObject> SceneObject::CreateHeld(std::string name) {
    auto* object = new SceneObject;
    object->name = std::move(name);
    object->isHeld = true;
    object->sceneName = World::Get().sceneOfNew;
    // It stands among the roots until SetParent moves it below a parent.
    World::Get().roots.push_back(object);
    return object;
}

void SceneObject::Release() {
    isHeld = false;
    UpdateActivity();
}

SceneObject::~SceneObject() {
    Leave();
    for (auto* component : components) delete component;
    // The list is emptied and the parent link cut first, so that a child's own Leave doesn't
    // change the list walked here.
    for (auto* child : std::exchange(children, {})) {
        child->parent = nullptr;
        // A leaving child was already handed to DeleteLater by Destroy; deleting it here too would
        // free it twice.
        if (!child->isLeaving) delete child;
    }
}

// Afterwards the object is in no list; a caller that keeps it must insert it again, as SetParent
// does.
void SceneObject::Leave() {
    auto& siblings = parent ? parent->children : World::Get().roots;
    std::erase(siblings, this);
    if (parent) parent->Touch();
    parent = nullptr;
}

// Finding

void SceneObject::Visit(const std::function<bool(SceneObject&)>& visit) {
    // A false answer skips what is below this object but not its siblings. Children are walked by
    // index, since the visitor may add some.
    if (IsRetired() || !visit(*this)) return;
    for (size_t i = 0; i < children.size(); ++i) children[i]->Visit(visit);
}

namespace {

template <class F> Ref<SceneObject> First(F isWanted) {
    Ref<SceneObject> found;
    for (auto& root : World::Get().Roots()) {
        if (!root) continue;
        root->Visit([&](SceneObject& object) {
            // Nothing below an inactive object is active, so its whole branch is skipped. Once
            // something is found, the same answer cuts the rest of the walk short.
            if (found || !object.IsActiveInTree()) return false;
            if (isWanted(object)) found = &object;
            return !found;
        });
        if (found) break;
    }
    return found;
}

} // namespace

// A leading slash is dropped, so "/A" searches at any depth just like "A". With a slash inside,
// the path starts at a root: "A/B/C" takes a root A and asks it for "B/C".
Ref<SceneObject> SceneObject::Find(std::string_view name) {
    if (name.starts_with('/')) name.remove_prefix(1);
    const auto slash = name.find('/');
    if (slash == std::string_view::npos) return First([&](SceneObject& o) { return o.name == name; });
    for (auto& root : World::Get().Roots()) {
        if (!root || !root->IsActiveInTree() || root->name != name.substr(0, slash)) continue;
        if (auto found = root->ChildAt(name.substr(slash + 1)); found && found->IsActiveInTree()) return found;
    }
    return nullptr;
}

Ref<SceneObject> SceneObject::FindWithTag(std::string_view tag) {
    return First([&](SceneObject& o) { return o.tag == tag; });
}

Ref<SceneObject> SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? Ref<SceneObject>(children[index]) : nullptr;
}

// Siblings may share a name: if the first B has no C below it, "B/C" goes on with the next B.
// Inactive children are found too.
Ref<SceneObject> SceneObject::ChildAt(std::string_view path) const {
    const auto slash = path.find('/');
    const auto first = path.substr(0, slash);
    for (auto* child : children) {
        if (child->IsRetired() || child->name != first) continue;
        if (slash == std::string_view::npos) return child;
        if (auto found = child->ChildAt(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// An object counts as below itself, so SetParent's check refuses the object itself as well as its
// descendants.
bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (auto* object = this; object; object = object->parent) {
        if (object == &ancestor) return true;
    }
    return false;
}

const std::string& SceneObject::SceneName() const {
    auto* top = this;
    while (top->parent) top = top->parent;
    return top->sceneName;
}

void SceneObject::SurviveSceneLoads() {
    // The name counts only at the top of a tree, so the object becomes a root first. Clearing
    // comes second, because SetParent writes the old scene's name into it.
    if (parent) SetParent(nullptr, true);
    sceneName.clear();
}

// Order among siblings

int SceneObject::SiblingIndex() const {
    auto& siblings = parent ? parent->children : World::Get().roots;
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = parent ? parent->children : World::Get().roots;
    // Removed first, so the index counts the others: moving A to 1 in A, B, C gives B, A, C. An
    // index past the end means last.
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
    if (parent) parent->Touch();
}

void SceneObject::SetParent(Ref<SceneObject> to, bool keepPlace) {
    SceneObject* target = to ? &*to : nullptr;
    // The same parent changes nothing, so the place among the siblings stays; a new parent takes
    // the object as its last child.
    if (target == parent) return;
    if (target && target->IsBelow(*this)) {
        Log::Error("\"" + name + "\" can't be put below itself");
        return;
    }
    // Read before Leave, because these values are worked out through the old parents.
    const Vec3 position = keepPlace ? Position() : Vec3(), lossy = keepPlace ? LossyScale() : Vec3();
    const Quat turned = keepPlace ? Rotation() : Quat();
    // Taken from the old root while the link still exists, since a root answers for its whole
    // tree.
    if (!target) sceneName = SceneName();
    Leave();
    parent = target;
    (parent ? parent->children : World::Get().roots).push_back(this);
    isWorldKnown = true;
    Moved();
    if (keepPlace) {
        const Vec3 outer = parent ? parent->LossyScale() : Vec3::One();
        // Finds the local scale that gives the old world scale again: 6 in the world below an
        // outer scale of 2 becomes 3. An outer scale of 0 can't be undone and yields 0.
        auto part = [](float whole, float by) { return by == 0 ? 0 : whole / by; };
        SetLocalScale({part(lossy.x, outer.x), part(lossy.y, outer.y), part(lossy.z, outer.z)});
        SetRotation(turned);
        SetPosition(position);
    }
    UpdateActivity();
}

// Activity

void SceneObject::SetActive(bool active) {
    if (isActive == active) return;
    isActive = active;
    if (parent) parent->Touch();
    UpdateActivity();
}

void SceneObject::UpdateActivity() {
    // First all flags, then the calls: what is called sees the whole tree as it is now. A call may change it again.
    std::vector<Ref<SceneObject>> changed;
    auto update = [&](auto& self, SceneObject& object) -> void {
        const bool now = object.isActive && !object.isHeld && !object.IsRetired() &&
                         (!object.parent || object.parent->isActiveInTree);
        // An unchanged object ends the walk, because what is below depends on this flag and on
        // flags of its own.
        if (now == object.isActiveInTree) return;
        object.isActiveInTree = now;
        changed.push_back(&object);
        for (auto* child : object.children) self(self, *child);
    };
    update(update, *this);
    for (auto& object : changed) {
        if (!object || !object->isActiveInTree) continue;
        // All newly active objects are created in this pass before the next one enables them, so
        // OnEnable can count on their OnCreate having run. The list is copied, as a call may add
        // or remove components.
        for (auto* component : std::vector(object->components)) { Begin(*component); }
    }
    for (auto& object : changed) {
        // A call made earlier in these loops may have ended the object.
        if (!object) continue;
        for (auto* component : std::vector(object->components)) object->Wake(*component);
    }
}

void SceneObject::Begin(Component& component) {
    if (component.isCreated || component.isEnding) return;
    // Set before the call, so that a wake from inside OnCreate doesn't create it a second time.
    component.isCreated = true;
    World::Get().Register(component);
    Guard(std::string(component.GetType().Name()) + ", creation", [&] { component.OnCreate(); });
}

// Brings a component to the state that its flag and its object's activity ask for.
void SceneObject::Wake(Component& component) {
    // Creation asks only for an active object; a disabled component gets OnCreate too, but not
    // OnEnable.
    if (isActiveInTree) Begin(component);
    const bool awake = component.isEnabled && isActiveInTree;
    if (awake != component.isAwake && !component.isEnding) {
        // Set before the call, so that a component that disables itself in OnEnable is seen as
        // awake and gets its OnDisable.
        component.isAwake = awake;
        if (awake && !component.isStarted) World::Get().Append(World::ListOf(Component::Start), component);
        Guard(std::string(component.GetType().Name()) + (awake ? ", enabling" : ", disabling"),
              [&] { awake ? component.OnEnable() : component.OnDisable(); });
    }
    // Disabling the component alone leaves its routines running; they stop when the object is
    // inactive.
    if (!isActiveInTree) Routines::StopAllOn(&component);
}

void Component::SetEnabled(bool enabled) {
    isEnabled = enabled;
    // Without an object only the flag is kept, and a later Wake reads it.
    if (sceneObject) sceneObject->Wake(*this);
}

Ref<Component> SceneObject::AddComponent(const Type& type) {
    if (!type.make || !type.Is(Component::TypeInfo()))
        throw std::invalid_argument(type.fullName + " can't be added to a scene object");
    auto* component = static_cast<Component*>(type.make());
    // Object and list entry come before Wake, which may run OnCreate at once. On an inactive
    // object Wake calls nothing until activation.
    component->sceneObject = this;
    components.push_back(component);
    Wake(*component);
    return component;
}

// Ending

void SceneObject::End(Component& component) {
    // Ending happens once: a call from inside OnDisable or OnDestroy returns here.
    if (std::exchange(component.isEnding, true)) return;
    auto& world = World::Get();
    const bool wasAwake = std::exchange(component.isAwake, false);
    // While the world quits, the last calls are left out, but routines and list entries are still
    // cleared.
    if (!world.isQuitting) {
        const std::string name(component.GetType().Name());
        if (wasAwake) Guard(name + ", disabling", [&] { component.OnDisable(); });
        if (component.isCreated) Guard(name + ", destruction", [&] { component.OnDestroy(); });
    }
    Routines::StopAllOn(&component);
    world.Forget(component);
    component.Retire();
}

void SceneObject::End() {
    if (IsRetired()) return;
    // Children end before their parent's components, so a parent's OnDestroy runs after theirs.
    // Both lists are copied, since these calls may change them.
    for (auto* child : std::vector(children)) child->End();
    for (auto* component : std::vector(components)) End(*component);
    isActiveInTree = false;
    Retire();
}

void SceneObject::Destroy(Ref<SceneObject> object) {
    if (!object || object->isLeaving) return;
    SceneObject& ended = *object;
    // Set before End, so that destroying the object again from one of its last calls does nothing
    // and it is handed to DeleteLater once.
    ended.isLeaving = true;
    ended.End();
    DeleteLater(&ended);
}

// Differs from Destroy in that the object leaves its parent's list at once, not when its
// destructor runs.
void SceneObject::DestroyNow(Ref<SceneObject> object) {
    if (!object) return;
    SceneObject& ended = *object;
    Destroy(object);
    ended.Leave();
}

void SceneObject::Destroy(Ref<SceneObject> object, double secondsLater) {
    // Nothing ends yet; the object is noted with its deadline and stays active meanwhile.
    if (object) World::Get().due.push_back({object, Time::Now() + secondsLater});
}

void SceneObject::Destroy(Ref<Component> component) {
    if (!component) return;
    Component& ended = *component;
    SceneObject& object = *ended.sceneObject;
    End(ended);
    // The erase counts what it removed: if OnDestroy already destroyed this component, it is 0 and
    // the component isn't deleted twice.
    if (std::erase(object.components, &ended)) DeleteLater(&ended);
}

// Copying

namespace {

using Copies = std::map<const Object*, Ref<Object>>;

// Walks a value by its shape, through lists, maps and records, down to the references. One whose
// target was copied is turned to the copy; others, null included, stay as they are.
void Redirect(const Shape& shape, void* value, const Copies& copies) {
    switch (shape.kind) {
    case Kind::ObjectRef:
    case Kind::ComponentRef: {
        const Ref<Object> old = shape.getRef(value);
        if (auto found = old ? copies.find(&*old) : copies.end(); found != copies.end())
            shape.setRef(value, found->second);
        break;
    }
    case Kind::List:
    case Kind::Map:
        for (size_t i = 0; shape.at && i < shape.count(value); ++i) Redirect(*shape.item, shape.at(value, i), copies);
        break;
    case Kind::Record:
        for (auto* field : shape.record()->AllFields()) Redirect(*field->shape, field->in(value), copies);
        break;
    default:
        break;
    }
}

} // namespace

// Works in two passes, because a field may refer to something copied later. If a component on A
// refers to child B, the map leads from B to its copy, and the second pass puts that copy into the
// field. A reference to an object outside the copied tree is kept.
Ref<SceneObject> SceneObject::Copy(Ref<SceneObject> original, Ref<SceneObject> parent) {
    Copies copies;
    auto copy = [&](auto& self, SceneObject& from, SceneObject* under) -> SceneObject* {
        SceneObject& to = *CreateHeld(from.name);
        to.tag = from.tag;
        to.layer = from.layer;
        to.anchoredX = from.anchoredX, to.anchoredY = from.anchoredY, to.sizeDelta = from.sizeDelta;
        to.anchorMin = from.anchorMin, to.anchorMax = from.anchorMax, to.pivot = from.pivot;
        to.z = from.z, to.rotation = from.rotation, to.euler = from.euler, to.scale = from.scale;
        to.hasRect = from.hasRect, to.isActive = from.isActive;
        copies[&from] = &to;
        if (under) {
            to.SetParent(under);
            // The child needs no hold of its own: the root above is held and thus inactive, and so
            // is everything below it.
            to.isHeld = false;
        }
        for (auto* component : from.components) {
            if (component->IsRetired()) continue;
            // The object is inactive, so this attaches the component without calling OnCreate, and
            // the fields can be filled first.
            auto made = to.AddComponent(component->GetType());
            // Written directly, as there is nothing to wake before the root is released.
            made->isEnabled = component->isEnabled;
            for (auto* field : component->GetType().AllFields()) {
                if (field->shape->copy) field->shape->copy(field->in(&*made), field->in(component));
            }
            copies[component] = made;
        }
        for (auto* child : from.children) {
            if (!child->IsRetired()) self(self, *child, &to);
        }
        return &to;
    };
    SceneObject* root = copy(copy, *original, nullptr);
    for (auto& [from, to] : copies) {
        auto component = to.As<Component>();
        if (!component) continue;
        for (auto* field : component->GetType().AllFields()) Redirect(*field->shape, field->in(&*component), copies);
    }
    // The copy keeps its local place, now relative to this parent, and the original's layer.
    // Releasing comes last, so OnCreate sees redirected fields and the final parent.
    if (parent) root->SetParent(parent);
    root->Release();
    return root;
}

} // namespace Engine
