#include "engine/drawing/backdrop.h"

#include "engine/drawing/bound_framebuffer.h"

namespace Engine {

namespace {

// A driver that was told to smooth every window's edges takes no copies into it.
bool IsSmoothed() {
    GLint samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    return samples > 0;
}

} // namespace

void Backdrop::Draw(Painter& painter, uint32_t framebuffer, Color background) {
    constexpr int Patience = 10; // frames: what is dragged or blinks isn't drawn twice each time
    const uint32_t still = background == behind ? painter.StillPoints() : 0;
    behind = background;
    calm = frames == 0 ? still : std::min(calm, still);
    frames = (frames + 1) % Patience;
    if (still < held) {
        Keep(painter, still);
    } else if (frames == 0 && calm > held) {
        Keep(painter, calm);
    }

    const BoundFramebuffer bound(framebuffer);
    if (held == 0 || IsSmoothed()) return painter.Send(background);
    const auto width = GLint(painter.GetView().pixels.x), height = GLint(painter.GetView().pixels.y);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture->Framebuffer());
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glClear(GL_STENCIL_BUFFER_BIT);
    painter.Finish(held);
}

void Backdrop::Keep(Painter& painter, uint32_t points) {
    held = points;
    if (points == 0) return;
    const int width = int(painter.GetView().pixels.x), height = int(painter.GetView().pixels.y);
    if (!picture || picture->Width() != width || picture->Height() != height) {
        picture = New<RenderTarget>(width, height);
        picture->name = "backdrop";
    }
    const BoundFramebuffer bound(picture->Framebuffer());
    painter.Send(behind, points);
}

} // namespace Engine
