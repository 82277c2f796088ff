#pragma once
// An orthographic camera. World to screen and back; screen pixels have their origin at the lower left.

#include "engine/drawing/texture.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Engine {

class Camera : public Component {
public:
    SHARED_TYPE(Camera, Component, size, target, background, seesCanvas, layers)
    float size = 5;           // half the height that it sees, in world units
    Ptr<RenderTarget> target; // nothing: the window. One with a target is drawn when its texture is shown or read
    Color background{0, 0, 0, 1};
    bool seesCanvas = true; // false: sprites, particles and models only, no widgets
    int layers = -1;        // a bit for each layer

    static Ref<Camera> Main(); // the first that draws to the window
    Vec2 PixelSize() const;    // of the target or the window
    float Aspect() const;
    Vec2 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec2 screen, float z = 0) const;
    // The point of the rectangle's plane under the screen point, in its local space.
    Vec2 ScreenToLocal(const SceneObject& rect, Vec2 screen) const;
    void Render(bool isWhole = true); // now, into the target
    // Renders the camera that draws into it, if there is one. Whole: it waits for pictures that are on their way.
    static void RenderInto(const RenderTarget& target, bool isWhole);
    void OnCreate() override;
};

} // namespace Engine
