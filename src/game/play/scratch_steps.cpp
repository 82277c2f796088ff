// Steps in which the player paints a part of the character in, or rubs it away, through a mask.

#include "engine/base/log.h"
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

// Painted on the left first, then on the right. The choice is kept once both sides are done.
struct TwoSidedTool {
    Step step;
    void (PlayScreen::*finishLeft)();
    void (PlayScreen::*startRight)();
    void (PlayScreen::*finishRight)();
    MakeupMaterialType material;
    bool hasSlider, movesEyes;
};

constexpr TwoSidedTool TwoSidedTools[] = {
    {Step::EyeShadow, &PlayScreen::SetLeftEyeShadow, &PlayScreen::StartRightEyeShadow, &PlayScreen::SetRightEyeShadow,
     MakeupMaterialType::EyeShadow, false, false},
    {Step::Eyeline, &PlayScreen::SetLeftEyeLine, &PlayScreen::StartRightEyeLine, &PlayScreen::SetRightEyeLine,
     MakeupMaterialType::Eyeline, false, true},
    {Step::Eyebrow, &PlayScreen::SetLeftEyebrow, &PlayScreen::StartRightEyebrow, &PlayScreen::SetRightEyebrow,
     MakeupMaterialType::Eyebrow, true, true},
    {Step::FaceMakeup, &PlayScreen::SetLeftFaceMakeup, &PlayScreen::StartRightFaceMakeup,
     &PlayScreen::SetRightFaceMakeup, MakeupMaterialType::FaceMakeup, false, false},
};

void FinishSide(GameControl& game, const TwoSidedTool& tool) {
    PlayScreen& screen = *game.mainUI;
    const auto side = std::exchange(game.curOperateDirection, OperateDirection::None);
    if (side == OperateDirection::None) return;
    CloseSurface();
    if (tool.hasSlider) screen.SetMakeupProgressSliderVisible(false);
    if (side == OperateDirection::Left) {
        (screen.*tool.finishLeft)();
        (screen.*tool.startRight)();
        return;
    }
    (screen.*tool.finishRight)();
    game.BigStep->AddUseMakeupMaterial(int(tool.material), game.worn[tool.material].index);
    screen.UpdateCharacterPosition([movesEyes = tool.movesEyes] {
        if (movesEyes) GameControl::I()->mainUI->EyePositionReset();
        GameControl::I()->FinishSmallStep();
    });
}

void FinishShavedBrow(GameControl& game) {
    const auto side = std::exchange(game.curOperateDirection, OperateDirection::None);
    if (side == OperateDirection::None) return;
    const bool isLeft = side == OperateDirection::Left;
    CloseSurface();
    game.mainUI->SetMakeupProgressSliderVisible(false);
    if (isLeft) {
        GameControl::SetShaveLeftEyebrow(game.characterModelTrans);
        game.mainUI->StartShaveRightEyebrow();
        return;
    }
    GameControl::SetShaveRightEyebrow(game.characterModelTrans);
    game.mainUI->UpdateCharacterPosition([] {
        GameControl::I()->mainUI->EyePositionReset();
        GameControl::I()->FinishSmallStep();
    });
}

// The mask is on; a finger peels it off, which ends in "Finish_SpriteCard_Drag".
void FinishFacialMask(GameControl& game) {
    CloseSurface();
    Mask().SetScratchSurfaceSpriteSortingOrder(3000);
    GameControl::SetBodyPartVisible("facebase", false, game.characterModelTrans);
    game.mainUI->RemoveMakeupMaterial();
    game.mainUI->AddFacialMaskFingerSlide();
}

void FinishBeard(GameControl& game) {
    Mask().FillScratchCardSurface(true);
    GameControl::SetBodyPartVisible("beard", false, game.characterModelTrans);
    game.mainUI->RemoveMakeupMaterial();
    game.FinishSmallStep();
}

void FinishFaceWash(GameControl& game) {
    CloseSurface();
    game.FinishSmallStep();
    game.mainUI->SetMakeupProgressSliderVisible(false);
}

void FinishTrowelling(GameControl& game) {
    GameControl::SetBodyPartVisible("base_01", true, game.characterModelTrans);
    game.mainUI->FinishFoundationTrowellingEvent();
    CloseSurface();
    game.mainUI->SetMakeupProgressSliderVisible(false);
    game.LoadBrushTexture("Brush_1.png");
    game.FinishSmallStep();
}

void FinishLoosePowder(GameControl& game) {
    GameControl::SetBodyPartVisible("blush_01", true, game.characterModelTrans);
    CloseSurface();
    game.mainUI->SetMakeupProgressSliderVisible(false);
    game.FinishSmallStep();
}

void FinishNoseShadow(GameControl& game) {
    GameControl::SetBodyPartVisible("noseshadow", true, game.characterModelTrans);
    GameControl::SetBodyPartVisible("noseshadow_01", false, game.characterModelTrans);
    CloseSurface();
    game.FinishSmallStep();
}

void FinishNoseHighlight(GameControl& game) {
    GameControl::SetBodyPartVisible("noseshadow_01", true, game.characterModelTrans);
    CloseSurface();
    game.FinishSmallStep();
}

void FinishLip(GameControl& game) {
    GameControl::SetBodyPartVisible("lip/lip_" + std::to_string(game.worn[MakeupMaterialType::Lip].index), true,
                                    game.characterModelTrans);
    CloseSurface();
    game.mainUI->SetMakeupScrollViewVisible(false);
    game.mainUI->SetMakeupProgressSliderVisible(false);
    game.BigStep->AddUseMakeupMaterial(int(MakeupMaterialType::Lip), game.worn[MakeupMaterialType::Lip].index);
    game.FinishSmallStep();
}

struct PaintedStep {
    Step step;
    void (*finish)(GameControl&);
};

constexpr PaintedStep PaintedSteps[] = {
    {Step::FacialMask, FinishFacialMask},
    {Step::Beard, FinishBeard},
    {Step::ShaveEyebrow, FinishShavedBrow},
    {Step::FaceWash, FinishFaceWash},
    {Step::Trowelling, FinishTrowelling},
    {Step::LoosePowder, FinishLoosePowder},
    {Step::NoseShadow, FinishNoseShadow},
    {Step::NoseHighlight, FinishNoseHighlight},
    {Step::Lip, FinishLip},
};

} // namespace

void GameControl::InitScratchCardSprite(const std::string& partPath, ScratchMode mode, Action ready) {
    const auto part = GetBodyPart(partPath, characterModelTrans);
    if (!part) {
        Engine::Log::Error("bodyPartTrans == null");
        return;
    }
    const auto picture = part->GetComponent<SpriteRenderer>();
    if (!picture || !picture->sprite) return;
    if (CurMakeupStepParamConfig) {
        Mask().SetBrushSize(CurMakeupStepParamConfig->BrushSize);
        Mask().SetBrushCompleteRatio(CurMakeupStepParamConfig->BrushCompleteRatio);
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

void GameControl::StartFoundationLoosePowder2() {
    InitScratchCardSprite("Bloom", ScratchMode::Restore, [] { I()->mainUI->StartFoundationLoosePowder2(); });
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
    // One of them at most: a finished step may already have begun the next.
    for (auto& tool : TwoSidedTools) {
        if (IsInPlay(tool.step)) return FinishSide(*this, tool);
    }
    for (auto& step : PaintedSteps) {
        if (IsInPlay(step.step)) return step.finish(*this);
    }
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
