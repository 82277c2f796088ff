#pragma once
// The immediate-mode GUI of the diagnostic windows. Components draw it in OnGui with Dear ImGui's own calls.

#include "engine/base/math.h"

#include <imgui/imgui.h>

namespace Engine::Gui {

// Starts by itself before the first OnGui; for who sets up ImGui's style earlier.
void Start();
void Stop();
bool Covers(Vec2 screen); // a window of it was drawn there last

// What the last OnGui calls drew, over the framebuffer that is bound.
void Paint(Vec2 pixels);

} // namespace Engine::Gui
