#pragma once
// An image in which the masks above it cut a hole: it shows only where they leave nothing.

#include "engine/drawing/graphic.h"

namespace GameFrame {

class ReverseMark : public Image {
public:
    SHARED_TYPE(ReverseMark, Image)
    void Draw(Painter& painter) override;

private:
    Ptr<Material> outside, outsideOf; // a copy of the image's material, and which one that was
};

} // namespace GameFrame
