#include "presentation/widgets/text_gradients.h"

namespace GameFrame {

DEFINE_TYPE(TextVerticalGradientTwoColor)
DEFINE_TYPE(TextVerticalGradientThreeColor)

namespace {

// Applies an operation to each of the four bytes of two colours.
template <class F> uint32_t EachByte(uint32_t a, uint32_t b, F operation) {
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        result |= uint32_t(operation(int(a >> shift & 255), int(b >> shift & 255))) << shift;
    }
    return result;
}

uint32_t Blend(uint32_t from, uint32_t to, float part) {
    part = std::clamp(part, 0.f, 1.f);
    return EachByte(from, to, [&](int a, int b) { return int(float(a) + float(b - a) * part); });
}

} // namespace

// Two colours

uint32_t TextVerticalGradientTwoColor::BlendColor(float height) const {
    const uint32_t top = Pack(topColor), bottom = Pack(bottomColor);
    if (center == 0) return bottom;
    if (center == 1) return top;
    const uint32_t middle = Blend(bottom, top, 0.5f);
    return height < center ? Blend(bottom, middle, height / center)
                           : Blend(middle, top, (height - center) / (1 - center));
}

void TextVerticalGradientTwoColor::Modify(std::vector<Vertex>& quads, Rect area) {
    if (quads.empty()) return;
    const auto [lowest, highest] =
        std::ranges::minmax_element(quads, {}, [](const Vertex& vertex) { return vertex.position.y; });
    const float bottomY = lowest->position.y, height = highest->position.y - bottomY;
    for (auto& vertex : quads) { vertex.color = BlendColor(height > 0 ? (vertex.position.y - bottomY) / height : 1); }
}

// Bands

uint32_t TextVerticalGradientThreeColor::Multiply(uint32_t a, uint32_t b) {
    return EachByte(a, b, [](int x, int y) { return x * y >> 8; });
}

void TextVerticalGradientThreeColor::Modify(std::vector<Vertex>& quads, Rect area) {
    struct Edge {
        float height; // from the letter's bottom
        uint32_t color;
    };
    const Edge edges[] = {{1, Pack(colorTop)},       {0.85f, Pack(colorTop)},      {0.5f, Pack(colorCenterTop)},
                          {0.3f, Pack(colorCenter)}, {0.1f, Pack(colorBottomTop)}, {0, Pack(colorBottom)}};
    auto at = [&](const Vertex& low, const Vertex& high, const Edge& edge) {
        const bool isCorner = edge.height == 0 || edge.height == 1;
        Vertex vertex = edge.height == 1 ? high : low;
        vertex.position.y = Lerp(low.position.y, high.position.y, edge.height);
        vertex.uv = Lerp(low.uv, high.uv, edge.height);
        vertex.color = isCorner && MultiplyTextColor ? Multiply(vertex.color, edge.color) : edge.color;
        return vertex;
    };
    // A letter's corners: lower left, upper left, upper right, lower right. Band by band through the whole text, so
    // that each quad keeps its letter's picture.
    const auto letters = std::exchange(quads, {});
    for (size_t band = 0; band + 1 < std::size(edges); ++band) {
        const Edge &upper = edges[band], &lower = edges[band + 1];
        for (size_t i = 0; i + 4 <= letters.size(); i += 4) {
            const Vertex* corner = &letters[i];
            quads.push_back(at(corner[0], corner[1], lower));
            quads.push_back(at(corner[0], corner[1], upper));
            quads.push_back(at(corner[3], corner[2], upper));
            quads.push_back(at(corner[3], corner[2], lower));
        }
    }
}

} // namespace GameFrame
