#include "engine/scene/world.h"

#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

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
            ++fixedSteps;
            Each(Component::FixedUpdate, "fixed step", &Component::OnFixedUpdate);
        }
    });
    InPhase(Phase::Update, [this] { Each(Component::Update, "frame", &Component::OnUpdate); });
    InPhase(Phase::Late, [this] { Each(Component::LateUpdate, "late step", &Component::OnLateUpdate); });
    InPhase(Phase::Late, [this] { DestroyDue(); });
    InPhase(Phase::Gui, [this] { Each(Component::Gui, "GUI", &Component::OnGui); });
    InPhase(Phase::Destruction, [this] { CloseGaps(); });
}

std::vector<Ref<SceneObject>> World::Roots() const { return {roots.begin(), roots.end()}; }

std::vector<Ref<Component>> World::Components() const {
    std::vector<Ref<Component>> all;
    for (auto* component : lists[All]) {
        if (component) all.push_back(component);
    }
    return all;
}

void World::Append(size_t list, Component& component) {
    uint32_t& place = component.places[list];
    if (place != Component::Nowhere) return;
    place = uint32_t(lists[list].size());
    lists[list].push_back(&component);
}

void World::Register(Component& component) {
    Append(All, component);
    const uint32_t calls = component.GetType().calls;
    for (auto call : {Component::FixedUpdate, Component::Update, Component::LateUpdate, Component::Gui}) {
        if (calls & call) Append(ListOf(call), component);
    }
}

void World::Leave(size_t list, Component& component) {
    const uint32_t place = std::exchange(component.places[list], Component::Nowhere);
    if (place == Component::Nowhere) return;
    lists[list][place] = nullptr; // the list may be walked right now
    hasGaps = true;
}

void World::Forget(Component& component) {
    for (size_t list = 0; list < lists.size(); ++list) Leave(list, component);
}

void World::CloseGaps() {
    if (!std::exchange(hasGaps, false)) return;
    for (size_t list = 0; list < lists.size(); ++list) {
        std::erase(lists[list], nullptr);
        for (uint32_t place = 0; place < lists[list].size(); ++place) lists[list][place]->places[list] = place;
    }
}

template <class F> void World::Each(Component::Call call, const char* place, F operation) {
    auto& list = lists[ListOf(call)];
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
    const size_t list = ListOf(Component::Start), count = lists[list].size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = lists[list][i];
        if (!component) continue;
        Leave(list, *component);
        if (!component->isAwake || component->isStarted) continue;
        component->isStarted = true;
        Guard(std::string(component->GetType().Name()) + ", start", [&] { component->OnStart(); });
    }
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
    CloseGaps();
    due.clear();
    fixedRest = 0;
    hasFocus = true;
    isQuitting = false;
}

} // namespace Engine
