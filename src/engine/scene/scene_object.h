#pragma once
// A node of the scene: its place, its children and its components.
//
// A node with a rectangle stands by anchors, size and pivot inside its parent's rectangle; any other by its local
// position. Places and sizes are computed when read, so that they are right in the same call.

#include "engine/scene/component.h"

namespace Engine {

class SceneObject : public Object {
public:
    ENGINE_TYPE_INFO(SceneObject, void)
    const Type& GetType() const override { return TypeInfo(); }

    std::string name, tag;
    int layer = 0;

    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = nullptr);
    // Nothing below becomes active before Release: for who builds a whole tree.
    static Ref<SceneObject> CreateHeld(std::string name);
    void Release();
    // The first active one of that name, or with that "/"-path from a top-level object.
    static Ref<SceneObject> Find(std::string_view name);
    static Ref<SceneObject> FindWithTag(std::string_view tag);
    // A deep copy with the same name, its inner references turned to the copy. It is as active as the original.
    static Ref<SceneObject> Copy(Ref<SceneObject> original, Ref<SceneObject> parent = nullptr);
    // References test absent and calls end at once; it counts among its siblings until the frame ends.
    static void Destroy(Ref<SceneObject> object);
    static void Destroy(Ref<SceneObject> object, double secondsLater);
    static void Destroy(Ref<Component> component);
    static void DestroyNow(Ref<SceneObject> object); // leaves its parent at once, too

    // Activity
    bool IsActive() const { return isActive; }
    bool IsActiveInTree() const { return isActiveInTree; }
    void SetActive(bool active);

    // Tree
    Ref<SceneObject> Parent() const { return parent; }
    // Keeps the local placement, or with keepPlace the place in the world.
    void SetParent(Ref<SceneObject> parent, bool keepPlace = false);
    int ChildCount() const { return int(children.size()); }
    Ref<SceneObject> Child(int index) const; // inactive ones included; absent when destroyed or past the end
    Ref<SceneObject>
    ChildAt(std::string_view path) const; // a direct child's name or a "/"-path, inactive ones included
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // beyond the end: last
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
    bool IsBelow(const SceneObject& ancestor) const; // or the ancestor itself
    void SurviveSceneLoads();                        // moves it to the top level
    const std::string& SceneName() const;

    // Components, in the order they were added
    Ref<Component> AddComponent(const Type& type);
    template <class T> Ref<T> AddComponent() { return AddComponent(T::TypeInfo()).template As<T>(); }
    // By class, base class or interface
    template <class T> Ref<T> GetComponent() const {
        for (auto* component : components) {
            if (component->IsRetired()) continue;
            if (auto* found = dynamic_cast<T*>(component)) return Ref<T>(found, component);
        }
        return nullptr;
    }
    template <class T> Ref<T> GetOrAddComponent() {
        auto found = GetComponent<T>();
        return found ? found : AddComponent<T>();
    }
    template <class T> std::vector<Ref<T>> GetComponents() const {
        std::vector<Ref<T>> all;
        for (auto* component : components) {
            if (component->IsRetired()) continue;
            if (auto* found = dynamic_cast<T*>(component)) all.push_back(Ref<T>(found, component));
        }
        return all;
    }
    // Depth first, itself first
    template <class T> std::vector<Ref<T>> GetComponentsBelow(bool inactiveToo = false) {
        std::vector<Ref<T>> all;
        Visit([&](SceneObject& object) {
            if (!inactiveToo && !object.isActiveInTree) return false;
            for (auto& found : object.GetComponents<T>()) all.push_back(found);
            return true;
        });
        return all;
    }
    template <class T> Ref<T> GetComponentBelow(bool inactiveToo = false) {
        Ref<T> result;
        Visit([&](SceneObject& object) {
            if (result || (!inactiveToo && !object.isActiveInTree)) return false;
            result = object.GetComponent<T>();
            return !result;
        });
        return result;
    }
    // The nearest at or above
    template <class T> Ref<T> GetComponentAbove() const {
        for (auto* object = this; object; object = object->parent) {
            if (auto found = object->GetComponent<T>()) return found;
        }
        return nullptr;
    }
    // Depth first, itself first; false keeps out of the children.
    void Visit(const std::function<bool(SceneObject&)>& visit);

    // Place in the parent
    Vec3 LocalPosition() const; // exactly as it was set: callers test whether something has arrived
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    Vec3 LocalEuler() const { return euler; } // as it was set, also beyond 360 degrees
    void SetLocalEuler(Vec3 degrees);
    Vec3 LocalScale() const { return scale; }
    void SetLocalScale(Vec3 scale); // 0 hides it, takes no hits and keeps its place in layout groups

    // Place in the world
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Quat Rotation() const;
    void SetRotation(Quat rotation);
    Vec3 LossyScale() const;
    const Matrix& ToWorld() const;
    Vec3 PointToWorld(Vec3 local) const { return ToWorld().Point(local); }
    Vec3 PointToLocal(Vec3 world) const; // a zero scale on an axis reads as 0 there and spoils no other

    // Rectangle
    bool HasRect() const { return hasRect; }
    void UseRect();       // from now on it stands by anchors
    Rect GetRect() const; // relative to the pivot
    Vec2 AnchoredPosition() const { return {float(anchoredX), float(anchoredY)}; }
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 size);
    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max); // keeps offsets and size delta as numbers
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 pivot);
    Vec2 OffsetMin() const; // the lower left corner from its anchor
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);
    void SetSize(Vec2 size); // whatever the anchors
    void Fill() {
        SetAnchors({0, 0}, {1, 1});
        SetOffsets({0, 0}, {0, 0});
    }
    std::array<Vec3, 4> WorldCorners() const; // lower left, upper left, upper right, lower right

    // Grows by one whenever anything in the subtree moved, changed its size, or came and went: for who lays out.
    uint32_t Changes() const { return changes; }

    ~SceneObject() override;

private:
    friend class Component;
    friend class World;
    friend class PictureWalk; // reads the tree in each frame that is drawn
    SceneObject() = default;

    Vec2 AnchorPoint() const; // of the parent's rectangle, in the parent's space
    void Moved();
    void Touch();
    void UpdateActivity();
    static void Begin(Component& component);
    void Wake(Component& component);
    static void End(Component& component);
    void End();
    void Leave();

    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;

    double anchoredX = 0, anchoredY = 0; // in floats a local position would lose its last digits on the way here
    Vec2 sizeDelta, anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    float z = 0;
    Quat rotation;
    Vec3 euler, scale = Vec3::One();
    mutable Matrix toWorld;
    mutable bool isWorldKnown = false; // then the ancestors' are known, too
    bool hasRect = false;
    bool isActive = true, isActiveInTree = false;
    bool isHeld = false;    // being built: nothing below is active yet
    bool isLeaving = false; // to be deleted on its own, not by its parent
    std::string sceneName;
    uint32_t changes = 0;
};

} // namespace Engine
