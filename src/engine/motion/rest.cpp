/*
 * Holds the list of resting objects, which LetRest replaces as a whole and IsAtRest searches.
 */
#include "engine/motion/rest.h"

namespace Engine {

namespace {
auto& Resting() {
    static auto& objects = *new std::vector<Ref<SceneObject>>;
    return objects;
}
} // namespace

void LetRest(std::vector<Ref<SceneObject>> objects) { Resting() = std::move(objects); }

bool IsAtRest(const SceneObject& object) {
    // Objects that have gone stay in the list but are passed over.
    return std::ranges::any_of(Resting(), [&](auto& above) { return above && object.IsBelow(*above); });
}

} // namespace Engine
