#include "screens/family/family_choice_ui.h"

#include "engine/motion/animation.h"
#include "engine/system/time.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/base/video_button.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/tables/channel_model.h"
#include "play/common/figure.h"
#include "play/common/picture.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/sdk/sdk_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Tools::UIVideoBtn;

DEFINE_TYPE(FamilyChoiceUI)

namespace {

struct ParentPlace {
    const char *bed, *picture, *light, *onWheel, *flight;
    int restartVideo;
    float lightTime;
};
constexpr ParentPlace Places[] = {{"MotherBed", "MotherImg", "MotherLight", "BgWomen", "to_mother", 3001, 1.2f},
                                  {"FatherBed", "FatherImg", "FatherLight", "BgMan", "to_father", 3002, 1}};
const ParentPlace& PlaceOf(GenderType gender) { return Places[int(gender)]; }

} // namespace

FamilyChoiceUI::FamilyChoiceUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void FamilyChoiceUI::InitializeLater() {
    CustomReportManager::Instance().FamilyClickEnterChildProgress(); // counts this visit

    static constexpr Click<FamilyChoiceUI> clicks[] = {
        {"BtnClose", &FamilyChoiceUI::OnCloseClick},
        {"BtnDraw", &FamilyChoiceUI::StartDraw},
        {"BtnNext", &FamilyChoiceUI::OnNextClick},
        {"BtnGoMake", &FamilyChoiceUI::OnGoMakeClick},
    };
    BindClicks(this, clicks);
    UIExtension::AddClick(Get<UIVideoBtn>("BtnReStart"), PlayClickSound);
    Get<UIVideoBtn>("BtnReStart")->AddVideoPlayCallBack([this](bool isWatched) { OnRestartVideoPlayed(isWatched); });
    Get<UIVideoBtn>("BtnDrawVideo")->AddVideoPlayCallBack([this](bool isWatched) { OnDrawVideoPlayed(isWatched); });

    const bool costsVideo = SDKExtension::IsOpen(SDKOpenFunction::AdsVideo) &&
                            ABTest::GetChildMixClothOpenType() == int(ChildMixClothOpenType::Video) &&
                            GameControl::I()->makeupModel->StartMixRandomTimes() >= 2;
    Get("BtnDraw")->SetActive(!costsVideo);
    Get("BtnDrawVideo")->SetActive(costsVideo);
}

void FamilyChoiceUI::CloseBefore() {
    BaseUI::CloseBefore();
    spinSequence.Kill();
}

void FamilyChoiceUI::Play(const char* clip, int layer) { gameObject->GetComponent<Animator>()->Play(clip, layer); }

// The wheel

void FamilyChoiceUI::OnDrawVideoPlayed(bool isWatched) {
    if (isWatched) StartDraw();
}

void FamilyChoiceUI::OnRestartVideoPlayed(bool isWatched) {
    if (!Get<UIVideoBtn>("BtnReStart")->IsActiveAndEnabled()) return; // it came late: the wheel turns, or is gone
    if (!isWatched) return TipControl::I()->ShowTip("Child.NeedWatchAll");
    CustomReportManager::Instance().FamilyRandomParentProgress(curGender, ParentRandomStepType::Restart);
    SpinTurntable();
}

void FamilyChoiceUI::StartDraw() {
    for (auto* button : {"BtnDrawVideo", "BtnClose", "BtnDraw"}) Get(button)->SetActive(false);
    CustomReportManager::Instance().FamilyRandomParentProgress(curGender, ParentRandomStepType::Start);
    Get<UIVideoBtn>("BtnReStart")->ResetVideoBtnData(PlaceOf(curGender).restartVideo);
    for (auto* button : {"BtnReStart", "BtnNext"}) Get(button)->SetActive(true);
    SpinTurntable();
}

void FamilyChoiceUI::SetWheelButtonsEnabled(bool isEnabled) {
    Get<Button>("BtnNext")->SetEnabled(isEnabled);
    Get<Button>("BtnReStart")->SetEnabled(isEnabled);
    Get<Animator>("BtnParent")->Play(isEnabled ? "drawn" : "turning");
}

// Who comes is settled before the wheel moves.
void FamilyChoiceUI::SpinTurntable() {
    SetWheelButtonsEnabled(false);
    const ParentWheel wheel(curGender, family.MotherId);
    const auto* drawn = wheel.Draw();
    if (drawn) DrawnId(curGender) = drawn->ID;

    struct Turns {
        float degrees, seconds;
    };
    const Turns turns[] = {
        {180, 0.3f}, {360, 0.2f}, {360, 0.2f}, {360, 0.2f}, {360, 0.2f}, {180, 0.2f}, {wheel.StopAngle(drawn), 0.5f}};
    const auto turntable = Get("Turntable");
    turntable->SetLocalEuler({});
    OnWheelTurned(wheel.SegmentAngle());
    if (winner) winner->SetActive(true);
    Play("spin", 1);
    spinSequence = Sequence();
    spinSequence.OnUpdate([this, segment = wheel.SegmentAngle()] { OnWheelTurned(segment); });
    for (auto& [degrees, seconds] : turns) {
        spinSequence.Append(Tweens::Rotate(turntable, {0, 0, degrees}, seconds, Turn::Relative).SetEase(Ease::Linear));
    }
    spinSequence.Call([this] { OnSpinComplete(); });
}

// Nobody hangs upside down, and each border between two faces flicks the pointer.
void FamilyChoiceUI::OnWheelTurned(float segment) {
    const float angle = Get("Turntable")->LocalEuler().z;
    const auto faces = Get(PlaceOf(curGender).onWheel);
    for (int i = 1; i < faces->ChildCount(); ++i) faces->Child(i)->SetLocalEuler({0, 0, -angle});
    const int border = int(angle / segment);
    if (std::exchange(lastBorder, border) == border) return;
    Play("flick", 2);
    if (const double now = Time::Now(); now - lastTick > 0.06) {
        lastTick = now;
        PlaySound(AudioParams::TICK);
    }
}

void FamilyChoiceUI::OnSpinComplete() {
    SetWheelButtonsEnabled(true);
    Get(PlaceOf(curGender).picture)->SetActive(false);
    Picture::Show(Get(PlaceOf(curGender).picture), "Family/" + std::to_string(DrawnId(curGender)) + ".png",
                  [self = Ptr<FamilyChoiceUI>(this), gender = curGender] { self->ShowDrawnParent(gender); });
}

void FamilyChoiceUI::ShowDrawnParent(GenderType gender) {
    const auto& place = PlaceOf(gender);
    Get(place.bed)->SetActive(true);
    FlyFromWheel(gender);
    const auto light = Get<SpriteRenderer>(place.light);
    lightSequence.Kill();
    light->color.a = 1;
    light->sceneObject->SetActive(true);
    lightSequence = Sequence()
                        .Interval(0.5f)
                        .Call([picture = Get(place.picture)] {
                            if (picture) picture->SetActive(true);
                        })
                        .Interval(place.lightTime - 0.5f)
                        .Append(Tweens::Alpha(light, 0, 1))
                        .Call([light] { light->sceneObject->SetActive(false); });
}

// The drawn face jumps out of its circle, which stays empty until the next turn, and into its card.
void FamilyChoiceUI::FlyFromWheel(GenderType gender) {
    const auto& place = PlaceOf(gender);
    winner = Get(place.onWheel)->ChildAt("Head" + std::to_string(DrawnId(gender)));
    if (!winner) return;
    const auto picture = [](Ref<SceneObject> head) { return head->ChildAt("Picture")->GetComponent<Image>(); };
    picture(Get("Winner")->ChildAt("Head"))->sprite = picture(winner)->sprite;
    winner->SetActive(false);
    Play(place.flight, 3);
    PlaySound(AudioParams::CHANGE_CLOTHES);
}

void FamilyChoiceUI::OnNextClick() {
    CustomReportManager::Instance().FamilyRandomParentProgress(curGender, ParentRandomStepType::Next);
    if (curGender == GenderType::Man) {
        Get("BtnParent")->SetActive(false);
        RevealBaby();
        return;
    }
    Get("BgWomen")->SetActive(false);
    Get("BgMan")->SetActive(true);
    for (auto* button : {"BtnNext", "BtnReStart"}) Get(button)->SetActive(false);
    curGender = GenderType::Man;
    StartDraw();
}

// The baby

// "leave" shows it all, and tells when there is something to hear.
void FamilyChoiceUI::RevealBaby() {
    const std::string baby =
        std::to_string(ParentRandomSystemManager::Instance().GetBabyIdByParentId(family.MotherId, family.FatherId));
    LoadFigure("Character_c00" + baby, Get("ChildRoot"), {}, 22,
               [self = Ptr<FamilyChoiceUI>(this)](Ref<SceneObject> loaded) { self->figure = loaded; });
    Picture::Show(Get("BabyImg"), "Family/baby_" + baby + ".png");
    gameObject->GetComponent<Animator>()->onEvent.Add(
        [self = Ptr<FamilyChoiceUI>(this)](const std::string& what) { self->OnRevealed(what); });
    Play("leave", 1);
}

void FamilyChoiceUI::OnRevealed(const std::string& what) {
    if (what == "float") PlaySound(AudioParams::FLOAT_DOWN);
    if (what == "ring") PlaySound(AudioParams::ALARM);
    if (what != "cheer") return;
    PlaySound(AudioParams::STEP_FINISH);
    if (figure) figure->GetComponent<Animator>()->Play("cheer");
}

// The ways out

void FamilyChoiceUI::OnGoMakeClick() { GameScreens::Replace(Ptr<FamilyChoiceUI>(this), "FamilyMixUI", {family}); }

void FamilyChoiceUI::OnCloseClick() {
    CustomReportManager::Instance().ChildStepBackToLodingProgress(ChildBackToLoadingType::Random);
    GameScreens::Replace(Ptr<FamilyChoiceUI>(this), "LoadingUI");
}

} // namespace Velmira2::UI::MainMenu
