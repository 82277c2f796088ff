#pragma once
// The immediate-mode GUI of the diagnostic windows. Components draw it in OnGui with Dear ImGui's own calls.

#include <imgui/imgui.h>

namespace Engine::Gui {

void Start();
void Stop();
bool WantsPointer(); // a window of it is under the finger

} // namespace Engine::Gui
