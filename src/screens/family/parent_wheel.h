#pragma once
// Which mother or father the wheel stops at.

#include "game/progress/config_lookups.h"

namespace Velmira2::UI::MainMenu {

struct ParentWheel {
    explicit ParentWheel(GenderType gender, int motherId = 0); // a father is drawn among those who go with her

    RowList<ParentRandomSystemConfig> segments;   // all of the gender, clockwise from the pointer
    RowList<ParentRandomSystemConfig> candidates; // who can be drawn

    const ParentRandomSystemConfig* Draw() const; // by their weights; null when nobody has one
    float SegmentAngle() const;
    float StopAngle(const ParentRandomSystemConfig* row) const; // the middle of the segment; nobody: of the first
};

} // namespace Velmira2::UI::MainMenu
