#pragma once
// A mask over a picture, painted by software: white hides, black shows. One byte covers a few pixels of the picture,
// and a running sum tells at any time how much is covered.

#include "engine/drawing/texture.h"

namespace Velmira2 {

class ScratchMask {
public:
    // Shows the whole picture, of which only what is more opaque than `cutOff` counts. A texel of the mask covers
    // `coarseness` pixels in each direction.
    void Cover(const Pixels& picture, int coarseness, float cutOff);
    void Fill(bool isHidden);
    void SetStamp(const Pixels& brush, Vec2 scale); // at scale 1 a pixel of the brush is one of the picture
    // From one pixel of the picture towards another. Hides, or shows again.
    void Paint(Vec2 from, Vec2 to, bool isHiding);
    void Fade(int amount); // everywhere, by so much of 255; hides, or shows again below 0

    float Coverage() const; // 0 to 1 in steps of 1/255
    // The pixel nearest to that one which isn't hidden yet, or not shown again; none: that one.
    Vec2 NearestLeft(Vec2 from, bool isHiding) const;
    const Ptr<Texture>& Picture(); // up to date

private:
    void Stamp(Vec2 center, bool isHiding);
    void MarkAll();

    struct Brush {
        int width = 0, height = 0;
        std::vector<uint8_t> data;
    };
    Pixels mask;                  // red; green is 1 where it counts
    int64_t sum = 0, counted = 0; // of the reds there, and how many
    int coarseness = 1;
    Brush brush;
    int left = 0, low = 0, right = 0, top = 0; // changed since the last upload
    Ptr<Texture> texture;
};

} // namespace Velmira2
