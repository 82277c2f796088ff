#pragma once
// The small mirror at her cheek when a big step is done. It shows her as she was before, turns, and shows her as she is
// now, with a sparkle on what has changed.

#include "engine/drawing/texture.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class HandMirror {
public:
    explicit HandMirror(MainUI& screen) : screen(screen) {}
    void Bind();
    void Reflect();          // her face as it is now, until she is done or this is called again
    void Show(bool isShown); // it leaves by itself, too

private:
    void Draw();
    MainUI& screen;
    Ptr<RenderTarget> picture;
};

} // namespace Velmira2::UI::MainMenu
