#pragma once
// What is shown now, in the order in which it is drawn: sorting layer, order, place in the hierarchy.

#include "engine/base/math.h"

#include <cstdint>
#include <vector>

namespace Engine {

class AppearsWhole;
class Drawable;
class Mask;
class SceneObject;

// Back to front; the topmost is the last. In it is every enabled drawable whose object is active in the tree, without a
// scale of 0 (x or y) at or above it and without a canvas group of alpha 0 above it; a colour without alpha doesn't
// keep one out. Drawables outside the screen or hidden by a mask are in it, too. The pointers hold until the frame
// ends.
std::vector<Drawable*> DrawOrder();

// Whether the masks above it let it be seen at this point of the world.
bool IsUnmasked(const Drawable& drawable, Vec2 world);

// For who draws: the same list with what the tree above adds to each.
struct Picture {
    struct Shown {
        Drawable* drawable;
        int64_t key;       // overlay, layer, order
        uint32_t surround; // index into `surrounds`
        float alpha;       // of the canvas groups above
        bool isWidget;
        bool isOverlay;
        bool isMaskOnly;     // a mask's graphic that isn't shown itself
        AppearsWhole* whole; // the figure that it is a part of
    };
    // What the masks above a part of the tree leave of it.
    struct Surround {
        bool isClipped = false;
        Vec2 clipMin, clipMax;    // world units
        std::vector<Mask*> masks; // the outermost first
        bool operator==(const Surround&) const = default;
    };
    std::vector<Shown> shown;
    std::vector<Surround> surrounds;

    void Collect(); // what is shown now
};

} // namespace Engine
