#include "engine/scene/world.h"

#include "engine/base/frame.h"
#include "engine/base/log.h"
#include "engine/base/time.h"

#include <bit>

namespace Engine {

World& World::Get() {
    static World& world = *new World;
    return world;
}

World::World() {
    InPhase(Phase::Start, [this] { StartNew(); });
    InPhase(Phase::Fixed, [this] {
        // After a long frame a few steps must do.
        fixedRest = std::min(fixedRest + Time::Delta(), 5.0 * Time::FixedDelta);
        for (; fixedRest >= Time::FixedDelta; fixedRest -= Time::FixedDelta) {
            Each(Component::FixedUpdate, "fixed step", &Component::OnFixedUpdate);
        }
    });
    InPhase(Phase::Update, [this] { Each(Component::Update, "frame", &Component::OnUpdate); });
    InPhase(Phase::Late, [this] { Each(Component::LateUpdate, "late step", &Component::OnLateUpdate); });
    InPhase(Phase::Late, [this] { DestroyDue(); });
    InPhase(Phase::Gui, [this] { Each(Component::Gui, "GUI", &Component::OnGui); });
    InPhase(Phase::Destruction, [this] {
        std::erase(created, nullptr);
        for (auto& list : callees) std::erase(list, nullptr);
    });
}

std::vector<Ref<SceneObject>> World::Roots() const { return {roots.begin(), roots.end()}; }

std::vector<Ref<Component>> World::Components() const {
    std::vector<Ref<Component>> all;
    for (auto* component : created) {
        if (component) all.push_back(component);
    }
    return all;
}

void World::Register(Component& component) {
    created.push_back(&component);
    const uint32_t calls = component.GetType().calls;
    for (size_t bit = 0; bit < callees.size(); ++bit) {
        if (calls >> bit & 1) callees[bit].push_back(&component);
    }
}

void World::Forget(Component& component) {
    auto drop = [&](auto& list) {
        // The lists are often walked now, so they keep a gap until the frame ends. One that was disabled and enabled
        // again before its start stands in the list of those to start twice.
        std::replace(list.begin(), list.end(), &component, static_cast<Component*>(nullptr));
    };
    drop(created);
    drop(toStart);
    const uint32_t calls = component.GetType().calls;
    for (size_t bit = 0; bit < callees.size(); ++bit) {
        if (calls >> bit & 1) drop(callees[bit]);
    }
}

template <class F> void World::Each(Component::Call call, const char* place, F operation) {
    auto& list = callees[std::countr_zero(uint32_t(call))];
    const size_t count = list.size();
    for (size_t i = 0; i < count && i < list.size(); ++i) {
        Component* component = list[i];
        if (!component || !component->isAwake || !component->isStarted) continue;
        try {
            (component->*operation)();
        } catch (const std::exception& error) {
            Log::Exception(std::string(component->GetType().Name()) + ", " + place, error);
        }
    }
}

void World::StartNew() {
    const size_t count = toStart.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = toStart[i];
        if (!component) continue;
        toStart[i] = nullptr;
        if (!component->isAwake || component->isStarted) continue;
        component->isStarted = true;
        Guard(std::string(component->GetType().Name()) + ", start", [&] { component->OnStart(); });
    }
    std::erase(toStart, nullptr);
}

void World::DestroyDue() {
    std::vector<Due> now;
    std::erase_if(due, [&](auto& entry) {
        if (entry.time > Time::Now()) return false;
        now.push_back(entry);
        return true;
    });
    for (auto& entry : now) SceneObject::Destroy(entry.object);
}

void World::Focus(bool focus) {
    hasFocus = focus;
    for (auto& component : Components()) {
        if (component) Guard("focus", [&] { component->OnApplicationFocus(focus); });
    }
}

void World::Pause(bool isPaused) {
    for (auto& component : Components()) {
        if (component) Guard("pause", [&] { component->OnApplicationPause(isPaused); });
    }
}

void World::Quit() {
    for (auto& component : Components()) {
        if (component) Guard("quit", [&] { component->OnApplicationQuit(); });
    }
    isQuitting = true;
}

void World::Unload(const std::string& sceneName) {
    for (auto& root : Roots()) {
        if (root && root->sceneName == sceneName) SceneObject::Destroy(root);
    }
}

void World::Clear() {
    for (auto& root : Roots()) SceneObject::Destroy(root);
    DeleteNow();
    std::erase(created, nullptr);
    for (auto& list : callees) std::erase(list, nullptr);
    toStart.clear();
    due.clear();
    fixedRest = 0;
    hasFocus = true;
    isQuitting = false;
}

} // namespace Engine
