#pragma once
// A finger of the hand: a tap opens it for painting; held, its finished nail is lifted off and may be dropped on
// another.

#include "engine/widgets/pointer.h"
#include "play/manicure/manicure_game_event.h"

namespace Velmira2 {

class ManicureFingerCloneControl : public Component,
                                   public PointerDownHandler,
                                   public PointerUpHandler,
                                   public PointerExitHandler,
                                   public DragHandler {
public:
    SHARED_TYPE(ManicureFingerCloneControl, Component, fingerIndex, cloneParentNode)
    int fingerIndex = 0;
    Ref<SceneObject> cloneParentNode; // carries the copy under the finger

    void SetCanTouch(bool can); // switching it off ends a press or a drag under way
    Ref<SceneObject> MoveFingerRectRoot() const { return moveFingerRectRoot; } // over which it was dropped

    void OnUpdate() override;
    void OnDisable() override { Forget(); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override;

private:
    Ref<SceneObject> FingerAt(Vec2 screen) const; // its rectangle
    void CreateDragClone();
    void Forget();

    std::optional<int> finger; // that presses or drags
    Ref<SceneObject> moveFingerRectRoot, cloneTransform;
    float holdTime = 0, sinceReleaseTime = 1;
    bool isDragging = false, isCarriedAway = false, canTouch = true;
};

} // namespace Velmira2
