#include "play/makeup/scratch/scratch_mask.h"

namespace Velmira2 {

void ScratchMask::Cover(const Pixels& picture, int pixelsATexel, float cutOff) {
    coarseness = pixelsATexel;
    mask = Pixels(std::max(1, picture.width / coarseness), std::max(1, picture.height / coarseness));
    const auto counts = [&](int x, int y) {
        const int middle = coarseness / 2, atX = x * coarseness + middle, atY = y * coarseness + middle;
        if (atX >= picture.width || atY >= picture.height) return false;
        return float(picture.At(atX, atY).a) > cutOff * 255;
    };
    counted = 0;
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) counted += mask.At(x, y).g = counts(x, y);
    }
    texture = New<Texture>(mask);
    texture->isCoverage = true;
    Fill(false);
}

void ScratchMask::Fill(bool isHidden) {
    for (auto& texel : mask.data) texel.r = isHidden ? 255 : 0;
    sum = isHidden ? counted * 255 : 0;
    MarkAll();
}

void ScratchMask::MarkAll() {
    left = low = 0;
    right = mask.width;
    top = mask.height;
}

void ScratchMask::SetStamp(const Pixels& shape, Vec2 scale) {
    const auto sized = [&](int pixels, float scale) {
        return std::max(1, int(std::lround(float(pixels) * scale / float(coarseness))));
    };
    brush = {sized(shape.width, scale.x), sized(shape.height, scale.y), {}};
    for (int y = 0; y < brush.height; ++y) {
        const int row = (2 * y + 1) * shape.height / (2 * brush.height);
        for (int x = 0; x < brush.width; ++x)
            brush.data.push_back(shape.At((2 * x + 1) * shape.width / (2 * brush.width), row).a);
    }
}

void ScratchMask::Paint(Vec2 from, Vec2 to, bool isHiding) {
    const Vec2 way = to - from;
    const int steps = std::max(1, int(way.Length()) / coarseness);
    for (int i = 0; i < steps; ++i) Stamp(from + way * (float(i) / float(steps)), isHiding);
}

void ScratchMask::Stamp(Vec2 center, bool isHiding) {
    const int x0 = int(std::lround(center.x / float(coarseness) - float(brush.width) / 2)),
              y0 = int(std::lround(center.y / float(coarseness) - float(brush.height) / 2));
    const int x1 = std::max(x0, 0), x2 = std::min(x0 + brush.width, mask.width);
    const int y1 = std::max(y0, 0), y2 = std::min(y0 + brush.height, mask.height);
    if (x1 >= x2 || y1 >= y2) return;
    for (int y = y1; y < y2; ++y) {
        const uint8_t* amount = &brush.data[size_t(y - y0) * brush.width + (x1 - x0)];
        int change = 0;
        for (Pixel *texel = &mask.At(x1, y), *end = texel + (x2 - x1); texel < end; ++texel, ++amount) {
            const int before = texel->r;
            const int now = isHiding ? std::min(255, before + *amount) : std::max(0, before - *amount);
            texel->r = uint8_t(now);
            change += (now - before) * texel->g;
        }
        sum += change;
    }
    left = std::min(left, x1);
    low = std::min(low, y1);
    right = std::max(right, x2);
    top = std::max(top, y2);
}

void ScratchMask::Fade(int amount) {
    sum = 0;
    for (auto& texel : mask.data) {
        texel.r = uint8_t(std::clamp(texel.r + amount, 0, 255));
        sum += texel.r * texel.g;
    }
    MarkAll();
}

float ScratchMask::Coverage() const {
    return counted ? float((sum + counted / 2) / counted) / 255 : 0; // rounded
}

Vec2 ScratchMask::NearestLeft(Vec2 from, bool isHiding) const {
    Vec2 nearest = from;
    float least = std::numeric_limits<float>::infinity();
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) {
            const Pixel& texel = mask.At(x, y);
            if (!texel.g || (texel.r >= 128) == isHiding) continue;
            const Vec2 place = Vec2{float(x) + 0.5f, float(y) + 0.5f} * float(coarseness);
            const float way = (place - from).Length();
            if (way >= least) continue;
            least = way;
            nearest = place;
        }
    }
    return nearest;
}

const Ptr<Texture>& ScratchMask::Picture() {
    if (left < right) texture->Update(mask, left, low, right - left, top - low);
    left = mask.width;
    low = mask.height;
    right = top = 0;
    return texture;
}

} // namespace Velmira2
