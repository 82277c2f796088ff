#pragma once
// Behaviour of a scene object. The engine calls it through the virtual operations below; an error that leaves one is
// logged and ends only that call.

#include "engine/base/type.h"
#include "engine/scene/routine.h"

namespace Engine {

class Component : public Object {
public:
    ENGINE_TYPE_INFO(Component, void)
    const Type& GetType() const override { return TypeInfo(); }

    Ref<SceneObject> sceneObject; // set before OnCreate

    // A component without a declaration is disabled from the start with enabled="false" in its layout.
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return isAwake; }

    // Once, when the object is first active in the tree, inside the call that adds or activates it.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {} // once, before its first per-frame call
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnGui() {} // inside the frame of the immediate-mode GUI
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // only when OnCreate has run
    virtual void OnApplicationFocus(bool hasFocus) {}
    virtual void OnApplicationPause(bool isPaused) {}
    virtual void OnApplicationQuit() {}

    // Ends with this component, and when its scene object is deactivated. The first step runs inside the call.
    RoutineHandle StartRoutine(Routine routine) {
        return RoutineHandle::Start(Ref<Component>(this), std::move(routine));
    }
    template <class F>
    requires std::is_invocable_r_v<Routine, F&> RoutineHandle StartRoutine(F make) {
        return RoutineHandle::Start(Ref<Component>(this), std::function<Routine()>(std::move(make)));
    }
    void StopAllRoutines() { Routines::StopAllOn(this); }

    enum Call : uint32_t { FixedUpdate = 1, Update = 2, LateUpdate = 4, Gui = 8, Start = 16 };
    // The calls that a class answers: an operation that it overrides has another type than the one above.
    template <class T> static uint32_t Calls(T*) {
        auto is = [](auto own, auto base) { return !std::is_same_v<decltype(own), decltype(base)>; };
        return (is(&T::OnFixedUpdate, &Component::OnFixedUpdate) ? FixedUpdate : 0u) |
               (is(&T::OnUpdate, &Component::OnUpdate) ? Update : 0u) |
               (is(&T::OnLateUpdate, &Component::OnLateUpdate) ? LateUpdate : 0u) |
               (is(&T::OnGui, &Component::OnGui) ? Gui : 0u) | (is(&T::OnStart, &Component::OnStart) ? Start : 0u);
    }

private:
    friend class SceneObject;
    friend class World;
    bool isEnabled = true;
    bool isCreated = false, isStarted = false;
    bool isAwake = false;  // enabled and active in the tree
    bool isEnding = false; // its last calls run, or have run
    // Where it stands in the world's lists, so that it leaves them without a search.
    static constexpr uint32_t Nowhere = UINT32_MAX;
    std::array<uint32_t, 6> places{Nowhere, Nowhere, Nowhere, Nowhere, Nowhere, Nowhere};
};

} // namespace Engine
