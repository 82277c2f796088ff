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
    int FixedSteps() const { return fixedSteps; } // since the start
    // Some component draws in the immediate-mode GUI.
    bool WantsGui() const {
        return std::ranges::any_of(lists[ListOf(Component::Gui)],
                                   [](auto* component) { return component && component->isAwake; });
    }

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
    // In which list those stand that answer a call. The one of Start holds those that wait for it, the last one all.
    static constexpr size_t ListOf(Component::Call call) { return size_t(std::countr_zero(uint32_t(call))); }
    static constexpr size_t All = 5;
    void Append(size_t list, Component& component);
    void Leave(size_t list, Component& component);
    void CloseGaps();
    template <class F> void Each(Component::Call call, const char* place, F operation);
    void StartNew();
    void DestroyDue();

    struct Due {
        Ref<SceneObject> object;
        double time;
    };
    std::vector<SceneObject*> roots;
    std::array<std::vector<Component*>, All + 1> lists; // with gaps where one has left, until the frame ends
    bool hasGaps = false;
    std::vector<Due> due;
    double fixedRest = 0;
    int fixedSteps = 0;
    bool hasFocus = true, isQuitting = false;
};

} // namespace Engine
