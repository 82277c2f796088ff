#include "play/common/photo_backdrop.h"

#include "engine/drawing/canvas.h"
#include "game/play/game_helper.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(PhotoBackdrop)

namespace {
constexpr float Margin = 20;
constexpr float Soles = -23.4f;       // of a character, from the middle of the face
constexpr float Floor = 0.63f;        // of the pictures, below their middle: a part of their width
constexpr float MostEnlarged = 1.25f; // more than a photo needs, to fill a window
constexpr float Overlap = 4;          // of what goes on beside it: soft edges that only meet show as a line

float Between(float low, float value, float high) { return std::min(std::max(low, value), high); }
} // namespace

void PhotoBackdrop::Fit() {
    const auto picture = sceneObject->GetComponent<SpriteRenderer>();
    const auto canvas = sceneObject->GetComponentAbove<Canvas>();
    if (!picture || !picture->sprite || !canvas) return;
    const Rect screen = canvas->Root()->sceneObject->GetRect(), photo = PhotoArea();
    const float low = std::min(screen.y, photo.y) - Margin, high = std::max(screen.Max().y, photo.Max().y) + Margin;

    const Vec2 own = picture->sprite->rect.Size();
    const auto toReach = [&](const Rect& area) { return 2 * (std::max(-area.x, area.Max().x) + Margin) / own.x; };
    // Enlarged much more, to fill a wide window by itself, it would leave nothing of itself in the photo.
    const float needed = std::max(toReach(photo), (high - low) / own.y), toFill = toReach(screen);
    const bool isAlone = toFill < MostEnlarged * needed;
    picture->size = own * std::max(needed, isAlone ? toFill : toFill / 3);
    GoOnBeside(*picture, !isAlone);

    Vec2 place;
    if (person) {
        const Vec3 feet = sceneObject->Parent()->PointToLocal(person->PointToWorld({0, Soles, 0}));
        place = {feet.x, feet.y + Floor * picture->size.x};
    }
    const Vec2 half = picture->size * 0.5f;
    // Beside the middle she stands only while she is dressed: then the canvas is all that is seen.
    const float aside = half.x * (isAlone ? 1 : 3) - Margin - screen.Max().x;
    sceneObject->SetLocalPosition({Between(-aside, place.x, aside), Between(high - half.y, place.y, low + half.y), 0});
}

void PhotoBackdrop::GoOnBeside(const SpriteRenderer& picture, bool isShown) {
    for (const int side : {0, 1}) {
        auto& mirrored = beside[side];
        if (!mirrored) {
            if (!isShown) continue;
            mirrored = SceneObject::Create("Beside", sceneObject)->AddComponent<SpriteRenderer>();
            mirrored->sceneObject->SetLocalScale({-1, 1, 1});
        }
        mirrored->sceneObject->SetActive(isShown);
        const float away = picture.size.x - Overlap;
        mirrored->sceneObject->SetLocalPosition({side ? away : -away, 0, 0});
        mirrored->sprite = picture.sprite;
        mirrored->size = picture.size;
        mirrored->color = picture.color;
    }
}

Rect PhotoBackdrop::PhotoArea() {
    if (!photoCamera) photoCamera = GameHelper::PhotoCamera();
    if (!photoCamera) return {};
    const Vec3 middle = photoCamera->sceneObject->Position(),
               reach{photoCamera->size * photoCamera->Aspect(), photoCamera->size, 0};
    const auto parent = sceneObject->Parent();
    const Vec2 low = parent->PointToLocal(middle - reach), high = parent->PointToLocal(middle + reach);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace Velmira2::UI::MainMenu
