#pragma once
// Where the frames are drawn: the window or, headless, a hidden picture in its place. Without one nothing is drawn, and
// textures stay with the program.

#include "engine/drawing/texture.h"

namespace Engine::Screen {

bool IsOpen();
bool IsDrawn();              // it is open, and somebody sees the frames
void SetDrawn(bool isDrawn); // the agent draws only frames that somebody reads
uint32_t Framebuffer();
void Bind(); // what is drawn from here on goes there

// For the window
void Open(Ptr<RenderTarget> hidden = nullptr); // nothing: the window itself
void Close();

} // namespace Engine::Screen
