#pragma once
// What no finger reaches may rest: below such an object all movement without an end stands still, and goes on from
// there afterwards; a loop that waits before each round waits again. What has an end goes on to it: somebody may wait
// for that.

#include "engine/scene/scene_object.h"

namespace Engine {

void LetRest(std::vector<Ref<SceneObject>> objects); // these, and no others
bool IsAtRest(const SceneObject& object);

} // namespace Engine
