#include "play/common/photo_backdrop.h"

#include "engine/drawing/canvas.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(PhotoBackdrop)

namespace {
constexpr float Margin = 20;
constexpr float Soles = -23.4f; // of a character, from the middle of the face
constexpr float Floor = 0.63f;  // of the pictures, below their middle: a part of their width

float Between(float low, float value, float high) { return std::min(std::max(low, value), high); }
} // namespace

void PhotoBackdrop::Fit() {
    const auto picture = sceneObject->GetComponent<SpriteRenderer>();
    const auto canvas = sceneObject->GetComponentAbove<Canvas>();
    if (!picture || !picture->sprite || !canvas) return;
    const Rect screen = canvas->Root()->sceneObject->GetRect(), photo = PhotoArea();
    const Vec2 low{std::min(screen.x, photo.x) - Margin, std::min(screen.y, photo.y) - Margin};
    const Vec2 high{std::max(screen.Max().x, photo.Max().x) + Margin, std::max(screen.Max().y, photo.Max().y) + Margin};

    const Vec2 own = picture->sprite->rect.Size();
    const float scale = std::max(2 * std::max(-low.x, high.x) / own.x, (high.y - low.y) / own.y);
    picture->size = own * scale;

    Vec2 place;
    if (person) {
        const Vec3 feet = sceneObject->Parent()->PointToLocal(person->PointToWorld({0, Soles, 0}));
        place = {feet.x, feet.y + Floor * picture->size.x};
    }
    const Vec2 half = picture->size * 0.5f;
    // Beside the middle she stands only while she is dressed: then the canvas is all that is seen.
    const float aside = half.x - Margin - screen.Max().x;
    sceneObject->SetLocalPosition(
        {Between(-aside, place.x, aside), Between(high.y - half.y, place.y, low.y + half.y), 0});
}

Rect PhotoBackdrop::PhotoArea() {
    if (!photoCamera) {
        const auto object = SceneObject::Find("MakeupScreenshot");
        if (object) photoCamera = object->GetComponent<Camera>();
    }
    if (!photoCamera) return {};
    const Vec3 middle = photoCamera->sceneObject->Position(),
               reach{photoCamera->size * photoCamera->Aspect(), photoCamera->size, 0};
    const auto parent = sceneObject->Parent();
    const Vec2 low = parent->PointToLocal(middle - reach), high = parent->PointToLocal(middle + reach);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace Velmira2::UI::MainMenu
