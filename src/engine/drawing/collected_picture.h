#pragma once
// All that one picture draws, as plain data: so it can be compared with the one before it.

#include "engine/base/math.h"

#include <span>
#include <vector>

namespace Engine {

struct CollectedPicture {
    struct Box {
        Vec2 min, max;

        bool Overlaps(const Box& o) const {
            return o.min.x < max.x && o.max.x > min.x && o.min.y < max.y && o.max.y > min.y;
        }
        Box With(const Box& o) const {
            return {{std::min(min.x, o.min.x), std::min(min.y, o.min.y)},
                    {std::max(max.x, o.max.x), std::max(max.y, o.max.y)}};
        }
        Box Within(const Box& o) const {
            return {{std::max(min.x, o.min.x), std::max(min.y, o.min.y)},
                    {std::min(max.x, o.max.x), std::min(max.y, o.max.y)}};
        }
        bool operator==(const Box&) const = default;
        float Area() const { return (max.x - min.x) * (max.y - min.y); }
    };
    struct View {
        Vec2 center;
        Vec2 half; // size
        Vec2 pixels;
        bool operator==(const View&) const = default;
        float PixelsPerUnit() const { return half.y > 0 ? pixels.y / (2 * half.y) : 1; }
    };
    struct Point {
        Vec2 position, uv;
        uint32_t color;
        Vec2 place; // on the surface, or on the picture that it stays inside
        bool operator==(const Point&) const = default;
    };
    struct Shape {
        uint32_t first; // point
        uint64_t look;  // the same for what has the same texture, effect and masks
        bool isFree;    // of masks
        Box seen;       // all that shows of it lies here
        bool operator==(const Shape&) const = default;
    };
    View view;
    std::vector<Point> points;
    std::vector<Shape> shapes;

    uint32_t EndOf(size_t shape) const; // its points lie before that
    std::span<const Point> PointsOf(size_t shape) const;
};

// So many of the first points show the same in both. No mask is open behind them.
uint32_t StillPoints(const CollectedPicture& now, const CollectedPicture& before);
// All that may look different between two pictures of one view lies in these few places.
std::vector<CollectedPicture::Box> Difference(const CollectedPicture& now, const CollectedPicture& before);

} // namespace Engine
