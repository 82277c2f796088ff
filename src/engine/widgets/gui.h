#pragma once
// The immediate-mode GUI of the diagnostic windows. Components draw it in OnGui with Dear ImGui's own calls, and with
// those below where it lacks something.

#include "engine/base/math.h"

#include <functional>
#include <imgui/imgui.h>
#include <string>

namespace Engine::Gui {

// Starts by itself before the first OnGui; for who sets up ImGui's style earlier.
void Start();
void Stop();
// Pixels a unit, from the next frame on. At first it is one.
void SetScale(float scale);
float Scale();
Vec2 Size();              // of the screen, in units
bool Covers(Vec2 screen); // a window of it was drawn there last
bool IsTyping();          // the keys write into a text field of it

// What the last OnGui calls drew, over the framebuffer that is bound.
void Paint(Vec2 pixels);

// Text with tags and with the letters of every language, broken where the room ends. ImGui's own texts have Latin
// letters only.
void Label(const std::string& text, float width = 0);
// The same for who draws an item: how large it is, and how it is put there.
Vec2 Measure(const std::string& text, float width);
void Write(const std::string& text, ImVec2 corner, float width);
void WriteInside(const std::string& text, ImVec2 low, ImVec2 high); // in the middle, smaller where it doesn't fit
bool TextField(const char* id, std::string& text);                  // true when the text has changed

// Draws what may fail: of windows and groups that an error leaves open, none stays so. The error goes on.
void Attempt(const std::function<void()>& draw);

// Called last inside a scrolling child: a finger or the mouse can drag it anywhere, and what they touched is let go.
void DragScroll();

} // namespace Engine::Gui
