#include "play/makeup/touch/component_touch.h"

#include "game/play/game_helper.h"
#include "play/common/leading_finger.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(ComponentTouch)

void ComponentTouch::SetTouchParams(Action touched, Rect rect, Vec3 scale, Ref<SceneObject> watched) {
    onTouch = std::move(touched);
    target = watched;
    size = {rect.width * scale.x, rect.height * scale.y};
}

void ComponentTouch::StayOn(Ref<SceneObject> where) {
    place = where;
    if (place) sceneObject->SetPosition(place->Position());
}

Vec3 ComponentTouch::Nearest(Vec3 world) const {
    constexpr float Inside = 0.9f; // not on its very edge
    const auto around = sceneObject->Parent();
    const Vec2 middle = sceneObject->LocalPosition(), room = size * (Inside / 2), at = around->PointToLocal(world);
    const Vec2 nearest{std::clamp(at.x, middle.x - room.x, middle.x + room.x),
                       std::clamp(at.y, middle.y - room.y, middle.y + room.y)};
    return nearest == at ? world : around->PointToWorld(nearest);
}

void ComponentTouch::OnUpdate() {
    StayOn(place);
    if (!canTouch || !target || !LeadingFinger::Position()) return; // a tool that waits touches nothing
    const Vec2 tip = GameHelper::WorldPosToLocalPos(sceneObject->Parent(), target->Position());
    const Vec2 way = tip - Vec2(sceneObject->LocalPosition());
    if (std::abs(way.x) <= size.x / 2 && std::abs(way.y) <= size.y / 2) Touch();
}

void ComponentTouch::Touch() {
    canTouch = false;
    if (const auto touched = onTouch) touched(); // a copy: the call may arm it anew
}

} // namespace Velmira2::UI::MainMenu
