#pragma once
// A material that is chosen in the list and then painted on: eye shadow, line, brows, lips, face paint. Those with two
// sides begin on the left.

#include "game/play/game_control.h"

namespace Velmira2::UI::MainMenu {

class MainUI;
class MakeupItem;

struct PaintedMaterial { // constants: what comes later refers to them
    MakeupMaterialType type;
    const char* group;      // her parts of this kind
    const char* part;       // {0}: the material's number, {1}: the side, "l" or "r"
    const char* tool;       // comes with the first choice and stays
    bool hasSides = true;   // the left one first
    bool hasSlider = false; // that shows how far the player is

    int Index() const { return GameControl::I()->look.worn[type]; }
    std::string PartOn(const char* side) const;

    // Both begin with a clean part. What was chosen and painted before goes.
    void Choose(MainUI& screen, const MakeupItem& item) const;
    void PaintRightSide(MainUI& screen) const;

private:
    void EnableTool(MainUI& screen) const;
};

} // namespace Velmira2::UI::MainMenu
