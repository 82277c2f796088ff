#include "engine/drawing/screen.h"

#include <GLES3/gl3.h>

namespace Engine::Screen {

namespace {

bool isOpen = false, isDrawn = true;

Ptr<RenderTarget>& Hidden() {
    static auto& target = *new Ptr<RenderTarget>;
    return target;
}

} // namespace

bool IsOpen() { return isOpen; }
bool IsDrawn() { return isOpen && isDrawn; }
void SetDrawn(bool drawn) { isDrawn = drawn; }
uint32_t Framebuffer() { return Hidden() ? Hidden()->Framebuffer() : 0; }
void Bind() { glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer()); }

void Open(Ptr<RenderTarget> hidden) {
    isOpen = true;
    Hidden() = std::move(hidden);
}

void Close() {
    Hidden() = nullptr;
    isOpen = false;
}

} // namespace Engine::Screen
