#pragma once
// The window or, headless, the hidden surface that takes its place; and the frames shown on it.

#include "engine/drawing/texture.h"

namespace Engine::Window {

struct Options {
    bool isHeadless = false;
    int width = 0, height = 0; // 0: the largest 9:16 that fits the desktop
    std::string title;
};

// Once a program; a second call only takes the size. Throws std::runtime_error when there is no display.
void Open(const Options& options);
void Close();                        // for good
void SetIcon(const Pixels& picture); // by which the desktop shows the window
// In a box of its own, and comes back when that is closed.
void Tell(const std::string& title, const std::string& sentence);
// Hands the events of the window over to the input and the world. False once it was closed.
bool Poll();
bool IsHeadless();
int DrawnFrames(); // since the start
bool IsPaused();   // minimised or hidden: then nothing runs, and no time passes
void Resize(int width, int height);
void Present();      // shows the frame that was drawn
Pixels Screenshot(); // draws the present state and reads it, rows from the bottom up

} // namespace Engine::Window
