#pragma once
// Flat areas that take pointer events and picks. There is no physics.

#include "engine/drawing/camera.h"

namespace Engine {

class Collider : public Component {
public:
    SHARED_TYPE(Collider, Component)
    Collider() = default;
    virtual bool Contains(Vec2 local) const { return false; }
    bool ContainsWorld(Vec3 world) const; // never when a scale of 0 hides it
    void OnEnable() override;
    void OnDisable() override;

    // The enabled ones under the point, topmost first. A collider lies as high as the topmost picture at or below it,
    // or, without one, as those around it.
    struct Hit {
        Ref<Collider> collider;
        int depth = 0; // index in the drawing order; -1: behind everything
    };
    static std::vector<Hit> At(Vec3 world);
};

class BoxCollider : public Collider {
public:
    SHARED_TYPE(BoxCollider, Collider, center, size)
    Vec2 center, size{1, 1};
    bool Contains(Vec2 local) const override;
};

class PolygonCollider : public Collider {
public:
    SHARED_TYPE(PolygonCollider, Collider, points)
    std::vector<Vec2> points;
    bool Contains(Vec2 local) const override;
};

// The first collider of that layer under the screen point, topmost first; -1: any layer.
Ref<Collider> Pick(const Camera& camera, Vec2 screen, int layer = -1);

} // namespace Engine
