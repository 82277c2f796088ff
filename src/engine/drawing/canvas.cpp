#include "engine/drawing/canvas.h"

#include "engine/system/application.h"

namespace Engine {

namespace {
auto& Layers() {
    static auto& names = *new std::vector<std::string>{"Default"};
    return names;
}
} // namespace

const std::vector<std::string>& SortingLayers::All() { return Layers(); }

void SortingLayers::Set(std::vector<std::string> names) { Layers() = std::move(names); }

int SortingLayers::IndexOf(std::string_view name) {
    auto& names = Layers();
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? 0 : int(found - names.begin());
}

// One that sorts for itself is meant for another canvas, also while it isn't on one yet.
bool Canvas::IsRoot() const {
    return !overrideSorting && (!sceneObject->Parent() || !sceneObject->Parent()->GetComponentAbove<Canvas>());
}

Ref<Canvas> Canvas::Root() const {
    Ref<Canvas> root;
    for (Ref<SceneObject> object = sceneObject; object; object = object->Parent()) {
        if (auto canvas = object->GetComponent<Canvas>()) root = canvas;
    }
    return root;
}

void Canvas::Fit() {
    if (!IsRoot()) return;
    const auto seenBy = camera ? camera : Camera::Main();
    const Vec2 pixels = seenBy ? seenBy->PixelSize() : Application::ScreenSize();
    const Vec3 center = seenBy ? seenBy->sceneObject->Position() : Vec3();
    const float height = seenBy ? 2 * seenBy->size : 10;
    if (pixels.x <= 0 || pixels.y <= 0) return;

    float unit = 1; // pixels a canvas unit
    const auto scaler = sceneObject->GetComponent<CanvasScaler>();
    if (scaler && scaler->IsEnabled() && scaler->reference.x > 0 && scaler->reference.y > 0) {
        const Vec2 by{std::log2(pixels.x / scaler->reference.x), std::log2(pixels.y / scaler->reference.y)};
        unit = std::exp2(Lerp(by.x, by.y, scaler->match));
    }
    const Vec2 size = pixels / unit;
    const float scale = height / size.y;
    const std::array<float, 8> now{center.x, center.y, size.x, size.y, scale, 1};
    if (now == fitted) return;
    fitted = now;
    sceneObject->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    sceneObject->SetPivot({0.5f, 0.5f});
    sceneObject->SetSizeDelta(size);
    sceneObject->SetLocalScale({scale, scale, scale});
    sceneObject->SetPosition({center.x, center.y, sceneObject->Position().z});
}

void Canvas::OnCreate() { Fit(); }
void Canvas::OnLateUpdate() { Fit(); }

} // namespace Engine
