#pragma once
// Colour a text from top to bottom.

#include "engine/text/text.h"

namespace GameFrame {

// One gradient over the whole text.
class TextVerticalGradientTwoColor : public MeshEffect {
public:
    SHARED_TYPE(TextVerticalGradientTwoColor, MeshEffect, topColor, bottomColor, center)
    Color topColor, bottomColor{0, 0, 0, 1};
    float center = 0.5f; // the height of the colour between them
    void Modify(std::vector<Vertex>& quads, Rect area) override;

private:
    uint32_t BlendColor(float height) const;
};

// Five bands on each letter.
class TextVerticalGradientThreeColor : public MeshEffect {
public:
    SHARED_TYPE(TextVerticalGradientThreeColor, MeshEffect, colorTop, colorCenterTop, colorCenter, colorBottomTop,
                colorBottom, MultiplyTextColor)
    Color colorTop{1, 0, 0, 1}, colorCenterTop{1, 0, 0, 1}, colorCenter{0, 0, 1, 1}, colorBottomTop{1, 0, 0, 1},
        colorBottom{0, 1, 0, 1};
    bool MultiplyTextColor = false; // at the top and bottom edge the text's own colour counts, too
    void Modify(std::vector<Vertex>& quads, Rect area) override;
    static uint32_t Multiply(uint32_t a, uint32_t b); // 255 x 255 gives 254
};

} // namespace GameFrame
