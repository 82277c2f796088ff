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

// False when it is a new one.
bool Fit(Ptr<RenderTarget>& target, const Painter& painter) {
    const auto [x, y, width, height] = painter.Everything();
    if (target && target->Width() == width && target->Height() == height) return true;
    target = New<RenderTarget>(width, height);
    target->name = "backdrop";
    return false;
}

// To the framebuffer that is bound. A software renderer copies bytes, unless a scissor is set: then it draws.
void Copy(const RenderTarget& from, const Painter::Patch& patch) {
    const auto [x, y, width, height] = patch;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.Framebuffer());
    glBlitFramebuffer(x, y, x + width, y + height, x, y, x + width, y + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace

void Backdrop::Draw(Painter& painter, uint32_t framebuffer, Color background) {
    const BoundFramebuffer window(framebuffer);
    if (IsSmoothed()) return painter.Send(background);

    isKnown = Fit(screen, painter) && isKnown && background == behind;
    behind = background;
    const auto changed = isKnown ? painter.Changed() : std::vector{painter.Everything()};
    HoldStill(painter, !changed.empty());
    Refresh(painter, changed);
    isKnown = true;
    Copy(*screen, painter.Everything());
}

// A fuller picture serves only where something changes, so only such frames count.
void Backdrop::HoldStill(Painter& painter, bool isChanging) {
    constexpr int Patience = 10;  // frames: what is dragged or blinks isn't drawn twice each time
    constexpr float Worth = 1.2f; // times as much: the picture is drawn as a whole
    const uint32_t still = isKnown ? painter.StillPoints() : 0;
    if (still < held) Keep(painter, still);
    if (!isChanging) return;
    calm = frames == 0 ? still : std::min(calm, still);
    frames = (frames + 1) % Patience;
    if (frames == 0 && float(calm) > Worth * float(held)) Keep(painter, calm);
}

void Backdrop::Refresh(Painter& painter, const std::vector<Painter::Patch>& changed) const {
    const BoundFramebuffer bound(screen->Framebuffer());
    for (auto& patch : changed) {
        if (held > 0) Copy(*picture, patch);
        painter.LimitTo(patch);
        if (held == 0) {
            painter.Send(behind);
        } else {
            glClear(GL_STENCIL_BUFFER_BIT);
            painter.Finish(held);
        }
        glDisable(GL_SCISSOR_TEST);
    }
}

void Backdrop::Keep(Painter& painter, uint32_t points) {
    held = points;
    if (points == 0) return;
    Fit(picture, painter);
    const BoundFramebuffer bound(picture->Framebuffer());
    painter.Send(behind, points);
}

} // namespace Engine
