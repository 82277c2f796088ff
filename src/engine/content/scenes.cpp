#include "engine/content/scenes.h"

#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <fmt/format.h>
#include <set>

namespace Engine {

namespace {

std::string active;
std::set<std::string> open;
double activeSince = 0;

Ptr<Template> Find(const std::string& name) {
    for (auto& bundle : Bundle::All()) {
        if (auto scene = bundle->Scene(name)) return scene;
    }
    return Bundle::BuiltIn().Scene("scenes/" + name);
}

void Activate(const std::string& name, const Template& scene, bool additive) {
    auto& world = World::Get();
    world.sceneOfNew = name;
    if (!additive) {
        active = name;
        activeSince = Time::Now();
        for (auto& old : std::exchange(open, {})) world.Unload(old);
    }
    open.insert(name);
    scene.InstantiateScene();
    world.sceneOfNew = active;
}

struct Loading {
    std::string name;
    bool additive;
    Ptr<SceneRequest> request;

    bool IsReady() { // and only waits for the leave to be shown
        request->progress = 0.9f;
        return request->mayActivate;
    }
    void End() {
        if (auto scene = Find(name)) {
            Activate(name, *scene, additive);
        } else {
            Log::Error(fmt::format("there is no scene \"{}\"", name));
            request->hasFailed = true;
        }
        request->Finish();
    }
};
std::vector<Loading> loading;

const bool areScenesInFrame = [] {
    InPhase(Phase::Scenes, [] {
        std::vector<Loading> ready;
        std::erase_if(loading, [&](auto& scene) {
            if (!scene.IsReady()) return false;
            ready.push_back(scene);
            return true;
        });
        for (auto& scene : ready) scene.End();
    });
    return true;
}();

} // namespace

const std::string& Scenes::ActiveName() { return active; }
int Scenes::Count() { return int(open.size()); }
double Scenes::SinceLoad() { return Time::Now() - activeSince; }

std::vector<std::string> Scenes::BuiltIn() {
    constexpr std::string_view folder = "scenes/";
    std::vector<std::string> names;
    for (auto& name : Bundle::BuiltIn().AssetNames()) {
        if (name.starts_with(folder)) names.push_back(name.substr(folder.size()));
    }
    return names;
}

Ptr<SceneRequest> Scenes::Load(const std::string& name, bool additive) {
    auto request = New<SceneRequest>();
    loading.push_back({name, additive, request});
    return request;
}

void Scenes::LoadNow(const std::string& name) {
    auto scene = Bundle::BuiltIn().Scene("scenes/" + name);
    if (!scene) throw std::runtime_error(fmt::format("there is no built-in scene \"{}\"", name));
    Activate(name, *scene, false);
}

} // namespace Engine
