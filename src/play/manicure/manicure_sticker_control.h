#pragma once
// A sticker, jewel or shape on the nail: pressed it is chosen and follows the finger; let go beside the nail it falls.

#include "engine/widgets/pointer.h"
#include "play/manicure/manicure_game_event.h"

namespace Velmira2 {

class ManicureStickerControl : public Component,
                               public PointerDownHandler,
                               public PointerUpHandler,
                               public DragHandler {
public:
    SHARED_TYPE(ManicureStickerControl, Component)

    // The layer that it lies in, and the area in which it is moved and may stay.
    void SetRectParams(Ref<SceneObject> layer, Ref<SceneObject> stay, ManicureStickersType type);
    void SetCurManicureStickersType(ManicureStickersType type); // only pieces of that kind can be chosen
    void SelectMe();
    void SelectOther(); // back into its layer, without its frame
    void OutMe();
    void HideMe() { Remove(); }
    void SetLastState();
    void ShowOrHideRectBg(bool isShown);
    void CheckOutOfStayPanretRect();

    void OnCreate() override { rectBg = sceneObject->ChildAt("ImgRect"); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    Ref<ManicureStickerControl> PieceAt(Vec2 screen);
    bool IsOnNail() const;
    void Remove();
    ManicureStickersType type = ManicureStickersType::Stickers;
    Ref<SceneObject> rectBg, layerParent, stayParent;
    std::optional<int> finger; // that moves it
    Vec3 grabbedAt;
    Ref<ManicureStickerControl> held; // by the finger that came down here
    bool canSelect = true;
};

} // namespace Velmira2
