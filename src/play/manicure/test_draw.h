#pragma once
// A bench for the brush: a layout gives it a picture and a polish, and the finger stamps one onto the other. The game
// has no such layout.

#include "engine/drawing/graphic.h"
#include "play/manicure/painted_nail.h"

namespace Velmira2 {

class TestDraw : public Component {
public:
    SHARED_TYPE(TestDraw, Component, rectTransform, rawImage, texture2D, defalutTex, uiCamera)
    Ref<SceneObject> rectTransform; // stands around its middle, with a collider of layer 8
    Ref<RawImage> rawImage;
    Ptr<Texture> texture2D;  // the polish
    Ptr<Texture> defalutTex; // the clear picture
    Ref<Camera> uiCamera;

    void OnStart() override;
    void OnUpdate() override;
    void ClearMat(); // begins anew

private:
    Ptr<PaintedNail> paintTexture = New<PaintedNail>();
    Vec2 lastPos;
};

} // namespace Velmira2
