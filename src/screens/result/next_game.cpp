#include "screens/result/next_game.h"

#include "game/base/game_screens.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "game/tables/channel_model.h"
#include "play/manicure/manicure_game_control.h"

namespace Velmira2::UI::MainMenu {

void GoOnAfterGame() {
    const auto game = GameControl::I();
    game->CurCharacterModelBean = CharacterModelConfigManager::Instance().GetCharacterModelBeanByID(game->ModelIndex);
    const auto* progress = game->GetMakeupModelProgress(game->ModelIndex);
    const bool isDressupDue = game->PlayStepNumber == StepType::Makeup && !(progress && progress->isCompleteDressup);
    const bool isManicureDue = game->PlayStepNumber == StepType::Dressup && !(progress && progress->isCompleteManicure);
    if (isDressupDue && game->GotoDressup()) return;
    if (isManicureDue && GameScreens::Exists("ManicureMainUI")) return ManicureGameControl::I()->StartManicure();
    BackToGameChoice();
}

void BackToGameChoice() {
    const auto game = GameControl::I();
    if (game->makeupModel->IsFinishMakeupStepSuccess(game->ModelIndex))
        game->IsPlayFinishMakeupStepSuccessEffect = true;
    GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
}

void LeaveResult(Ptr<GameFrame::BaseUI> result, Action goOn) {
    const auto game = GameControl::I();
    SendTrigger(NOTFICTION::ALL_FINISH);
    const bool isCompleted = UnlockManager::Instance().CheckModelUnlockState(game->ModelIndex);
    const int next = CharacterModelConfigManager::Instance().GetPrevOrNextModelIndexByIndex(game->ModelIndex, false);
    const int unlockType = ABTest::Get(&ABTestConfig::CharaterUnlockType);
    // Somebody who has been made up already is no news.
    const bool isNews = isCompleted && unlockType != 2 && !game->GetMakeupModelProgress(next);
    if (isNews)
        GameScreens::Replace(result, "CharacterUnlockUI", {next, std::string("unlock"), Action()});
    else if (unlockType == 1 && !isCompleted)
        GameScreens::Replace(result, "CharacterUnlockUI", {next, std::string(), goOn});
    else
        goOn();
}

} // namespace Velmira2::UI::MainMenu
