#pragma once
// All scene objects, and the engine's calls to their components.

#include "engine/scene/scene_object.h"

#include <bit>

namespace Engine {

class World {
public:
    static World& Get();

    std::vector<Ref<SceneObject>> Roots() const;    // in the order they came to the top level
    std::vector<Ref<Component>> Components() const; // in the order of their creation

    // What the window or the device tells, in the order of the components' creation.
    void Focus(bool hasFocus);
    void Pause(bool isPaused);
    void Quit(); // no "destroyed" calls run after it
    bool HasFocus() const { return hasFocus; }
    // Some component draws in the immediate-mode GUI.
    bool WantsGui() const { return !callees[std::countr_zero(uint32_t(Component::Gui))].empty(); }

    std::string sceneOfNew; // the scene that new objects belong to
    // Destroys what belongs to that scene and doesn't survive scene loads.
    void Unload(const std::string& sceneName);
    void Clear(); // destroys everything, for tests and the program's end

private:
    friend class SceneObject;
    friend class Component;
    World();
    void Register(Component& component);
    void Forget(Component& component);
    template <class F> void Each(Component::Call call, const char* place, F operation);
    void StartNew();
    void DestroyDue();

    struct Due {
        Ref<SceneObject> object;
        double time;
    };
    std::vector<SceneObject*> roots;
    std::vector<Component*> created; // gaps where one has ended
    std::vector<Component*> toStart;
    std::array<std::vector<Component*>, 4> callees; // by the bit of the call
    std::vector<Due> due;
    double fixedRest = 0;
    bool hasFocus = true, isQuitting = false;
};

} // namespace Engine
