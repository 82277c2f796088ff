#include "screens/result/game_over_ui.h"

#include "engine/widgets/widgets.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/photo_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "screens/result/latest_photo.h"
#include "screens/result/likes.h"
#include "screens/result/next_game.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GameOverUI)

GameOverUI::GameOverUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
    hearsAfter = IsManicure() ? 0 : 0.3;
    pause = 1; // a little less than from the shutter to here: who taps on slowly is to see the photo, too
}

bool GameOverUI::IsManicure() { return GameControl::I()->PlayStepNumber == StepType::Manicure; }

void GameOverUI::InitializeLater() {
    GameHelper::SetBannerVisibile(true);
    Run([this] { return GameOverReportRoutine(); });
    Run([this] { return LetGoOnRoutine(); });
    static constexpr Click<GameOverUI> clicks[] = {
        {"BtnNext", &GameOverUI::OnClickBtnNext},
        {"Share_Btn", &GameOverUI::OnClickShareBtn},
        {"Save_Btn", &GameOverUI::OnClickSaveBtn},
        {"BtnUpload", &GameOverUI::OnClickBtnUpload},
    };
    BindClicks(this, clicks);
    SetupAvatar();
    likesSequence = RollLikes(*this, "LikesNums");
    SetupChristmasOffer();
}

void GameOverUI::SetupAvatar() {
    UIExtension::SetSprite(Get<Image>("CharacterHead"), "head_" + std::to_string(GameControl::I()->ModelIndex),
                           UIAtlasName::UIAtlas_Icon);
    ShowLatestPhoto(*this);
}

Routine GameOverUI::GameOverReportRoutine() {
    CustomReportManager::Instance().ReportGameComplete();
    co_await Seconds(0.3);
    if (IsDisposed()) co_return;
    Get("Emoji")->SetActive(true);
    Get("Match_Effect_caidai")->SetActive(true);
}

// The Christmas activity

void GameOverUI::SetupChristmasOffer() {
    const auto game = GameControl::I();
    const bool isOpen = ABTest::IsOpenCristmasActivity() && !PhotoControl::I()->NowMakeupPhotoName().empty();
    Get("BtnUpload")->SetActive(isOpen);
    const auto activity = game->activityModel;
    if (!isOpen || activity->IsGameOverShowChristmasTips() || !GameScreens::Exists("ChristmasOverTipUI")) return;
    Get("ImgPop")->SetActive(true);
    Run([this] { return ChristmasOverTipRoutine(); });
    activity->SetIsGameOverShowChristmasTips(true);
}

Routine GameOverUI::ChristmasOverTipRoutine() {
    co_await Seconds(1.5);
    if (IsDisposed()) co_return;
    Get("ImgPop")->SetActive(false);
    const auto offer = isDecided ? nullptr : GameScreens::Open("ChristmasOverTipUI");
    if (!offer) co_return;
    const auto next = Get<Animator>("BtnNext"); // its glove waits: the offer has one of its own
    next->Play("rest");
    offer->CloseAction = [next] {
        if (next) next->Play("ask");
    };
}

void GameOverUI::OnClickBtnUpload() {
    Get<Button>("BtnUpload")->interactable = false;
    isDecided = true;
    CustomReportManager::Instance().ChristmasUploadProgress();
    if (GameControl::I()->christmas.UploadChristmasMakeup()) TipControl::I()->ShowTip("Common.UploadSuccess");
}

// The photo

void GameOverUI::OnClickSaveBtn() { GameControl::I()->Copy2SystemDCIM(PhotoControl::I()->NowMakeupPhotoPath()); }
void GameOverUI::OnClickShareBtn() {
    VexSDK::AppUserManager::ShowShareApp(2, "", "", PhotoControl::I()->NowMakeupPhotoPath());
}

// The way on

// The arrow comes to where the shutter was, and the photo is to be seen first: who taps on only hears it click.
Routine GameOverUI::LetGoOnRoutine() {
    co_await TapsPause();
    nextEnabled = true;
}

void GameOverUI::OnClickBtnNext() {
    if (!nextEnabled) return;
    isDecided = true;
    if (IsManicure()) ManicureGameHelper::SetBannerVisibile(false);
    LeaveResult(Ptr<GameOverUI>(this), IsManicure() ? BackToGameChoice : GoOnAfterGame);
}

void GameOverUI::Dispose() {
    likesSequence.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
