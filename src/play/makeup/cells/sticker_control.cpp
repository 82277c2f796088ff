#include "play/makeup/cells/sticker_control.h"

#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/leading_finger.h"

namespace Velmira2 {

using GameFrame::MsgDispatcher;

DEFINE_TYPE(StickerControl)

namespace {
bool IsOnCross(const PointerEvent& event) { return event.entered && event.entered->name == "BtnRemove"; }
} // namespace

void StickerControl::SetRectParams(Rect rect, Vec3 scale, Ref<SceneObject> area, int index) {
    SetArea(rect, scale, area);
    stickerIndex = index;
}

void StickerControl::SelectMe() {
    const auto stickers = sceneObject->Parent();
    for (int i = 0; i < stickers->ChildCount(); ++i) {
        const auto sticker = stickers->Child(i);
        if (const auto control = sticker ? sticker->GetComponent<StickerControl>() : nullptr) control->SelectOther();
    }
    selected = true;
    ShowOrHideRectBg(true);
    MsgDispatcher::SendMessage(GameEvent::Select_Sticker, {stickerIndex});
}

void StickerControl::SelectOther() {
    selected = false;
    ShowOrHideRectBg(false);
}

void StickerControl::ShowOrHideRectBg(bool isShown) {
    if (const auto frame = sceneObject->ChildAt("BtnBg")) frame->SetActive(isShown);
}

void StickerControl::HideMe() {
    sceneObject->SetActive(false);
    sceneObject->SetLocalPosition({});
    MsgDispatcher::SendMessage(GameEvent::Remove_Sticker, {stickerIndex});
}

void StickerControl::OutMe() {
    KeepInArea();
    selected = false;
    const Vec3 place = sceneObject->LocalPosition();
    GameControl::I()->look.UpdateSelectStickersPosition(place.x, place.y);
}

// One that was dragged off the face comes back to its middle.
void StickerControl::KeepInArea() {
    if (selected && HasArea() && !IsInArea()) sceneObject->SetPosition({});
}

// Under the finger

void StickerControl::OnPointerDown(PointerEvent& event) {
    const auto leading = LeadingFinger::Position();
    if (leading && *leading != event.position) { // a palm, while another finger drags
        event.mayClick = false;
        return;
    }
    if (IsOnCross(event))
        selected = false; // it holds still for the click
    else
        SelectMe();
}

void StickerControl::OnPointerClick(PointerEvent& event) {
    if (IsOnCross(event)) HideMe();
}

} // namespace Velmira2
