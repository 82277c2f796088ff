#pragma once
// A sticker on the customer's face. The selected one wears its frame, "BtnBg", follows the finger, and stays on the
// face; the cross in its frame, "BtnRemove", takes it off.

#include "engine/widgets/pointer.h"
#include "play/makeup/touch/dragged_part.h"

namespace Velmira2 {

class StickerControl : public DraggedPart, public PointerDownHandler, public PointerClickHandler {
public:
    SHARED_TYPE(StickerControl, DraggedPart)
    void SetRectParams(Rect rect, Vec3 scale, Ref<SceneObject> area, int index);
    void SelectMe(); // and none of the others
    void SelectOther();
    void ShowOrHideRectBg(bool isShown);
    void HideMe();
    void OutMe() override;

    void OnUpdate() override { KeepInArea(); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void KeepInArea();
    int stickerIndex = 0;
};

} // namespace Velmira2
