#pragma once
// A part of the customer that follows the finger while it is selected, and that has an area where it belongs.

#include "engine/scene/scene_object.h"

#include <optional>

namespace Velmira2 {

class DraggedPart : public Component {
public:
    SHARED_TYPE(DraggedPart, Component)
    void OnEnable() override;
    void OnDisable() override;

protected:
    // As large as the rectangle at that scale, around the area's own place.
    void SetArea(Rect rect, Vec3 scale, Ref<SceneObject> area);
    bool IsInArea() const;
    bool HasArea() const { return bool(areaTransform); }

    virtual bool CanMove() const { return selected; }
    virtual void OutMe() = 0; // the finger has let go of it
    bool selected = false;

private:
    void OnFingerBegin(float x, float y);
    void OnFingerStay(float x, float y);
    void OnFingerEnd(float x, float y);

    std::optional<Vec2> pressedAt; // a tap isn't a drag; nothing: the finger was down before the part came
    bool isDragged = false;
    Rect areaRect; // in the space of the area's parent
    Ref<SceneObject> areaTransform;
};

} // namespace Velmira2
