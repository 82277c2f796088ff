#pragma once
// Turns its object about the upright axis.

#include "engine/scene/scene_object.h"

namespace Velmira2 {

class Rotate : public Component {
public:
    SHARED_TYPE(Rotate, Component)
    void OnStart() override;
    void OnUpdate() override;

private:
    Vec3 euler; // of the world, also beyond 360 degrees
};

} // namespace Velmira2
