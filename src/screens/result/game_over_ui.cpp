#include "screens/result/game_over_ui.h"

#include "engine/base/random.h"
#include "engine/widgets/widgets.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "screens/result/next_game.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GameOverUI)

GameOverUI::GameOverUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void GameOverUI::InitializeLater() {
    GameHelper::SetBannerVisibile(true);
    Run([this] { return GameOverReportRoutine(); });
    static constexpr Click<GameOverUI> clicks[] = {
        {"BtnNext", &GameOverUI::OnClickBtnNext},
        {"Share_Btn", &GameOverUI::OnClickShareBtn},
        {"Save_Btn", &GameOverUI::OnClickSaveBtn},
        {"BtnUpload", &GameOverUI::OnClickBtnUpload},
    };
    BindClicks(this, clicks);
    SetupAvatar();
    RollLikes();
    SetupChristmasOffer();
}

void GameOverUI::SetupAvatar() {
    UIExtension::SetSprite(Get<Image>("CharacterHead"), "head_" + std::to_string(GameControl::I()->ModelIndex),
                           UIAtlasName::UIAtlas_Icon);
    const auto photo = Get<Image>("ImgAvatar");
    if (const auto latest = PhotoControl::I()->CurSprite) photo->sprite = latest;
    const float scale = GetArg<float>(0);
    if (scale == 0) return;
    const auto place = photo->sceneObject;
    place->SetLocalScale({scale, scale, scale});
    place->SetAnchoredPosition({place->AnchoredPosition().x, float(GetArg<int>(1))});
}

void GameOverUI::RollLikes() {
    const int likes = GameControl::I()->MakeupLikesNum = Random::Range(2136, 10000);
    const auto label = Get<Text>("LikesNums");
    label->text = std::to_string(likes);
    likesSequence.Append(Tweens::Value(0, float(likes), 1.5f, [label](float value) {
        if (label) label->text = std::to_string(int(value)) + " likes";
    }));
}

Routine GameOverUI::GameOverReportRoutine() {
    CustomReportManager::Instance().ReportGameComplete();
    co_await Seconds(0.3);
    if (IsDisposed()) co_return;
    Get("Emoji")->SetActive(true);
    Get("Match_Effect_caidai")->SetActive(true);
    nextEnabled = true;
}

// The Christmas activity

void GameOverUI::SetupChristmasOffer() {
    const bool isOpen = GameControl::I()->IsOpenCristmasActivity();
    Get("BtnUpload")->SetActive(isOpen);
    const auto activity = GameControl::I()->activityModel;
    if (!isOpen || activity->IsGameOverShowChristmasTips() || !GameScreens::Exists("ChristmasOverTipUI")) return;
    Get("ImgPop")->SetActive(true);
    Run([this] { return ChristmasOverTipRoutine(); });
    activity->SetIsGameOverShowChristmasTips(true);
}

Routine GameOverUI::ChristmasOverTipRoutine() {
    co_await Seconds(1.5);
    if (IsDisposed()) co_return;
    Get("ImgPop")->SetActive(false);
    if (!isUploaded) GameScreens::Open("ChristmasOverTipUI"); // it offers the same look
}

void GameOverUI::OnClickBtnUpload() {
    Get<Button>("BtnUpload")->interactable = false;
    isUploaded = true;
    CustomReportManager::Instance().ChristmasUploadProgress();
    GameControl::I()->UploadChristmasMakeup();
}

// The photo

void GameOverUI::OnClickSaveBtn() { GameControl::I()->Copy2SystemDCIM(GameControl::I()->NowMakeupPhotoPath); }
void GameOverUI::OnClickShareBtn() {
    VexSDK::AppUserManager::ShowShareApp(2, "", "", GameControl::I()->NowMakeupPhotoPath);
}

// The way on

void GameOverUI::OnClickBtnNext() {
    const auto game = GameControl::I();
    const bool isManicure = game->PlayStepNumber == StepType::Manicure;
    if (!isManicure && !nextEnabled) return;
    SendTrigger(NOTFICTION::ALL_FINISH);
    const bool isCompleted = UnlockManager::Instance().CheckModelUnlockState(game->ModelIndex);
    const int next = CharacterModelConfigManager::Instance().GetPrevOrNextModelIndexByIndex(game->ModelIndex, false);
    const Action goOn = isManicure ? BackToGameChoice : GoOnAfterGame;
    const int unlockType = ABTest::Get(&ABTestConfig::CharaterUnlockType);
    // Somebody who has been made up already is no news.
    const bool isNews = isCompleted && unlockType != 2 && !game->GetMakeupModelProgress(next);
    if (isNews)
        GameScreens::Replace(Ptr<GameOverUI>(this), "CharacterUnlockUI", {next, std::string("unlock"), Action()});
    else if (unlockType == 1 && !isCompleted)
        GameScreens::Replace(Ptr<GameOverUI>(this), "CharacterUnlockUI", {next, std::string(), goOn});
    else
        goOn();
}

void GameOverUI::Dispose() {
    likesSequence.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
