#pragma once
// Making and destroying scene objects; absent ones are passed over.

#include "engine/scene/scene_object.h"

namespace GameFrame::GlobalEngineAPI {

inline Ref<SceneObject> Instantiate(Ref<SceneObject> original) { return SceneObject::Copy(original); }
inline Ref<SceneObject> Instantiate(Ref<SceneObject> original, Vec3 position, Quat rotation) {
    auto copy = SceneObject::Copy(original);
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    return copy;
}
inline void Destroy(Ref<SceneObject> object) {
    if (object) SceneObject::Destroy(object);
}
inline void Destroy(Ref<SceneObject> object, double secondsLater) {
    if (object) SceneObject::Destroy(object, secondsLater);
}

} // namespace GameFrame::GlobalEngineAPI
