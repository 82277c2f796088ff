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

// Puts together what is cheaper to draw in one go: each place more costs as much as so much more of the view.
std::vector<CollectedPicture::Box> Together(const std::vector<CollectedPicture::Box>& boxes, float trouble) {
    std::vector<CollectedPicture::Box> places;
    for (auto box : boxes) {
        const auto isNear = [&](auto& place) { return place.With(box).Area() <= place.Area() + box.Area() + trouble; };
        for (auto near = places.begin(); (near = std::ranges::find_if(places, isNear)) != places.end();) {
            box = box.With(*near);
            places.erase(near);
        }
        places.push_back(box);
    }
    return places;
}

} // namespace

// Whatever pairs are found, what lies outside the shapes without one is drawn from the same shapes in the same order.
std::vector<CollectedPicture::Box> Difference(const CollectedPicture& now, const CollectedPicture& before) {
    std::vector<CollectedPicture::Box> different;
    const auto add = [&](const CollectedPicture& picture, size_t from, size_t to) {
        for (; from < std::min(to, picture.shapes.size()); ++from) different.push_back(picture.shapes[from].seen);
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
    constexpr size_t Most = 8;
    constexpr float Trouble = 0.02f; // of the view
    const Vec2 size = now.view.half * 2;
    for (float trouble = size.x * size.y * Trouble;; trouble *= 2) {
        auto places = Together(different, trouble);
        if (places.size() <= Most) return places;
    }
}

} // namespace Engine
