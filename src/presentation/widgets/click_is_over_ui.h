#pragma once
// Whether a screen point lies over a widget: touches there don't reach the play area.

#include "engine/drawing/canvas.h"

namespace GameFrame {

class ClickIsOverUI {
public:
    static ClickIsOverUI& Instance();
    bool IsPointerOverUIObject(Vec2 screen) const;                     // true when nobody takes touches at all
    bool IsPointerOverUIObject(Ref<Canvas> canvas, Vec2 screen) const; // of that canvas, not of those inside it
};

} // namespace GameFrame
