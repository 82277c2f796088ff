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
    const auto* progress = game->GetMakeupModelProgress(game->ModelIndex);
    const bool isDressupDue = game->PlayStepNumber == StepType::Makeup && !(progress && progress->isCompleteDressup);
    const bool isManicureDue = game->PlayStepNumber == StepType::Dressup && !(progress && progress->isCompleteManicure);
    if (isDressupDue && game->GotoDressup()) return;
    if (isManicureDue && GameScreens::Exists("ManicureMainUI")) return ManicureGameControl::I()->StartManicure();
    BackToGameChoice();
}

void BackToGameChoice() {
    const auto game = GameControl::I();
    const bool isAllDone = game->makeupModel->IsFinishMakeupStepSuccess(game->ModelIndex);
    GameScreens::Change([isAllDone] { GameScreens::Open("CharacerReadyUI", {isAllDone}); });
}

namespace {

// Who has been made up already is no news.
bool IsNews(int guest) {
    const auto game = GameControl::I();
    return game->IsInvited(guest) && ABTest::Get(&ABTestConfig::CharaterUnlockType) != 2 &&
           !game->GetMakeupModelProgress(guest);
}

int NextGuest() {
    return CharacterModelConfigManager::Instance().GetPrevOrNextModelIndexByIndex(GameControl::I()->ModelIndex, false);
}

} // namespace

// Her own screen stays due: a Next may come before home does.
void LeaveNewsForHome() {
    const auto game = GameControl::I();
    const auto* progress = game->GetMakeupModelProgress(game->ModelIndex);
    const int next = NextGuest();
    if (progress && !progress->isCharacterShowUnlockUI && IsNews(next)) game->LetWaitAtHome(next);
}

void GoHome(Action prepare) {
    GameScreens::Change([prepare] {
        if (prepare) prepare();
        GameScreens::Open("LoadingUI");
    });
}

void LeaveResult(Ptr<GameFrame::BaseUI> result, Action goOn) {
    const auto game = GameControl::I();
    SendTrigger(NOTFICTION::ALL_FINISH);
    const bool isCompleted = UnlockManager::Instance().TakeUnlockScreen(game->ModelIndex);
    const int next = NextGuest();
    if (isCompleted && IsNews(next))
        GameScreens::Replace(result, "CharacterUnlockUI", {next, std::string("unlock"), Action()});
    else if (ABTest::Get(&ABTestConfig::CharaterUnlockType) == 1 && !isCompleted && game->IsInvited(next))
        GameScreens::Replace(result, "CharacterUnlockUI", {next, std::string(), goOn});
    else
        goOn();
}

} // namespace Velmira2::UI::MainMenu
