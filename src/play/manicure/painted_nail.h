#pragma once
// The picture of a nail that is being painted. It is painted by software and only what changes goes to the graphics
// card, so it can be kept at any time without being read back. Its outline never changes.

#include "engine/drawing/texture.h"

namespace Velmira2 {

class PaintedNail : public Texture {
public:
    SHARED_TYPE(PaintedNail, Texture)
    void Begin(const Pixels& base); // a bare nail, or one that was painted before
    void SetBrush(Pixels polish) { brush = std::move(polish); }
    // From one point to the other, both included; places and sizes are fractions of the picture, the radius of its
    // height. What is painted shows the brush's own picture at the same fraction.
    void Stroke(Vec2 from, Vec2 to, float radius);
    void Cover(const Pixels& pattern);       // the whole nail; where the pattern is clear the nail shows
    float Covered(const Pixels& bare) const; // the share of the nail that differs from it
    const Pixels& GetPixels() const override { return picture; }

private:
    void Blend(int x, int y, const Pixels& from, float share);
    Pixels picture, brush;
};

} // namespace Velmira2
