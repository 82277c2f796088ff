#pragma once
// Draws what a camera sees.

#include "engine/drawing/camera.h"
#include "engine/drawing/painter.h"

namespace Engine {

// Without a camera: the middle of the world, as the main camera would show it.
void DrawScene(const Camera* camera, const RenderTarget& target); // whole, to be read
// Pictures that are still on their way are left out, unless it must be whole: then it waits.
void DrawScene(const Camera* camera, uint32_t framebuffer, Vec2 pixels, bool isWhole = false);

// Draw calls and shapes of the last picture, for the diagnostic windows and the benchmark.
struct DrawingCosts {
    int calls = 0, drawables = 0;
    double collecting = 0; // seconds from the scene to the finished batches
};
const DrawingCosts& LastDrawingCosts();

} // namespace Engine
