#pragma once
// Gives an image the outline of the nail's present form, which cuts what lies on the nail.

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"

namespace Velmira2 {

class ManicureStickerMaskLoader : public Component {
public:
    SHARED_TYPE(ManicureStickerMaskLoader, Component, image)
    Ref<Image> image;
    void OnCreate() override;
    void OnDestroy() override;

private:
    void LoadStickerMask(const Args&);
};

} // namespace Velmira2
