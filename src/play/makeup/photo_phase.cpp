#include "engine/text/text.h"
#include "engine/widgets/pointer.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/shutter_flash.h"
#include "play/makeup/main_ui.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using VexSDK::ReportManager;

namespace {

void ReportDressUp(const char* what) {
    ReportManager::Instance->Report("game_progress",
                                    {{"mode_level", GameControl::I()->ModelNumber()}, {"activity_name", what}});
}

} // namespace

void PhotoPhase::OnOpenCamera() {
    const auto game = GameControl::I();
    const auto& model = game->makeupModel;
    screen.controls.HideStepHeader();
    screen.controls.ShowWayOut(false);
    for (const char* name : {"CameraPanel", "DatumLine"}) screen.Get(name)->SetActive(true);
    if (game->IsFullBodyStep()) return screen.Get("BtnChangeBackGround")->SetActive(false); // she is dressed already
    if (!ABTest::IsOpenFullbodyFunction()) return;

    const auto& steps = game->CurCharacterModelBean->bigStepList;
    const bool isDressup = steps.size() == 1 && steps[0]->bigProcess == BigStepStruct::FullBodyClothes;
    if (model->IsFinishedFullBodyDressingGuide()) {
        if (isDressup) screen.Get("BtnFullBodyStep")->SetActive(true);
    } else if (game->CurCharacterModelBean->characterModelConfig->FirstFullBody) {
        ReportDressUp("DressUpGuide");
        model->SetIsFinishedFullBodyDressingGuide(true);
        screen.Get("ModelTipsParent")->SetActive(true);
        ShowFullBodyTip();
    }
}

void PhotoPhase::OpenPhotoBackground() {
    ReportManager::Instance->Report("activity_start", {{"activity_name", "PhotoBg"}});
    GameScreens::Open("PhotoBackgroundUI", {GameControl::I()->MakeupThemeIndex.value_or(0)});
}

// The invitation to dress her

void PhotoPhase::ShowFullBodyTip() {
    GameHelper::SetBannerVisibile(false);
    const auto panel = screen.Get("ModelTipsPanel");
    const auto figure = SceneObject::Copy(screen.customer.model, panel);
    figure->SetLocalScale({100, 100, 100});
    for (const char* part : {"cloth", "body"}) Look::SetBodyPartVisible(part, false, figure);
    for (const char* part : {"cloth_fullbody", "fullbody"}) Look::SetBodyPartVisible(part, true, figure);

    const Vec2 rest = panel->AnchoredPosition();
    panel->SetAnchoredPosition({panel->GetRect().width / 2, rest.y});
    Tweens::MoveAnchoredX(panel, rest.x, 0.5f).OnComplete([this] { TypeFullBodyTip(); });
}

void PhotoPhase::TypeFullBodyTip() {
    screen.Get("TipsDescribe")->SetActive(true);
    const std::string text = GameFrameEntry::GetModule<LangModule>()->Get("Main.FullBodyTips");
    Tweens::Type(screen.Get<Text>("TipsDescribeTxt"), text, 2).SetEase(Ease::Linear).OnComplete([this] {
        screen.Get("HaveATryBtn")->SetActive(true);
    });
}

void PhotoPhase::GoOnWithFullBody() {
    const auto game = GameControl::I();
    ReportDressUp("DressUpBtnClick");
    GameHelper::SetBannerVisibile(true);
    const bool isMadeUp = game->CurCharacterModelBean->bigStepList.empty();
    if (isMadeUp && game->GotoDressup()) return; // her clothes are a game of their own
    screen.Get("ModelTipsParent")->SetActive(false);
    screen.Get("CameraPanel")->SetActive(false);
    screen.controls.ShowWayOut(true);
    game->SwitchMakeupProcess();
}

// The photo

void PhotoPhase::PressShutter() {
    const auto game = GameControl::I();
    SetTakesPointer(screen.gameObject, false);
    screen.customer.KeepStill();
    SendTrigger(NOTFICTION::OPEN_GAMEOVER_UI);
    screen.controls.PlayCompleteEffect(false);
    const bool isDressup = game->IsFullBodyStep();
    game->ShutterFinish(isDressup ? CharacterMakeupProgress::Dressup : CharacterMakeupProgress::Makeup);
    CustomReportManager::Instance().ReportStep(isDressup ? ActivityName::ClothPhoto : ActivityName::FacePhoto);
    for (const char* name : {"BtnShutter", "DatumLine", "BtnChangeBackGround", "BtnBackFullBody", "BtnFullBodyStep"})
        screen.Get(name)->SetActive(false);
    screen.Get<Image>("FlashLight")->color.a = 0;

    // Both outlive the screen.
    const auto photos = PhotoControl::I();
    UpdateManager::Instance()->StartRoutine(photos->ScreenShotTextureToGameOverUI([self = Ptr<MainUI>(&screen)] {
        if (!self->IsDisposed()) FireShutterFlash(self->Get<Image>("FlashLight"));
    }));
    UpdateManager::Instance()->StartRoutine(ShutterCaptureRoutine());
}

Routine PhotoPhase::ShutterCaptureRoutine() {
    co_await Seconds(1);
    co_await EndOfFrame();
    UpdateManager::Instance()->StartRoutine(PhotoControl::I()->CaptureByRect(nullptr, false));
    PlaySound(AudioParams::STEP_FINISH);
    co_await EndOfFrame(); // its picture is read: the screen may fade
    MsgDispatcher::SendMessage(GameEvent::GAME_END);
}

} // namespace Velmira2::UI::MainMenu
