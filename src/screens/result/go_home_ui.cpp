#include "screens/result/go_home_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_screens.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GoHomeUI)

GoHomeUI::GoHomeUI() {
    UINode = EUINode::UIPopup;
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void GoHomeUI::InitializeLater() {
    static constexpr Click<GoHomeUI> clicks[] = {{"BtnClose", &GoHomeUI::CloseDialog},
                                                 {"BtnContinue", &GoHomeUI::CloseDialog},
                                                 {"BtnBack", &GoHomeUI::LeaveLevel}};
    BindClicks(this, clicks);
}

void GoHomeUI::CloseDialog() {
    Get("ImgMask")->SetActive(false);
    CloseSelf();
}

void GoHomeUI::LeaveLevel() {
    SendTrigger(NOTFICTION::GAME_GO_HOME);
    CloseDialog();
    const auto game = GameControl::I();
    VexSDK::ReportProperties left{{"mode_level", game->ModelNumber()},
                                  {"activity_name", game->IsBodyPhotoTake() ? "DressUp" : "Makeup"}};
    if (!game->IsBodyPhotoTake()) {
        left.insert(left.end(),
                    {{"activity_mode", std::to_string(game->BigStep ? game->BigStep->bigStepNumber : 0)},
                     {"activity_param", std::to_string(game->SmallStep ? game->SmallStep->smallStepNumber : 0)},
                     {"activity_step_old", game->IsFirstMakeup()}});
    }
    VexSDK::ReportManager::Instance->Report("game_fail", left);
    GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
}

} // namespace Velmira2::UI::MainMenu
