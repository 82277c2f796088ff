#include "screens/christmas/reward_track.h"

#include <gtest/gtest.h>

namespace Velmira2::UI::MainMenu {
namespace {

struct Place {
    int score, reached;
    bool hasMarker;
    float filledRows;
};

void Expect(std::vector<int> thresholds, const std::vector<Place>& places) {
    std::vector<ChristmasSystemConfig> rows;
    for (int score : thresholds) rows.emplace_back().Score = score;
    RowList<ChristmasSystemConfig> gifts;
    for (auto& row : rows) gifts.push_back(&row);
    for (auto& place : places) {
        SCOPED_TRACE(place.score);
        const RewardTrack track(gifts, place.score);
        EXPECT_EQ(track.reached, place.reached);
        EXPECT_EQ(track.hasMarker, place.hasMarker);
        EXPECT_FLOAT_EQ(track.filledRows, place.filledRows);
    }
}

TEST(RewardTrack, IsFilledUpToTheScore) {
    Expect({60, 120, 180}, {{0, 0, false, 0},
                            {30, 0, true, 0.25f},
                            {60, 1, true, 0.5f},
                            {90, 1, true, 1},
                            {120, 2, true, 1.5f},
                            {180, 3, false, 3},
                            {1000, 3, false, 3}});
}

TEST(RewardTrack, ItsMarkerHidesNoScore) {
    std::vector<ChristmasSystemConfig> rows(3);
    RowList<ChristmasSystemConfig> gifts;
    for (int score = 0; auto& row : rows) {
        row.Score = score += 60;
        gifts.push_back(&row);
    }
    for (int score = 1; score < 180; ++score) {
        const float place = RewardTrack(gifts, score).markerRows, star = std::floor(place) + 0.5f;
        EXPECT_GT(std::abs(place - star), 0.3f) << score;
        EXPECT_EQ(place > star, score % 60 < 30 && score >= 60) << score; // beside the one it comes from, or goes to
    }
}

TEST(RewardTrack, TakesOddTables) {
    Expect({}, {{0, 0, false, 0}, {50, 0, false, 0}});
    Expect({0, 0, 40}, {{0, 2, false, 0}, {20, 2, true, 1.5f}});
    Expect({10, 20, 200}, {{100, 2, true, 2.5f}}); // measured by the gap before it, and not beyond the next gift
}

} // namespace
} // namespace Velmira2::UI::MainMenu
