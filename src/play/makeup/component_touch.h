#pragma once
// A touch area that watches one object, the tip of the tool, and tells once when it has come inside.

#include "engine/base/value.h"
#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class ComponentTouch : public Component {
public:
    SHARED_TYPE(ComponentTouch, Component)
    // Centred on the component's own place, in its parent's space, as large as the rectangle at that scale.
    void SetTouchParams(Action touched, Rect rect, Vec3 scale, Ref<SceneObject> target);
    bool CanTouch() const { return canTouch; }
    void SetComponentCanTouch(bool can) { canTouch = can; }
    void OnUpdate() override;

private:
    Action onTouch;
    Rect touchRect;
    Ref<SceneObject> target;
    bool canTouch = false;
};

} // namespace Velmira2::UI::MainMenu
