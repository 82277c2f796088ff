#include "play/makeup/touch/dragged_part.h"

#include "game/play/game_helper.h"
#include "play/common/leading_finger.h"

namespace Velmira2 {

DEFINE_TYPE(DraggedPart)

void DraggedPart::OnEnable() {
    LeadingFinger::onBegin.Add(On<&DraggedPart::OnFingerBegin>(this));
    LeadingFinger::onStay.Add(On<&DraggedPart::OnFingerStay>(this));
    LeadingFinger::onEnd.Add(On<&DraggedPart::OnFingerEnd>(this));
}

void DraggedPart::OnDisable() {
    LeadingFinger::onBegin.Remove(On<&DraggedPart::OnFingerBegin>(this));
    LeadingFinger::onStay.Remove(On<&DraggedPart::OnFingerStay>(this));
    LeadingFinger::onEnd.Remove(On<&DraggedPart::OnFingerEnd>(this));
}

void DraggedPart::OnFingerBegin(float x, float y) {
    pressedAt = Vec2{x, y};
    isDragged = false;
}

void DraggedPart::OnFingerStay(float x, float y) {
    constexpr float Slip = 10; // pixels, as for a scroll view
    if (!pressedAt) return;
    isDragged = isDragged || (Vec2{x, y} - *pressedAt).Length() > Slip;
    if (isDragged && CanMove()) sceneObject->SetPosition(GameHelper::ScreenPosToWorldPos({x, y}));
}

void DraggedPart::OnFingerEnd(float, float) {
    if (selected) OutMe();
}

void DraggedPart::SetArea(Rect rect, Vec3 scale, Ref<SceneObject> area) {
    areaTransform = area;
    pressedAt.reset();
    const Vec3 middle = area->LocalPosition();
    const float width = scale.x * rect.width, height = scale.y * rect.height;
    areaRect = {middle.x - width / 2, middle.y - height / 2, width, height};
}

bool DraggedPart::IsInArea() const {
    return areaTransform &&
           areaRect.Contains(GameHelper::WorldPosToLocalPos(areaTransform->Parent(), sceneObject->Position()));
}

} // namespace Velmira2
