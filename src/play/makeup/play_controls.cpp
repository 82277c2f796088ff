#include "engine/system/application.h"
#include "engine/system/time.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/base/video_button.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/tables/channel_model.h"
#include "play/common/at_quit.h"
#include "play/common/banner_room.h"
#include "play/makeup/main_ui.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Edge = SlidingWidget::Edge;

namespace {

constexpr int StepReward = 20; // diamonds

} // namespace

// The set-up

void PlayControls::AdaptToBanner() {
    banner = RaiseAboveBanner(screen, {"MakeupScrollView", "MakeupNewScrollView", "MakeupProgressSlider", "BtnOldSave",
                                       "ContinueParent", "SelectBackgroundScrollView", "BtnShutter",
                                       "BtnChangeBackGround", "BtnFullBodyStep", "BtnNextStep", "BtnBackOff",
                                       "BackgroundNextStep", "BtnBackFullBody"});
    const auto bottom = screen.Get("Bottom");
    bottom->SetSizeDelta(bottom->SizeDelta() + Vec2{0, banner});
}

void PlayControls::Bind() {
    next = {screen.Get("BtnNextStep"), Edge::Right};
    back = {screen.Get("BtnBackOff"), Edge::Left};
    bodyList = {screen.Get("RightBodyScrollView"), Edge::Right};
    bodyPreview = {screen.Get("BtnBodyPreview"), Edge::Right};
    backFullBody = {screen.Get("BtnBackFullBody"), Edge::Left};
    backgroundNext = {screen.Get("BackgroundNextStep"), Edge::Right};
    stepButtons = {screen.Get("StepButtons"), Edge::Bottom, {0.3f, 0.3f}};
    for (auto* button : {&next, &bodyPreview, &backgroundNext}) button->Show(false, false);
    for (auto* widget : {&back, &bodyList, &backFullBody}) widget->Show(false, false);
    BindButtons();
    SetBtnSaveVisible(false);
    screen.Get("BtnChangeBackGround")->SetActive(GameScreens::Exists("PhotoBackgroundUI"));
    ShowLamps(GameControl::I()->PlayStepNumber == StepType::Makeup);
    ShowWayOut(true);
    ShowDiamonds();
    HideStepHeader();
    screen.gameObject->AddComponent<AtQuit>()->pay = [] { TakeReward(StepReward); };
}

void PlayControls::BindButtons() {
    struct Press {
        const char* button;
        void (*action)(MainUI& screen);
    };
    static constexpr Press presses[] = {
        {"BtnSetting", [](MainUI&) { GameScreens::Open("SettingUI"); }},
        {"BtnHome", [](MainUI& screen) { screen.controls.GoHome(); }},
        {"BtnNextStep", [](MainUI& screen) { screen.controls.LeaveSmallStep(&GameControl::NextSmallStep); }},
        {"BtnBackOff", [](MainUI& screen) { screen.controls.LeaveSmallStep(&GameControl::BackOffSmallStep); }},
        {"BtnSave", [](MainUI& screen) { screen.controls.SaveAndSwitchProcess(StepReward); }},
        {"BtnOldSave", [](MainUI& screen) { screen.controls.SaveAndSwitchProcess(StepReward); }},
        {"BtnShutter", [](MainUI& screen) { screen.photoPhase.PressShutter(); }},
        {"BtnChangeBackGround", [](MainUI& screen) { screen.photoPhase.OpenPhotoBackground(); }},
        {"HaveATryBtn", [](MainUI& screen) { screen.photoPhase.GoOnWithFullBody(); }},
        {"BtnFullBodyStep", [](MainUI& screen) { screen.photoPhase.GoOnWithFullBody(); }},
        {"BackgroundNextStep", [](MainUI& screen) { screen.dressUp.OnClickBackgroundNextStep(); }},
        {"BtnBodyPreview", [](MainUI& screen) { screen.dressUp.OnClickBtnBodyPreview(); }},
        {"BtnBackFullBody", [](MainUI& screen) { screen.dressUp.OnClickBtnBackFullBody(); }},
        {"BtnScrollUp", [](MainUI& screen) { screen.lists.SetMakeupNewScrollViewVisible(true); }},
        {"BtnScrollDown", [](MainUI& screen) { screen.lists.SetMakeupNewScrollViewVisible(false); }},
    };
    for (auto& press : presses) {
        UIExtension::AddClick(screen.Get<Button>(press.button), [&press, this] {
            PlayClickSound();
            press.action(screen);
        });
    }
    screen.Get<Tools::UIVideoBtn>("BtnDoubleGetReward")->AddVideoPlayCallBack([this](bool isWatched) {
        if (isWatched) return SaveAndSwitchProcess(2 * StepReward);
        TipControl::I()->ShowTip("Common.GetFalse");
    });
}

// The player rubs on at what is done: the arrow jumps, and the customer looks there. Who doesn't see it is led on.
void PlayControls::PointAtNext() {
    if (!next.IsShown() || screen.Get("MakeupScrollView")->IsActive()) return;
    constexpr int Hints = 3;
    constexpr double Admiration = 2; // seconds for what was made
    if (hints++ == 0) firstHintAt = Time::Now();
    if (hints > Hints && Time::Now() - firstHintAt > Admiration) return LeaveSmallStep(&GameControl::NextSmallStep);
    next.Jump();
    screen.customer.EyesFollowFinger(Application::ScreenSize().x);
    screen.DoStartCoroutine(0.8f, [this] { screen.customer.EyePositionReset(); });
}

// What the buttons do

void PlayControls::GoHome() {
    TakeReward(StepReward); // the finished step is kept, and so are its diamonds
    SendTrigger(NOTFICTION::GAME_GO_HOME);
    CustomReportManager::Instance().ReportStepLeft();
    GameScreens::Change([] {
        TakeReward(StepReward); // what was painted may have filled in by itself meanwhile
        GameScreens::Open("CharacerReadyUI");
    });
}

void PlayControls::LeaveSmallStep(void (GameControl::*to)()) {
    // Where the next step begins at once, the button is back for a second tap, which must not skip that step.
    constexpr double Impatience = 0.6;
    if (Time::Now() - leftStepAt < Impatience) return;
    leftStepAt = Time::Now();
    hints = 0;
    back.Show(false, true);
    next.Show(false, true);
    SetBtnSaveVisible(false);
    SetMakeupProgressSliderVisible(false);
    screen.lists.SetMakeupScrollViewVisible(false);
    screen.tool.RemoveMakeupMaterial();
    screen.tool.RemoveMakeupAction();
    (GameControl::I().Get()->*to)();
}

bool PlayControls::HasReward() { return ABTest::GetChildMixClothOpenType() != 0; }

// A video may end after another way on was taken.
bool PlayControls::TakeReward(int diamonds) {
    const auto game = GameControl::I();
    if (!std::exchange(game->IsRewardDue, false)) return false;
    if (HasReward()) game->AddDiamonds(diamonds);
    return true;
}

void PlayControls::SaveAndSwitchProcess(int diamonds) {
    if (!TakeReward(diamonds)) return;
    back.Show(false, true);
    next.Show(false, true);
    SetBtnSaveVisible(false);
    GameControl::I()->SwitchMakeupProcess();
}

void PlayControls::ShowWayOut(bool isShown) {
    for (const char* name : {"BtnHome", "Bottom"}) screen.Get(name)->SetActive(isShown);
    screen.Get("DiamondBg")->SetActive(isShown && HasReward());
}

void PlayControls::ShowLamps(bool areShown) {
    for (const char* name : {"Lamps", "Lights"}) screen.Get(name)->SetActive(areShown);
}

// The family's clothes come with a second button, for a video.
void PlayControls::SetBtnSaveVisible(bool isVisible) {
    screen.Get("ContinueParent")->SetActive(isVisible && HasReward());
    screen.Get("BtnOldSave")->SetActive(isVisible && !HasReward());
    screen.Get("Shine")->SetActive(isVisible);
    screen.mirror.Show(isVisible);
}

void PlayControls::ShowDiamonds() {
    screen.Get<Text>("DiamondTxt")->text = std::to_string(GameControl::I()->GetDiamondsNum());
}

// The row of the small steps

void PlayControls::HideStepHeader() {
    if (screen.IsDisposed()) return;
    for (const char* name : {"StepValue", "MakeupDescribe", "MakeupProgress"}) screen.Get(name)->SetActive(false);
}

void PlayControls::SetMakeupProgress() {
    if (screen.IsDisposed()) return;
    HideStepHeader();
    const auto game = GameControl::I();
    if (game->CurGameState == GameState::End || !game->BigStep) return;
    screen.Get("Progress")->SetActive(game->BigStep->bigProcess != BigStepStruct::FullBodyClothes);
    screen.Get("MakeupProgress")->SetActive(true);
    const auto cells = screen.Get("StepProgress"), joints = screen.Get("ProgressBar");
    const int count = game->BigStep->smallStepCount();
    for (int i = 0; i < cells->ChildCount(); ++i) cells->Child(i)->SetActive(i < count);
    for (int i = 0; i < joints->ChildCount(); ++i) {
        joints->Child(i)->SetActive(i + 1 < count);
        joints->Child(i)->ChildAt("ProgressBar")->SetActive(false);
    }
}

void PlayControls::UpdateMakeupProgress(int smallStep) {
    if (screen.IsDisposed()) return;
    const auto& bigStep = *GameControl::I()->BigStep;
    if (bigStep.bigProcess == BigStepStruct::FullBodyClothes) return; // the row is hidden, and clothes have no signs
    const auto cells = screen.Get("StepProgress"), joints = screen.Get("ProgressBar");
    const int current = smallStep - 1;
    for (int i = 0; i < std::min(cells->ChildCount(), bigStep.smallStepCount()); ++i) {
        const auto cell = cells->Child(i), step = cell->ChildAt("Step");
        const bool isCurrent = i == current;
        const int process = bigStep.smallStepList[size_t(i)].smallProcess;
        UIExtension::SetSprite(cell->GetComponent<Image>(), isCurrent ? "NormalStepBg2" : "NormalStepBg3",
                               UIAtlasName::UIAtlas_Main);
        UIExtension::SetSprite(step->GetComponent<Image>(),
                               Format("{0}_{1}{2}", bigStep.bigProcess, process, isCurrent ? "_1" : ""),
                               UIAtlasName::UIAtlas_Main, true);
        step->SetActive(i >= current);
        cell->ChildAt("CheckMark")->SetActive(i < current);
        const float scale = isCurrent ? 1.2f : 1;
        cell->SetLocalScale({scale, scale, scale});
    }
    for (int i = 0; i < joints->ChildCount(); ++i) joints->Child(i)->ChildAt("ProgressBar")->SetActive(i + 1 < current);
}

void PlayControls::SetMakeupProgressSliderVisible(bool isVisible) {
    const auto slider = screen.Get<Slider>("MakeupProgressSlider");
    slider->SetValue(0);
    slider->sceneObject->SetActive(isVisible);
}

void PlayControls::PlayCompleteEffect(bool isShown) { screen.Get("CompleteEffect")->SetActive(isShown); }

} // namespace Velmira2::UI::MainMenu
