#include "play/manicure/manicure_sticker_control.h"

#include "game/play/game_helper.h"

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

void ManicureStickerControl::CheckOutOfStayPanretRect() {
    const Vec3 place = sceneObject->LocalPosition();
    if (!stayParent->GetRect().Contains({place.x, place.y})) Remove();
}

void ManicureStickerControl::Remove() {
    canSelect = false;
    finger.reset();
    ShowOrHideRectBg(false);
    REMOVE_MANICURE_STICKERS.Send(sceneObject->name);
}

void ManicureStickerControl::OnPointerDown(PointerEvent& event) {
    if (finger || !canSelect) return;
    finger = event.finger;
    SelectMe();
}

void ManicureStickerControl::OnDrag(PointerEvent& event) {
    if (finger == event.finger) sceneObject->SetPosition(GameHelper::ScreenPosToWorldPos(event.position));
}

void ManicureStickerControl::OnPointerUp(PointerEvent& event) {
    if (finger == event.finger) OutMe();
}

} // namespace Velmira2
