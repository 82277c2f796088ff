#include "screens/result/next_game.h"

#include "game/base/game_screens.h"
#include "game/play/game_control.h"
#include "game/progress/config_lookups.h"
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

} // namespace Velmira2::UI::MainMenu
