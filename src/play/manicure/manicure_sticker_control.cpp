#include "play/manicure/manicure_sticker_control.h"

#include "game/play/game_helper.h"

#include <algorithm>

namespace Velmira2 {

using namespace ManicureGameEvent;

DEFINE_TYPE(ManicureStickerControl)

void ManicureStickerControl::SetRectParams(Ref<SceneObject> layer, Ref<SceneObject> stay, ManicureStickersType kind) {
    layerParent = layer;
    stayParent = stay;
    type = kind;
}

void ManicureStickerControl::SetCurManicureStickersType(ManicureStickersType kind) {
    canSelect = kind == type;
    if (!canSelect) SelectOther();
}

void ManicureStickerControl::SelectMe() {
    if (!canSelect) return;
    SELECT_MANICURE_STICKERS.Send(sceneObject->name);
    sceneObject->SetParent(stayParent, true);
    ShowOrHideRectBg(true);
}

void ManicureStickerControl::SelectOther() {
    finger.reset();
    ShowOrHideRectBg(false);
    sceneObject->SetParent(layerParent, true);
}

void ManicureStickerControl::ShowOrHideRectBg(bool isShown) {
    if (rectBg) rectBg->SetActive(isShown);
    if (type == ManicureStickersType::Diy) SHOW_MANICUREDRAWUI_PNLCOLORSCROLL.Send(isShown);
}

void ManicureStickerControl::SetLastState() {
    canSelect = false;
    finger.reset();
    if (rectBg) rectBg->SetActive(false);
}

void ManicureStickerControl::OutMe() {
    finger.reset();
    CheckOutOfStayPanretRect();
}

// The form counts, not its rectangle. A piece may hang over the rim as long as a good part of it lies on the nail, and
// one that is made smaller there stays.
bool ManicureStickerControl::IsOnNail() const {
    const Vec2 place = sceneObject->LocalPosition();
    const auto picture = sceneObject->ChildAt("ImgIcon");
    const float firstScale = type == ManicureStickersType::Diy ? 1 : 0.5f;
    const float reach = picture->GetRect().width * std::max(picture->LocalScale().x, firstScale) / 4;
    const auto isHit = [&](Vec2 side) { return stayParent->GetComponent<Image>()->IsHit(place + side * reach); };
    constexpr Vec2 around[] = {{0, 0}, {-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    return stayParent->GetRect().Contains(place) && std::ranges::any_of(around, isHit);
}

void ManicureStickerControl::CheckOutOfStayPanretRect() {
    if (!IsOnNail()) Remove();
}

void ManicureStickerControl::Remove() {
    canSelect = false;
    finger.reset();
    ShowOrHideRectBg(false);
    REMOVE_MANICURE_STICKERS.Send(sceneObject->name);
}

// The frame is there to be grabbed, too, but a piece that lies in it comes first.
Ref<ManicureStickerControl> ManicureStickerControl::PieceAt(Vec2 screen) {
    for (auto& [object, isGraphic] : EventSystem::Current()->HitAll(screen)) {
        const auto piece = object->Parent() ? object->Parent()->GetComponent<ManicureStickerControl>() : nullptr;
        if (piece && object != piece->rectBg) return piece;
    }
    return this;
}

void ManicureStickerControl::OnPointerDown(PointerEvent& event) {
    held = PieceAt(event.position);
    if (held->finger || !held->canSelect) return;
    held->finger = event.finger;
    held->SelectMe();
    held->grabbedAt = held->sceneObject->LocalPosition();
}

void ManicureStickerControl::OnDrag(PointerEvent& event) {
    if (held && held->finger == event.finger)
        held->sceneObject->SetPosition(GameHelper::ScreenPosToWorldPos(event.position));
}

void ManicureStickerControl::OnPointerUp(PointerEvent& event) {
    if (!held || held->finger != event.finger) return;
    const bool wasPaused = !event.mayClick; // nobody let go
    if (wasPaused && !held->IsOnNail()) held->sceneObject->SetLocalPosition(held->grabbedAt);
    held->OutMe();
}

} // namespace Velmira2
