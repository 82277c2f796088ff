#pragma once
// How far a score has come on the way of the gifts. One row of the track is as high as another, whatever its gap.

#include "game/progress/config_lookups.h"

namespace Velmira2::UI::MainMenu {

struct RewardTrack {
    RewardTrack(const RowList<ChristmasSystemConfig>& gifts, int score); // the cheapest first

    int reached = 0;        // gifts
    bool hasMarker = false; // the score stands between two gifts, or before the first
    float filledRows = 0;   // from below; up to the middle of a row is its gift
    float markerRows = 0;   // the same for the marker, which leaves the gifts' own scores in sight
    bool IsComplete() const { return isComplete; }

private:
    bool isComplete = false;
};

} // namespace Velmira2::UI::MainMenu
