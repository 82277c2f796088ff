#include "play/makeup/component_touch.h"

#include "game/play/game_helper.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(ComponentTouch)

void ComponentTouch::SetTouchParams(Action touched, Rect rect, Vec3 scale, Ref<SceneObject> watched) {
    onTouch = std::move(touched);
    target = watched;
    const Vec2 size{rect.width * scale.x, rect.height * scale.y};
    const Vec2 corner = Vec2(sceneObject->LocalPosition()) - size / 2;
    touchRect = {corner.x, corner.y, size.x, size.y};
}

void ComponentTouch::OnUpdate() {
    if (!canTouch || !target) return;
    if (!touchRect.Contains(GameHelper::WorldPosToLocalPos(sceneObject->Parent(), target->Position()))) return;
    canTouch = false;
    if (const auto touched = onTouch) touched(); // a copy: the call may arm it anew
}

} // namespace Velmira2::UI::MainMenu
