#include "engine/drawing/camera.h"

#include "engine/drawing/renderer.h"
#include "engine/system/application.h"

namespace Engine {

namespace {
// In the order of their creation
auto& All() {
    static auto& cameras = *new std::vector<Ref<Camera>>;
    std::erase_if(cameras, [](auto& camera) { return !camera; });
    return cameras;
}
} // namespace

void Camera::OnCreate() { All().push_back(this); }

Ref<Camera> Camera::Main() {
    for (auto& camera : All()) {
        if (camera->IsActiveAndEnabled() && !camera->target) return camera;
    }
    return nullptr;
}

Vec2 Camera::PixelSize() const {
    return target ? Vec2{float(target->Width()), float(target->Height())} : Application::ScreenSize();
}

float Camera::Aspect() const {
    const Vec2 pixels = PixelSize();
    return pixels.y > 0 ? pixels.x / pixels.y : 1;
}

Vec2 Camera::WorldToScreen(Vec3 world) const {
    const Vec2 pixels = PixelSize(), off = Vec2(world) - Vec2(sceneObject->Position());
    return pixels * 0.5f + off * (pixels.y / (2 * size));
}

Vec3 Camera::ScreenToWorld(Vec2 screen, float z) const {
    const Vec2 pixels = PixelSize();
    const Vec2 at = Vec2(sceneObject->Position()) + (screen - pixels * 0.5f) * (2 * size / pixels.y);
    return {at.x, at.y, z};
}

Vec2 Camera::ScreenToLocal(const SceneObject& rect, Vec2 screen) const {
    // The plane may be turned away from the screen: what counts is how its x and y are seen.
    const auto& m = rect.ToWorld().m;
    const float area = m[0] * m[5] - m[1] * m[4];
    const Vec3 world = ScreenToWorld(screen, m[11]);
    if (area == 0) return rect.PointToLocal(world);
    const Vec2 off{world.x - m[3], world.y - m[7]};
    return {(m[5] * off.x - m[1] * off.y) / area, (m[0] * off.y - m[4] * off.x) / area};
}

void Camera::Render(bool isWhole) {
    if (target) DrawScene(this, target->Framebuffer(), PixelSize(), isWhole);
}

void Camera::RenderInto(const RenderTarget& target, bool isWhole) {
    for (auto& camera : std::vector(All())) {
        if (camera && camera->target.Get() == &target && camera->IsActiveAndEnabled()) return camera->Render(isWhole);
    }
}

} // namespace Engine
