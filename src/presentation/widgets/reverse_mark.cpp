#include "presentation/widgets/reverse_mark.h"

namespace GameFrame {

DEFINE_TYPE(ReverseMark)

void ReverseMark::Draw(Painter& painter) {
    const auto mask = sceneObject->GetComponent<Mask>();
    if (mask && mask->IsActiveAndEnabled()) return Image::Draw(painter);
    if (!outside || outsideOf != material) {
        outside = New<Material>();
        if (material) {
            outside->effect = material->effect;
            outside->numbers = material->numbers;
            outside->textures = material->textures;
        }
        outside->SetFloat("_OutsideMask", 1);
        outsideOf = material;
    }
    const auto own = std::exchange(material, outside);
    Image::Draw(painter);
    material = own;
}

} // namespace GameFrame
