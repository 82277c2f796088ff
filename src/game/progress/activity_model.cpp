#include "game/progress/activity_model.h"

#include "game/progress/config_lookups.h"

namespace Velmira2 {

DEFINE_TYPE(ActivityModel)

void ActivityModel::SetChristmasScore(int score) {
    record.ChristmasScore = score;
    OnSave();
}

void ActivityModel::SetChristmasLastLevel(int rewardId) {
    record.ChristmasLastLevel = rewardId;
    OnSave();
}

void ActivityModel::SetIsGameOverShowChristmasTips(bool isShown) {
    record.isGameOverShowChristmasTips = isShown;
    OnSave();
}

std::vector<std::string> ActivityModel::TakeNewRewards() {
    if (!record.GiftGetRewardList) record.GiftGetRewardList.emplace();
    auto& given = *record.GiftGetRewardList;
    const size_t before = given.size();
    for (auto* reward : ChristmasSystemManager::Instance().GetChristmasSystemConfigList()) {
        const bool isGiven = std::find(given.begin(), given.end(), reward->GiftIcon) != given.end();
        if (reward->Score <= record.ChristmasScore && !isGiven) given.push_back(reward->GiftIcon);
    }
    return {given.begin() + long(before), given.end()};
}

void ActivityModel::AddAllScore(const std::vector<ChristmasScoreData>& scores) {
    constexpr int UploadBonus = 8;
    int sum = UploadBonus;
    for (auto& bigStep : scores) {
        for (auto& smallStep : bigStep.christmasSmalls) sum += smallStep.score;
    }
    SetChristmasScore(record.ChristmasScore + sum);
}

} // namespace Velmira2
