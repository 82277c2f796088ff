// Steps in which the player paints a part of the character in, or rubs it away, through a mask.

#include "engine/system/log.h"
#include "game/play/game_control.h"
#include "game/play/scratch_surface.h"
#include "resources/bundles/res_load_helper.h"

namespace Velmira2 {

using namespace GameFrame;

namespace {

ScratchSurface& Mask() { return *ScratchSurface::Instance; }

void CloseSurface() {
    Mask().ClearScratchCardSurface(true);
    Mask().SetScratchSurfaceSpriteVisible(false);
}

struct PaintedStep {
    Step step;
    void (*finish)(GameControl& game, const PaintedStep& step);
    const char* part = nullptr; // under the mask, before the start
    ScratchMode mode = ScratchMode::Restore;
    const char* brush = nullptr; // another than the usual one
};

void End(GameControl& game) {
    CloseSurface();
    game.mainUI->SetMakeupProgressSliderVisible(false);
    game.FinishSmallStep();
}

void FinishPart(GameControl& game, const PaintedStep& step) {
    Look::SetBodyPartVisible(step.part, true, game.look.figure);
    End(game);
}

// Painted on the left first, then on the right. The choice is kept once both sides are done.
void FinishSide(GameControl& game, const PaintedStep& step) {
    const auto side = std::exchange(game.curOperateDirection, OperateDirection::None);
    if (side == OperateDirection::None) return;
    CloseSurface();
    game.mainUI->SetMakeupProgressSliderVisible(false);
    game.mainUI->FinishSide(step.step, side);
    if (side == OperateDirection::Left) return game.mainUI->StartStep(step.step, OperateDirection::Right);
    if (const auto type = MaterialOf(step.step); type != MakeupMaterialType::None)
        game.BigStep->AddUseMakeupMaterial(int(type), game.look.worn[type]);
    game.mainUI->UpdateCharacterPosition([] {
        GameControl::I()->mainUI->EyePositionReset();
        GameControl::I()->FinishSmallStep();
    });
}

// The mask is on; a finger peels it off, which ends in "Finish_SpriteCard_Drag".
void FinishFacialMask(GameControl& game, const PaintedStep&) {
    CloseSurface();
    Mask().SetScratchSurfaceSpriteSortingOrder(3000);
    Look::SetBodyPartVisible("facebase", false, game.look.figure);
    game.mainUI->RemoveMakeupMaterial();
    game.mainUI->AddFacialMaskFingerSlide();
}

void FinishBeard(GameControl& game, const PaintedStep&) {
    Mask().FillScratchCardSurface(true);
    Look::SetBodyPartVisible("beard", false, game.look.figure);
    game.mainUI->RemoveMakeupMaterial();
    game.FinishSmallStep();
}

void FinishFaceWash(GameControl& game, const PaintedStep&) { End(game); }

void FinishTrowelling(GameControl& game, const PaintedStep& step) {
    game.mainUI->FinishFoundationTrowellingEvent();
    game.LoadBrushTexture("Brush_1.png");
    FinishPart(game, step);
}

void FinishNoseShadow(GameControl& game, const PaintedStep& step) {
    Look::SetBodyPartVisible("noseshadow_01", false, game.look.figure);
    FinishPart(game, step);
}

void FinishLip(GameControl& game, const PaintedStep&) {
    const int lip = game.look.worn[MakeupMaterialType::Lip];
    Look::SetBodyPartVisible("lip/lip_" + std::to_string(lip), true, game.look.figure);
    game.mainUI->SetMakeupScrollViewVisible(false);
    game.BigStep->AddUseMakeupMaterial(int(MakeupMaterialType::Lip), lip);
    End(game);
}

constexpr PaintedStep PaintedSteps[] = {
    {Step::FacialMask, FinishFacialMask, "mask"},
    {Step::Beard, FinishBeard, "beard", ScratchMode::Erase},
    {Step::ShaveEyebrow, FinishSide},
    {Step::FaceWash, FinishFaceWash},
    {Step::Trowelling, FinishTrowelling, "base_01", ScratchMode::Restore, "Brush_2.png"},
    {Step::LoosePowder, FinishPart, "blush_01"},
    {Step::NoseShadow, FinishNoseShadow, "noseshadow"},
    {Step::NoseHighlight, FinishPart, "noseshadow_01"},
    {Step::EyeShadow, FinishSide},
    {Step::Eyeline, FinishSide},
    {Step::Eyebrow, FinishSide},
    {Step::Lip, FinishLip},
    {Step::FaceMakeup, FinishSide},
};

const PaintedStep* FindPainted(Step step) {
    const auto* found = std::ranges::find(PaintedSteps, step, &PaintedStep::step);
    return found == std::end(PaintedSteps) ? nullptr : found;
}

} // namespace

bool GameControl::IsPainted(Step step) { return FindPainted(step) != nullptr; }

void GameControl::StartTool(Step step) {
    const auto start = [step] { I()->mainUI->StartStep(step, OperateDirection::Left); };
    const auto* painted = FindPainted(step);
    if (!painted || !painted->part) return start();
    if (painted->brush) LoadBrushTexture(painted->brush);
    InitScratchCardSprite(painted->part, painted->mode, start);
}

void GameControl::StartFoundationLoosePowder2() {
    InitScratchCardSprite("Bloom", ScratchMode::Restore,
                          [] { I()->mainUI->StartStep(Step::LoosePowder, OperateDirection::Left); });
}

void GameControl::InitScratchCardSprite(const std::string& partPath, ScratchMode mode, Action ready) {
    const auto part = Look::GetBodyPart(partPath, look.figure);
    if (!part) {
        Engine::Log::Error("bodyPartTrans == null");
        return;
    }
    const auto picture = part->GetComponent<SpriteRenderer>();
    if (!picture || !picture->sprite) return;
    if (const auto* row = CurMakeupStepParamConfig()) {
        Mask().SetBrushSize(row->BrushSize);
        Mask().SetBrushCompleteRatio(row->BrushCompleteRatio);
    }
    Mask().SetScratchSurfaceSprite(picture);
    if (mode == ScratchMode::Erase) part->SetActive(false); // the mask shows it from now on
    Mask().SetScratchMode(mode);
    if (mode == ScratchMode::Erase)
        Mask().ClearScratchCardSurface(true);
    else
        Mask().FillScratchCardSurface(true);
    mainUI->DoStartCoroutine(mainUI->SetScratchArea(picture, std::move(ready)));
}

void GameControl::LoadBrushTexture(const std::string& name) {
    ResLoadHelper::LoadTexture(name, [](Ptr<ResourcesInfo> loaded) {
        const auto stamp = loaded ? loaded->mainObject.As<Texture>() : nullptr;
        if (stamp && ScratchSurface::Instance) ScratchSurface::Instance->SetEraseTexture(stamp);
    });
}

void GameControl::OnFinishScratch(const Args&) {
    CanScratch = false;
    if (!mainUI || !Mask().FinishSurface()) return;
    mainUI->SetScratchAreaVisible(false);
    if (const auto* painted = FindPainted(CurStep())) painted->finish(*this, *painted);
}

void GameControl::OnStartOpenFaceMask(const Args&) {
    if (mainUI && IsInPlay(Step::FacialMask)) mainUI->RemoveMakeupMaterial();
}

void GameControl::OnFinishSpriteCardDrag(const Args&) {
    if (!mainUI || !IsInPlay(Step::FacialMask)) return;
    mainUI->SetFaceMaskVisible(false);
    FinishSmallStep();
}

} // namespace Velmira2
