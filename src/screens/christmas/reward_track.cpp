#include "screens/christmas/reward_track.h"

namespace Velmira2::UI::MainMenu {

RewardTrack::RewardTrack(const RowList<ChristmasSystemConfig>& gifts, int score) {
    while (reached < int(gifts.size()) && score >= gifts[size_t(reached)]->Score) ++reached;
    isComplete = !gifts.empty() && reached == int(gifts.size());
    if (score <= 0 || gifts.empty()) return;
    if (isComplete) {
        markerRows = filledRows = float(reached);
        return;
    }
    hasMarker = true;
    const int from = reached ? gifts[size_t(reached - 1)]->Score : 0;
    // Measured by the gap before it; before the first gift there is half a row.
    const int before = reached > 1 ? gifts[size_t(reached - 2)]->Score : 0;
    const int gap = reached ? from - before : gifts[0]->Score;
    const float part = gap > 0 ? std::min(float(score - from) / float(gap), 1.0f) : 0;
    filledRows = reached ? float(reached) - 0.5f + part : 0.5f * part;
    constexpr float Room = 0.34f;
    const float gift = std::floor(filledRows) + 0.5f, beyond = filledRows - gift;
    markerRows = std::abs(beyond) < Room ? gift + std::copysign(Room, beyond) : filledRows;
}

} // namespace Velmira2::UI::MainMenu
