#include "play/makeup/eye_steps.h"

#include "game/base/game_consts.h"
#include "game/play/game_helper.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/painted_material.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

using Material = MakeupMaterialType;

struct PaintedEyePart : PaintedMaterial {
    const char* finished; // what she wears of it, as `part`
    bool isOnLid = false; // the eye is closed for it, and its line gone
    bool isUnderLashes = false;
};

namespace {

constexpr PaintedEyePart Shadow{{Material::EyeShadow, "eyeshadow", "eyeshadow/eyeshadow_close_{0}_{1}", "EyeShadow"},
                                "eyeshadow/eyeshadow_open_{0}_{1}",
                                true,
                                true};
constexpr PaintedEyePart Line{
    {Material::Eyeline, "eyeline", "eyeline/eyeline_{0}_{1}", "Eyeline"}, "eyeline/eyeline_{0}_{1}", false, true};
constexpr PaintedEyePart Eyebrow{{Material::Eyebrow, "eyebrow", "eyebrow/eyebrow_{0}_{1}", "Eyebrow", true, true},
                                 "eyebrow/eyebrow_{0}_{1}"};

constexpr const char* BothEyes[] = {"l", "r"};

int& Worn(Material type) { return GameControl::I()->look.worn[type]; }

} // namespace

// Chosen at once

void EyeSteps::Start() {
    for (auto* side : BothEyes) SetPainted(Shadow, side, false); // from a step that was left in its middle
    screen.lists.ShowStepMaterialList();
}

void EyeSteps::StartEyeColor() { Start(); }
void EyeSteps::StartEyelash() { Start(); }

void EyeSteps::selectEyeColorMaterialItem(MakeupItem& item) {
    screen.controls.next.Show(true, true);
    GameHelper::Vibrate(200, 1);
    PlaySound(AudioParams::CHANGE_CLOTHES);
    screen.customer.Feel("wow");
    Worn(Material::EyeColor) = item.makeupItemIndex;
    screen.customer.HideChildren("eye");
    for (auto* side : BothEyes) screen.customer.ShowPart(Format("eye/eye_{0}_{1}", item.makeupItemIndex, side), true);
    GameControl::I()->BigStep->AddUseMakeupMaterial(int(Material::EyeColor), item.makeupItemIndex);
}

void EyeSteps::changeEyelashMaterialItem(MakeupItem& item) {
    int& lashes = Worn(Material::Eyelash);
    if (lashes == item.makeupItemIndex) return;
    PlaySound(AudioParams::CHANGE_CLOTHES);
    screen.controls.next.Show(true, true);
    for (auto* side : BothEyes) ShowLashes(side, false);
    lashes = item.makeupItemIndex;
    for (auto* side : BothEyes) ShowLashes(side, true);
    screen.customer.Feel("wow");
    GameControl::I()->BigStep->AddUseMakeupMaterial(int(Material::Eyelash), lashes);
}

void EyeSteps::ShowLashes(const char* side, bool isShown) {
    for (auto* lid : {"up", "down"}) {
        screen.customer.ShowPart(Format("eyelash/eyelash_{0}_{1}_{2}", lid, Worn(Material::Eyelash), side), isShown);
    }
}

// Painted

void EyeSteps::selectPaintedMaterialItem(MakeupItem& item) {
    const auto type = item.makeupMaterialType;
    const auto& part = type == Material::EyeShadow ? Shadow : type == Material::Eyeline ? Line : Eyebrow;
    if (part.Index() == item.makeupItemIndex) return;
    SetPainted(part, "r", false);
    part.Choose(screen, item);
    SetPainted(part, "l", true);
}

// What lies over a part makes room while it is painted.
void EyeSteps::SetPainted(const PaintedEyePart& part, const char* side, bool isPainted) {
    if (part.isUnderLashes) ShowLashes(side, !isPainted);
    if (!part.isOnLid) return;
    screen.customer.ShowPart(Line.PartOn(side), !isPainted);
    screen.customer.ShowPart(Format("eyeclose/eyeclose_{0}", side), isPainted);
    screen.customer.ShowPart("double", !isPainted);
}

void EyeSteps::Finish(const PaintedEyePart& part, const char* side) {
    SetPainted(part, side, false);
    screen.customer.ShowPart(part.PartOn(side), false);
    screen.customer.ShowPart(Format(part.finished, part.Index(), side), true);
}

void EyeSteps::StartRight(const PaintedEyePart& part) {
    part.PaintRightSide(screen);
    SetPainted(part, "r", true);
}

void EyeSteps::FinishRight(const PaintedEyePart& part) {
    screen.lists.SetMakeupScrollViewVisible(false);
    Finish(part, "r");
}

void EyeSteps::StartEyeShadow() { Start(); }
void EyeSteps::SetLeftEyeShadow() { Finish(Shadow, "l"); }
void EyeSteps::StartRightEyeShadow() { StartRight(Shadow); }
void EyeSteps::SetRightEyeShadow() { FinishRight(Shadow); }

void EyeSteps::StartEyeLine() { Start(); }
void EyeSteps::SetLeftEyeLine() { Finish(Line, "l"); }
void EyeSteps::StartRightEyeLine() { StartRight(Line); }
void EyeSteps::SetRightEyeLine() { FinishRight(Line); }

void EyeSteps::StartEyebrow() { Start(); }
void EyeSteps::SetLeftEyebrow() { Finish(Eyebrow, "l"); }
void EyeSteps::StartRightEyebrow() { StartRight(Eyebrow); }
void EyeSteps::SetRightEyebrow() { FinishRight(Eyebrow); }

} // namespace Velmira2::UI::MainMenu
