#include "screens/common/touch_areas.h"

#include "engine/widgets/input.h"
#include "kernel/tools/utils.h"

namespace Velmira2::UI {

DEFINE_TYPE(UIPolygonImage)
DEFINE_TYPE(ModelClick)

bool UIPolygonImage::IsRaycastLocationValid(Vec2 local) const {
    if (!polygon) polygon = sceneObject->GetComponent<PolygonCollider>();
    return polygon->Contains(local);
}

void ModelClick::OnUpdate() {
    const auto camera = Camera::Main();
    if (!camera || !Input::WentPointerDown()) return;
    const auto pressed = Pick(*camera, Input::PointerPosition());
    if (pressed && pressed->sceneObject == sceneObject) HandleClick();
}

void ModelClick::HandleClick() {
    if (!IsNeedCheck() || !GameFrame::Utils::IsClickOnUI()) clickCallbacks();
}

} // namespace Velmira2::UI
