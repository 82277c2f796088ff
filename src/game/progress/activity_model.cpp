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
        if (reward->Score <= record.ChristmasScore && !IsGiven(*reward)) given.push_back(reward->GiftIcon);
    }
    return {given.begin() + long(before), given.end()};
}

bool ActivityModel::HasAllRewards() const {
    const auto rewards = ChristmasSystemManager::Instance().GetChristmasSystemConfigList();
    return std::ranges::all_of(rewards, [this](auto* reward) { return IsGiven(*reward); });
}

bool ActivityModel::IsGiven(const ChristmasSystemConfig& reward) const {
    return record.GiftGetRewardList && std::ranges::count(*record.GiftGetRewardList, reward.GiftIcon) > 0;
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
