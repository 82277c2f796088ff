#include "game/play/christmas_score.h"

#include "game/play/custom_report_manager.h"
#include "game/play/photo_control.h"
#include "game/progress/config_lookups.h"

namespace Velmira2 {

void ChristmasScore::InitChristmasScoreList(const CharacterModelConfig& character) {
    ChristmasScoreDatas.clear();
    const CharacterModelBean all(character); // with the steps played earlier
    for (auto& step : all.bigStepList) {
        auto& score = ChristmasScoreDatas.emplace_back(ChristmasScoreData{step->bigProcess});
        for (auto& small : step->smallStepList) score.christmasSmalls.push_back({small.smallProcess});
    }
}

void ChristmasScore::initManicureChristmasScoreList() {
    ChristmasScoreDatas = {{1}};
    for (auto& [id, step] : ConfigMgr::Instance().dicManicureStep)
        ChristmasScoreDatas.front().christmasSmalls.push_back({step.Type});
}

void ChristmasScore::SetChristmasScore(int bigStepProgress, int smallStepProgress, int unlockType,
                                       bool isActivityMaterial) {
    const int points = isActivityMaterial                              ? 30
                       : unlockType == int(MakeupUnlockType::Video)    ? 10
                       : unlockType == int(MakeupUnlockType::Purchase) ? 35
                                                                       : 0;
    for (auto& bigStep : ChristmasScoreDatas) {
        if (bigStep.bigStepProgress != bigStepProgress) continue;
        for (auto& smallStep : bigStep.christmasSmalls) {
            if (smallStep.smallStepProgress == smallStepProgress) smallStep.score = std::max(smallStep.score, points);
        }
    }
}

bool ChristmasScore::UploadChristmasMakeup() {
    const std::string photoName = PhotoControl::I()->NowMakeupPhotoName();
    if (photoName.empty()) return false; // it couldn't be kept
    auto& models = GameFrame::DataManagerPool::Instance();
    models.GetModel<PhotosModel>()->SetPhotoIsChristmas(photoName);
    const auto activity = models.GetModel<ActivityModel>();
    const int before = activity->ChristmasScore();
    activity->AddAllScore(ChristmasScoreDatas);
    NewChristmasPoints += activity->ChristmasScore() - before;
    CustomReportManager::Instance().ChristmasScoreLevelProgress();
    return true;
}

} // namespace Velmira2
