#pragma once
// Draws the screen anew only where it changes. What stands still behind all that moves is drawn once and copied from
// then on.

#include "engine/drawing/painter.h"

namespace Engine {

class Backdrop {
public:
    // Draws what the painter has collected for the next frame of the same screen.
    void Draw(Painter& painter, uint32_t framebuffer, Color background);
    void Forget() { isKnown = false; } // the painter has collected something else in between

private:
    void HoldStill(Painter& painter, bool isChanging);
    void Keep(Painter& painter, uint32_t points);
    void Refresh(Painter& painter, const std::vector<Painter::Patch>& changed) const;

    Ptr<RenderTarget> picture, screen; // what stands still; the last frame
    bool isKnown = false;              // what they show
    Color behind;                      // all of it
    uint32_t held = 0;                 // points that the picture shows
    uint32_t calm = 0;                 // that didn't change in these frames
    int frames = 0;
};

} // namespace Engine
