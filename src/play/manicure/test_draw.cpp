#include "play/manicure/test_draw.h"

#include "engine/widgets/collider.h"
#include "engine/widgets/input.h"

namespace Velmira2 {

DEFINE_TYPE(TestDraw)

void TestDraw::OnStart() {
    ClearMat();
    paintTexture->SetBrush(texture2D->GetPixels());
    rawImage->texture = paintTexture;
}

void TestDraw::ClearMat() { paintTexture->Begin(defalutTex->GetPixels()); }

void TestDraw::OnUpdate() {
    constexpr int Layer = 8;
    constexpr float Radius = 0.08f;
    if (!Input::IsPointerDown()) return;
    const Vec2 finger = Input::PointerPosition();
    const auto hit = Pick(*uiCamera, finger, Layer);
    if (!hit || hit->sceneObject != sceneObject) return;
    const Rect rect = rectTransform->GetRect();
    const Vec2 from = uiCamera->ScreenToLocal(*rectTransform, finger) - rect.Min();
    const Vec2 at{from.x / rect.width, from.y / rect.height};
    if (at != std::exchange(lastPos, at)) paintTexture->Stroke(at, at, Radius);
}

} // namespace Velmira2
