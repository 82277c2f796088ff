#include "play/makeup/cleansing_steps.h"

#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/scratch_surface.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/scratch/face_peel.h"
#include "play/makeup/touch/component_press.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

// Pimples

struct CleansingSteps::Treatment {
    const char *tool, *pimple; // clips
    const Treatment* next;
};

namespace {
constexpr const char* PimplePoints = "FaceAcne";
} // namespace

void CleansingSteps::StartFaceAcne() {
    RemovePimples();
    LoadPimple(0);
}

// One after the other, and the tweezers above them all.
void CleansingSteps::LoadPimple(int index) {
    static constexpr Treatment heal{"Loop2", "Loop2", nullptr}, squeeze{"Loop", "Loop1", &heal};
    const auto places = screen.customer.Part("faceacne");
    const auto place =
        places && index < screen.touchPoints.Group(PimplePoints)->ChildCount() ? places->Child(index) : nullptr;
    if (!place) {
        screen.tool.Bring("FaceAcneTool", {}, [this] {
            if (GameControl::I()->SmallStep->smallStepNumber == 1) screen.mirror.Reflect(); // so she came
            TreatPimples(squeeze);
        });
        return;
    }
    screen.tool.LoadMakeupMaterial("FaceAcne", {0, 0}, [=, this](float) {
        screen.tool.makeupMaterialObj->SetPosition(place->Position());
        pimples.push_back(screen.tool.makeupMaterialAnim);
        LoadPimple(index + 1);
    });
}

void CleansingSteps::TreatPimples(const Treatment& treatment) {
    screen.tool.isMaterialReady = true;
    screen.touchPoints.Arm(PimplePoints, "faceacne", [this, &treatment](int index, Ref<SceneObject> point) {
        TreatPimple(treatment, index, point);
    });
}

void CleansingSteps::TreatPimple(const Treatment& treatment, int index, Ref<SceneObject> point) {
    const float seconds = screen.tool.GetAnimationDuration(treatment.tool);
    screen.customer.Feel("tickle");
    GameHelper::Vibrate(int64_t(seconds * 1000), 2);
    ShowProgress(seconds);
    screen.tool.WorkOn(point, treatment.tool, [this, &treatment, pimple = pimples.at(size_t(index))] {
        PlaySound(AudioParams::ACNE_BROKEN);
        const auto track = pimple ? pimple->SetAnimation(0, treatment.pimple, false) : nullptr;
        const auto done = [this, &treatment] {
            PlaySound(AudioParams::ACNE_BROKEN2);
            if (screen.touchPoints.FinishOne()) FinishTreatment(treatment);
        };
        if (track)
            track->complete = done;
        else
            done();
    });
}

// The ring around the tip closes.
void CleansingSteps::ShowProgress(float seconds) {
    const auto ring = screen.tool.makeupMaterialObj->ChildAt("FaceAcneProgress");
    const auto fill = ring ? ring->ChildAt("Fill") : nullptr;
    if (!fill) return;
    ring->SetActive(true);
    const auto image = fill->GetComponent<Image>();
    Tweens::Fill(image, 1, seconds).SetEase(Ease::Linear).OnComplete([ring, image] {
        image->fillAmount = 0;
        ring->SetActive(false);
    });
}

void CleansingSteps::FinishTreatment(const Treatment& treatment) {
    screen.touchPoints.HideTouchComponentList();
    screen.customer.EyePositionReset();
    if (!treatment.next) {
        RemovePimples();
        GameControl::I()->FinishSmallStep();
        return;
    }
    screen.tool.RemoveMakeupMaterial();
    screen.tool.LoadMakeupMaterial("FaceAcneTool", {.playStart = false}, [this, &treatment](float) {
        screen.tool.Play("Start2", false);
        screen.tool.After(screen.tool.GetAnimationDuration("Start2"),
                          [this, &treatment] { TreatPimples(*treatment.next); });
    });
}

void CleansingSteps::RemovePimples() {
    for (auto& pimple : std::exchange(pimples, {})) {
        if (pimple) SceneObject::Destroy(pimple->sceneObject->Parent());
    }
}

// The mask

void CleansingSteps::StartFacialMask() {
    screen.tool.Bring("FacialMask", {}, [this] { screen.tool.EnableToolAndScratch(); });
}

void CleansingSteps::AddFacialMaskFingerSlide() {
    ShowFaceMaskPeel();
    screen.tool.LoadMakeupMaterial("FingerSlide", {0, -100, 100, false}, [this](float) {
        screen.tool.Play("Loop", true);
        screen.Get("FaceMask")->GetComponent<FacePeel>()->glove = screen.tool.makeupMaterialObj;
    });
}

void CleansingSteps::ShowFaceMaskPeel() {
    const auto mask = screen.customer.Part("mask");
    const auto picture = mask ? mask->GetComponent<SpriteRenderer>() : nullptr;
    const auto peel = screen.Get("FaceMask");
    if (!picture || !picture->sprite) return;
    const Vec2 size = picture->sprite->rect.Size();
    peel->SetSizeDelta({2 * size.x, size.y}); // room for what is folded over
    for (auto* side : {"Page15", "Page14"}) {
        const auto page = peel->ChildAt(side)->GetComponent<Image>();
        page->sprite = picture->sprite;
        page->SetNativeSize();
    }
    peel->SetPosition(mask->Position());
    peel->SetLocalPosition(peel->LocalPosition() + Vec3(size.x / 2 * peel->LocalScale().x, 0, 0));
    SetFaceMaskVisible(true);
}

void CleansingSteps::SetFaceMaskVisible(bool isVisible) { screen.Get("FaceMask")->SetActive(isVisible); }

// Beard, face, brows

void CleansingSteps::StartBeard() {
    screen.tool.Bring("Beard", {}, [this] { screen.tool.EnableToolAndScratch(); });
}

void CleansingSteps::StartThinFace() {
    screen.tool.Bring("ThinFace", {0, 120}, [this] {
        const auto area = screen.touchPoints.Group("ThinFace");
        if (const auto face = screen.customer.Part("mask")) area->SetPosition(face->Position());
        area->SetActive(true);
        UIExtension::AddClick(area, [this] { SlimFace(); });
        screen.tool.ShowHintAt(area);
    });
}

void CleansingSteps::SlimFace() {
    const auto area = screen.touchPoints.Group("ThinFace");
    if (!area->IsActive()) return; // a second tap
    area->SetActive(false);
    screen.tool.ShowHintAt(nullptr);
    screen.tool.PutTipOn(area);
    screen.tool.Play("Loop", false, [this] {
        screen.tool.RemoveMakeupMaterial();
        for (auto* before : {"Leanface", "facebase"}) screen.customer.ShowPart(before, false);
        for (auto* after : {"Leanface_01", "facebase_01"}) screen.customer.ShowPart(after, true);
        GameControl::I()->FinishSmallStep();
    });
}

void CleansingSteps::StartShaveEEyebrow() {
    screen.tool.Bring("EyebrowShave", {}, [this] { screen.tool.EnableToolScratchAndSlider(); });
    GameControl::I()->curOperateDirection = OperateDirection::Left;
    GameControl::I()->InitScratchCardSprite("eyebrowcut/eyebrow_l", ScratchMode::Erase, nullptr);
}

void CleansingSteps::StartShaveRightEyebrow() {
    GameControl::I()->curOperateDirection = OperateDirection::Right;
    GameControl::I()->InitScratchCardSprite("eyebrowcut/eyebrow_r", ScratchMode::Erase,
                                            [this] { screen.tool.EnableToolScratchAndSlider(); });
}

void CleansingSteps::SetShaveLeftEyebrow() { screen.customer.ShowPart("eyebrowcut/eyebrow_l", false); }
void CleansingSteps::SetShaveRightEyebrow() { screen.customer.ShowPart("eyebrowcut/eyebrow_r", false); }

// The wash

namespace {

constexpr const char* Foam = "paopao";
constexpr const char* FoamPoints = "FoundationPowder";
constexpr const char* GloveArea = "FoundationTrowelling";
constexpr const char* Soap = "QiPao";
constexpr float RubTime = 4.5f, BubbleTime = 1.5f, FadeTime = 3;

void SetAlpha(const Ref<SceneObject>& part, float alpha) {
    if (const auto picture = part ? part->GetComponent<SpriteRenderer>() : nullptr) picture->color.a = alpha;
}

} // namespace

void CleansingSteps::StartFaceWash() {
    for (auto& fade : std::exchange(bubbles, {})) fade.Kill();
    screen.tool.Bring("FacialCleanser", {}, [this] {
        screen.tool.isMaterialReady = true;
        screen.customer.ShowPart(Foam, true);
        screen.customer.HideChildren(Foam);
        screen.touchPoints.Arm(FoamPoints, Foam, [this](int, Ref<SceneObject> point) { PutFoamOn(point); });
    });
}

void CleansingSteps::PutFoamOn(Ref<SceneObject> point) {
    PlaySound(AudioParams::EXTRUDDE_POWDER);
    screen.tool.WorkOn(point, "Loop", [this, dab = Foam + ("/" + point->name)] {
        SetAlpha(screen.customer.Part(dab), 1);
        screen.customer.ShowPart(dab, true);
        if (!screen.touchPoints.FinishOne()) return;
        screen.tool.RemoveAllMakeupMaterial();
        screen.touchPoints.HideTouchComponentList();
        screen.tool.LoadMakeupMaterial("FaceWashHand", {93, 95, 100, false}, [this](float) { RubFoam(); });
    });
}

void CleansingSteps::RubFoam() {
    screen.customer.Feel("shut"); // no soap in her eyes
    screen.tool.Play("Loop", true);
    HoldGlove(false);
    screen.tool.ShowHintAt(screen.tool.Tip());
    const auto area = screen.touchPoints.Group(GloveArea);
    area->SetPosition(screen.tool.makeupMaterialObj->Position());
    screen.touchPoints.Group(Soap)->SetPosition(area->Position());
    area->SetActive(true);
    const auto press = area->GetOrAddComponent<ComponentPress>();
    press->SetPressParams(
        RubTime,
        [this] {
            PlaySound(AudioParams::PAINT);
            HoldGlove(true);
            screen.touchPoints.Group(Soap)->SetActive(true);
        },
        [this] { HoldGlove(false); },
        [this] {
            screen.customer.ShowPart("facebase", false);
            screen.customer.ShowPart(Foam, false);
        },
        [this, area] {
            area->SetActive(false);
            screen.touchPoints.Group(Soap)->SetActive(false);
            screen.tool.RemoveAllMakeupMaterial();
            screen.tool.After(0.5f, [this] { WipeFoam(); });
        },
        BubbleTime);
    press->SetTapTime(screen.tool.GetAnimationDuration("Loop")); // to and fro
    press->SetComponentCanPress(true);
}

// The bubbles grow only while the player holds it.
void CleansingSteps::HoldGlove(bool isHeld) {
    if (screen.tool.materialTrack) screen.tool.materialTrack->timeScale = isHeld ? 1 : 0;
    for (auto& fade : bubbles) isHeld ? fade.Play() : fade.Pause();
}

void CleansingSteps::OnWashFaceBubbleStart() {
    const auto fade = [this](const std::string& part, float to) {
        const auto object = screen.customer.Part(part);
        const auto picture = object ? object->GetComponent<SpriteRenderer>() : nullptr;
        if (picture) bubbles.push_back(Tweens::Alpha(picture, to, FadeTime));
    };
    screen.customer.ShowPart("wash", true);
    SetAlpha(screen.customer.Part("wash"), 0);
    fade("wash", 1);
    for (auto* dab : {"paopao/foundation01", "paopao/foundation02"}) fade(dab, 0);
}

void CleansingSteps::ClearAway() {
    RemovePimples();
    SetFaceMaskVisible(false);
    for (const char* dabs : {Foam, "foundation"}) screen.customer.ShowPart(dabs, false);
}

void CleansingSteps::WipeFoam() {
    for (auto& fade : std::exchange(bubbles, {})) fade.Complete();
    screen.tool.LoadMakeupMaterial("FaceSponge", {.playStart = false},
                                   [this](float) { screen.tool.EnableToolAndScratch(); });
    GameControl::I()->InitScratchCardSprite("wash", ScratchMode::Erase, nullptr);
    screen.controls.SetMakeupProgressSliderVisible(true);
}

} // namespace Velmira2::UI::MainMenu
