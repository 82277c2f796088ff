#include "engine/drawing/collected_picture.h"

#include <algorithm>

namespace Engine {

uint32_t CollectedPicture::EndOf(size_t shape) const {
    return shape + 1 < shapes.size() ? shapes[shape + 1].first : uint32_t(points.size());
}

std::span<const CollectedPicture::Point> CollectedPicture::PointsOf(size_t shape) const {
    return {points.begin() + shapes[shape].first, points.begin() + EndOf(shape)};
}

uint32_t StillPoints(const CollectedPicture& now, const CollectedPicture& before) {
    if (now.view != before.view) return 0;
    const auto same = std::ranges::mismatch(now.points, before.points).in1 - now.points.begin();
    uint32_t still = 0;
    for (size_t i = 0; i < std::min(now.shapes.size(), before.shapes.size()); ++i) {
        const uint32_t end = now.EndOf(i);
        if (now.shapes[i] != before.shapes[i] || end > same) break;
        const bool isLast = i + 1 == now.shapes.size();
        if (now.shapes[isLast ? i : i + 1].isFree) still = end;
    }
    return still;
}

namespace {

// Finds which shapes of two pictures are the same.
struct Comparison {
    const CollectedPicture &now, &before;

    bool IsSame(size_t shape, size_t earlier) const {
        return shape < now.shapes.size() && earlier < before.shapes.size() &&
               now.shapes[shape].look == before.shapes[earlier].look &&
               std::ranges::equal(now.PointsOf(shape), before.PointsOf(earlier));
    }

    // How many came and went there
    std::pair<size_t, size_t> Change(size_t shape, size_t earlier) const {
        constexpr size_t LookAhead = 12; // shapes that may have come or gone at one place
        if (IsSame(shape + 1, earlier + 1)) return {1, 1};
        for (size_t n = 1; n <= LookAhead; ++n) {
            if (IsSame(shape + n, earlier)) return {n, 0};
            if (IsSame(shape, earlier + n)) return {0, n};
        }
        return {1, 1}; // it moved, and so did the next
    }
};

} // namespace

// Whatever pairs are found, what lies outside the shapes without one is drawn from the same shapes in the same order.
std::optional<CollectedPicture::Box> Difference(const CollectedPicture& now, const CollectedPicture& before) {
    std::optional<CollectedPicture::Box> difference;
    const auto add = [&](const CollectedPicture& picture, size_t from, size_t to) {
        for (; from < std::min(to, picture.shapes.size()); ++from) {
            for (auto& point : picture.PointsOf(from)) {
                const CollectedPicture::Box box{point.position, point.position};
                difference = difference ? difference->With(box) : box;
            }
        }
    };
    const Comparison comparison{now, before};
    for (size_t i = 0, j = 0; i < now.shapes.size() || j < before.shapes.size();) {
        if (comparison.IsSame(i, j)) {
            ++i, ++j;
            continue;
        }
        const auto [come, gone] = comparison.Change(i, j);
        add(now, i, i + come);
        add(before, j, j + gone);
        i += come;
        j += gone;
    }
    return difference;
}

} // namespace Engine
