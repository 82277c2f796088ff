#include "play/makeup/cells/cloth_control.h"

namespace Velmira2 {

DEFINE_TYPE(ClothControl)

void ClothControl::SetAreaPos(Rect rect, Vec3 scale, Ref<SceneObject> area, bool isLocked, int) {
    selected = false;
    locked = isLocked;
    if (locked) GoHome();
    if (!HasArea()) SetArea(rect, scale, area);
}

void ClothControl::SnapIfInArea() {
    if (!CanMove() || !IsInArea()) return;
    movable = false;
    GoHome();
}

void ClothControl::OutMe() {
    selected = false;
    GoHome();
}

} // namespace Velmira2
