// The points that a game brings in the Christmas activity, and what else the A/B table opens.

#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "game/progress/photos_model.h"

namespace Velmira2 {

void GameControl::InitChristmasScoreList() {
    ChristmasScoreDatas.clear();
    const CharacterModelBean all(*CurCharacterModelBean->characterModelConfig); // with the steps played earlier
    for (auto& step : all.bigStepList) {
        auto& score = ChristmasScoreDatas.emplace_back(ChristmasScoreData{step->bigProcess});
        for (auto& small : step->smallStepList) score.christmasSmalls.push_back({small.smallProcess});
    }
}

void GameControl::initManicureChristmasScoreList() {
    ChristmasScoreDatas = {{1}};
    for (auto& [id, step] : ConfigMgr::Instance().dicManicureStep)
        ChristmasScoreDatas.front().christmasSmalls.push_back({step.Type});
}

void GameControl::SetChristmasScore(int bigStepProgress, int smallStepProgress, int unlockType,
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

bool GameControl::UploadChristmasMakeup() {
    if (NowMakeupPhotoName.empty()) return false; // it couldn't be kept
    GameFrame::DataManagerPool::Instance().GetModel<PhotosModel>()->SetPhotoIsChristmas(NowMakeupPhotoName);
    const int before = activityModel->ChristmasScore();
    activityModel->AddAllScore(ChristmasScoreDatas);
    NewChristmasPoints += activityModel->ChristmasScore() - before;
    CustomReportManager::Instance().ChristmasScoreLevelProgress();
    return true;
}

void GameControl::initActivityIsOpen() { GameHelper::IsChristmasOpen = GetCristmasActivityType() == 1; }
bool GameControl::IsOpenCristmasActivity() const { return GameHelper::IsChristmasOpen; }
int GameControl::GetCristmasActivityType() const { return ABTest::Get(&ABTestConfig::CristmasActivityOpen); }
int GameControl::GetChildMixClothOpenType() const { return ABTest::Get(&ABTestConfig::ChildMixClothOpen); }
bool GameControl::IsOpenFullbodyFunction() const { return ABTest::Get(&ABTestConfig::FullbodyFunctionOpen) == 1; }

} // namespace Velmira2
