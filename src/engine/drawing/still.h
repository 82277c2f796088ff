#pragma once
// A part of the picture that stands still.

#include "engine/drawing/graphic.h"

namespace Engine {

// What is below it is drawn into a texture, and again only when it or the window changes: for a room of large pictures
// behind all that moves. It takes no touches.
class Still : public Drawable {
public:
    SHARED_TYPE(Still, Drawable)
    void Draw(Painter& painter) override;
    void OnDisable() override { picture = nullptr; }

private:
    std::unique_ptr<Painter> drawn = std::make_unique<Painter>(), now = std::make_unique<Painter>();
    Ptr<RenderTarget> picture; // of the whole view
};

} // namespace Engine
