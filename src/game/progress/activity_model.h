#pragma once
// The player's score in the Christmas activity, the rewards already given for it, and which of its tips were shown.

#include "game/base/saved_model.h"
#include "game/tables/config_rows.h"

namespace Velmira2 {

// The points of one game, by its steps.
struct ChristmasSmallScoreData {
    int smallStepProgress = 0, score = 0;
};
struct ChristmasScoreData {
    int bigStepProgress = 0;
    std::vector<ChristmasSmallScoreData> christmasSmalls;
};

struct ActivityModelData {
    int ChristmasScore = 0;
    int ChristmasLastLevel = 0; // ID of the reward reported last
    std::optional<std::vector<std::string>> GiftGetRewardList;
    bool isFinishMakeupOpenChristmas = false;
    bool isTodayShowChristmasTipsUI = true;
    bool isGameOverShowChristmasTips = false;
    int lastOpenAppDay = 0; // of the month
    RECORD(ActivityModelData, ChristmasScore, ChristmasLastLevel, GiftGetRewardList, isFinishMakeupOpenChristmas,
           isTodayShowChristmasTipsUI, isGameOverShowChristmasTips, lastOpenAppDay)
};

class ActivityModel : public SavedModel<ActivityModelData> {
public:
    SHARED_TYPE(ActivityModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::ActivityModel); }

    int ChristmasScore() const { return record.ChristmasScore; }
    void SetChristmasScore(int score);
    int ChristmasLastLevel() const { return record.ChristmasLastLevel; }
    void SetChristmasLastLevel(int rewardId);
    bool IsGameOverShowChristmasTips() const { return record.isGameOverShowChristmasTips; }
    void SetIsGameOverShowChristmasTips(bool isShown);

    // Saved with the next save.
    bool IsFinishMakeupOpenChristmas() const { return record.isFinishMakeupOpenChristmas; }
    void SetIsFinishMakeupOpenChristmas(bool isFinished) { record.isFinishMakeupOpenChristmas = isFinished; }
    bool IsTodayShowChristmasTipsUI() const { return record.isTodayShowChristmasTipsUI; }
    void SetIsTodayShowChristmasTipsUI(bool isDue) { record.isTodayShowChristmasTipsUI = isDue; }
    int LastOpenAppDay() const { return record.lastOpenAppDay; }
    void SetLastOpenAppDay(int dayOfMonth) { record.lastOpenAppDay = dayOfMonth; }

    std::vector<std::string> TakeNewRewards(); // the icons of those reached since the last call
    std::vector<std::string> GetGiftGetRewardList() { return TakeNewRewards(); }
    bool HasAllRewards() const; // what was reached, but not yet looked at, still waits
    // For an uploaded look. The caller then reports the level reached.
    void AddAllScore(const std::vector<ChristmasScoreData>& scores);

private:
    bool IsGiven(const ChristmasSystemConfig& reward) const;
};

} // namespace Velmira2
