#pragma once
// A garment that the finger carries to the customer: moved into its area it goes to its place and stays there, let go
// outside it goes there, too, but can be taken again.

#include "play/makeup/touch/dragged_part.h"

namespace Velmira2 {

class ClothControl : public DraggedPart {
public:
    SHARED_TYPE(ClothControl, DraggedPart)
    // The first call says where the area is; later ones lock or unlock the garment.
    void SetAreaPos(Rect rect, Vec3 scale, Ref<SceneObject> area, bool isLocked, int index);
    void SelectMe() { selected = true; }
    void OutMe() override;
    void OnUpdate() override { SnapIfInArea(); }

protected:
    bool CanMove() const override { return selected && movable && !locked; }

private:
    void SnapIfInArea();
    void GoHome() { sceneObject->SetLocalPosition(homePosition); }

    Vec2 homePosition{5, -6};
    bool movable = true, locked = true;
};

} // namespace Velmira2
