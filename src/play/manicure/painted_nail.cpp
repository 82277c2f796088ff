#include "play/manicure/painted_nail.h"

#include <algorithm>
#include <cmath>

namespace Velmira2 {

DEFINE_TYPE(PaintedNail)

void PaintedNail::Begin(const Pixels& base) {
    picture = base;
    SetPixels(picture);
}

void PaintedNail::Blend(int x, int y, const Pixels& from, float share) {
    Pixel& pixel = picture.At(x, y);
    if (!pixel.a || !from.width) return;
    const Pixel color = from.At(x * from.width / picture.width, y * from.height / picture.height);
    share *= float(color.a) / 255;
    for (auto channel : {&Pixel::r, &Pixel::g, &Pixel::b})
        pixel.*channel = uint8_t(std::lround(pixel.*channel + (color.*channel - pixel.*channel) * share));
}

void PaintedNail::Stroke(Vec2 from, Vec2 to, float radius) {
    const Vec2 size(float(picture.width), float(picture.height));
    const Vec2 a = from * size, way = to * size - a;
    const float r = radius * size.y, length = std::max(way.x * way.x + way.y * way.y, 1e-6f);
    const auto edge = [](float value, int limit) { return std::clamp(int(value), 0, limit); };
    const int left = edge(a.x + std::min(way.x, 0.f) - r, picture.width),
              right = edge(a.x + std::max(way.x, 0.f) + r + 1, picture.width),
              low = edge(a.y + std::min(way.y, 0.f) - r, picture.height),
              top = edge(a.y + std::max(way.y, 0.f) + r + 1, picture.height);
    if (left >= right || low >= top) return;
    for (int y = low; y < top; ++y) {
        for (int x = left; x < right; ++x) {
            const Vec2 at = Vec2(float(x) + 0.5f, float(y) + 0.5f) - a;
            const float along = std::clamp((at.x * way.x + at.y * way.y) / length, 0.f, 1.f);
            const float inside = r + 0.5f - (at - way * along).Length();
            if (inside > 0) Blend(x, y, brush, std::min(inside, 1.f)); // a soft rim of one pixel
        }
    }
    Update(picture, left, low, right - left, top - low);
}

void PaintedNail::Cover(const Pixels& pattern) {
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) Blend(x, y, pattern, 1);
    }
    SetPixels(picture);
}

float PaintedNail::Covered(const Pixels& bare) const {
    if (bare.width != picture.width || bare.height != picture.height) return 1; // painted elsewhere
    constexpr int Step = 6;                                                     // every pixel would tell no more
    int all = 0, painted = 0;
    for (int y = 0; y < picture.height; y += Step) {
        for (int x = 0; x < picture.width; x += Step) {
            if (picture.At(x, y).a < 255) continue;
            ++all;
            painted += picture.At(x, y) != bare.At(x, y);
        }
    }
    return all ? float(painted) / float(all) : 0;
}

} // namespace Velmira2
