#pragma once
// Services that live as a component on a scene object of their own name and outlive scene loads.

#include "engine/scene/scene_object.h"

namespace GameFrame {

// The one component of that class: on the object named like it, which is found or made.
template <class T>
Ref<T> PersistentInstance(Ref<T>& cached, const std::string& name = std::string(T::TypeInfo().Name())) {
    if (cached) return cached;
    auto object = SceneObject::Find(name);
    if (!object) object = SceneObject::Create(name);
    object->SurviveSceneLoads();
    cached = object->template GetOrAddComponent<T>();
    return cached;
}

} // namespace GameFrame
