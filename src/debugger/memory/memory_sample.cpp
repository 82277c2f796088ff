/*
 * Collects what the memory windows show: assets first, then the scene tree, where each visited
 * object is followed by its components. A size is the type's own, plus the held bytes for an
 * asset.
 */
#include "debugger/memory/memory_sample.h"

#include "engine/base/asset.h"
#include "engine/scene/world.h"

#include <strings.h>

namespace CommonGameModule::Debugger {

std::vector<LivingObject> LivingObjects() {
    std::vector<LivingObject> all;
    auto add = [&](const std::string& name, const Type& type, size_t held = 0) {
        all.push_back({name, &type, int64_t(type.size + held)});
    };
    for (auto& asset : Asset::All()) add(asset->name, asset->GetType(), asset->Bytes());
    for (auto& root : World::Get().Roots()) {
        root->Visit([&](SceneObject& object) {
            add(object.name, object.GetType());
            for (auto& component : object.GetComponents<Component>()) add(object.name, component->GetType());
            return true;
        });
    }
    return all;
}

int CompareNames(const std::string& a, const std::string& b) {
    const int order = strcasecmp(a.c_str(), b.c_str());
    // Names that differ just in case are settled by the exact comparison, so 0 means identical
    // strings.
    return order != 0 ? order : a.compare(b);
}

} // namespace CommonGameModule::Debugger
