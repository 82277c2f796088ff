#pragma once
// A touch area that watches one object, the tip of the tool, and tells once when it has come inside.

#include "engine/base/value.h"
#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class ComponentTouch : public Component {
public:
    SHARED_TYPE(ComponentTouch, Component)
    // As large as the rectangle at that scale, around the component's own place.
    void SetTouchParams(Action touched, Rect rect, Vec3 scale, Ref<SceneObject> target);
    bool CanTouch() const { return canTouch; }
    void SetComponentCanTouch(bool can) { canTouch = can; }
    void StayOn(Ref<SceneObject> place); // also when that moves; none: it stays where it is
    Vec3 Nearest(Vec3 world) const;      // inside it; a place that lies there is told as it is
    void Touch();                        // as if it had come inside
    void OnUpdate() override;

private:
    Action onTouch;
    Vec2 size;
    Ref<SceneObject> target, place;
    bool canTouch = false;
};

} // namespace Velmira2::UI::MainMenu
