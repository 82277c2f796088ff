#include "screens/christmas/christmas_tips.h"

#include "engine/text/text.h"
#include "game/base/button_clicks.h"
#include "game/base/game_screens.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/ui_module.h"
#include "screens/common/lang_text.h"
#include "screens/result/latest_photo.h"
#include "screens/result/next_game.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ChristmasActivityTipUI)
DEFINE_TYPE(ChristmasMainTipUI)
DEFINE_TYPE(ChristmasOverTipUI)
DEFINE_TYPE(ChristmasTipsUI)

ChristmasTip::ChristmasTip() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void ChristmasTip::CloseWith(const std::string& button) {
    UIExtension::AddClick(Get<Button>(button), [this] {
        PlayClickSound();
        CloseSelf();
    });
}

// The rules

void ChristmasActivityTipUI::InitializeLater() {
    UIExtension::AddClick(Get<Button>("BtnBack"), [this] { Get("ImgMask")->SetActive(false); });
    CloseWith("BtnBack");
    FillRuleTexts();
}

// Where a language wants a space behind the number, its text begins with it.
void ChristmasActivityTipUI::FillRuleTexts() {
    const auto language = GameFrameEntry::GetModule<LangModule>();
    Get<Text>("Describe1")->text = "1." + language->Get("Christmas.Describe3");
    Get<Text>("Describe2")->text = "2." + language->Get("Christmas.Describe4");
}

// The offer below a photo

void ChristmasOverTipUI::InitializeLater() {
    CloseWith("ImgMask");
    CloseWith("BtnClose");
    pause = DoubleTap;            // a calm hand may close it
    TakeTapsSoon(Get("ImgMask")); // it lies where the shutter was
    ShowLatestPhoto(*this);
    static constexpr Click<ChristmasOverTipUI> clicks[] = {{"BtnBack", &ChristmasOverTipUI::UploadAndOpenActivity}};
    BindClicks(this, clicks);
    CustomReportManager::Instance().ChristmasEndPopProgress();
}

void ChristmasOverTipUI::UploadAndOpenActivity() {
    CustomReportManager::Instance().ChristmasEndUploadProgress();
    GameFrameEntry::GetModule<UIModule>()->CloseAll();
    const bool isSent = GameControl::I()->christmas.UploadChristmasMakeup();
    LeaveNewsForHome();
    GameScreens::Open("ChristmasActivityUI", {isSent});
}

// The invitation

void ChristmasTipsUI::InitializeLater() {
    CloseWith("BtnClose");
    static constexpr Click<ChristmasTipsUI> clicks[] = {{"BtnNoPop", &ChristmasTipsUI::NotTodayClick},
                                                        {"BtnStart", &ChristmasTipsUI::OpenActivity}};
    BindClicks(this, clicks);
    if (GameControl::I()->activityModel->HasAllRewards()) // no new gifts wait
        gameObject->ChildAt("Panel/Invitation")->GetComponent<UILangText>()->SetKey("Christmas.Title");
}

void ChristmasTipsUI::NotTodayClick() {
    Get("ChioceImg")->SetActive(true);
    GameControl::I()->activityModel->SetIsTodayShowChristmasTipsUI(false);
}

void ChristmasTipsUI::OpenActivity() { GameScreens::Open("ChristmasActivityUI"); }

} // namespace Velmira2::UI::MainMenu
