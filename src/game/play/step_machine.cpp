// The way through the steps of a game.

#include "engine/base/log.h"
#include "game/base/game_consts.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/play/scratch_card.h"
#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

namespace {

struct StepStart {
    int bigProcess, smallProcess;
    void (PlayScreen::*start)();
    const char* paintedPart = nullptr; // under the mask, before the start
    ScratchMode mode = ScratchMode::Restore;
    const char* brush = nullptr; // another than the usual one
};

constexpr StepStart StepStarts[] = {
    {1, 1, &PlayScreen::StartFaceAcne},
    {1, 2, &PlayScreen::StartFacialMask, "mask"},
    {1, 3, &PlayScreen::StartBeard, "beard", ScratchMode::Erase},
    {1, 4, &PlayScreen::StartThinFace},
    {1, 5, &PlayScreen::StartShaveEEyebrow},
    {1, 6, &PlayScreen::StartFaceWash},
    {2, 1, &PlayScreen::StartFoundationPowder},
    {2, 2, &PlayScreen::StartFoundationTrowelling, "base_01", ScratchMode::Restore, "Brush_2.png"},
    {2, 3, &PlayScreen::StartFoundationLoosePowder1, "blush_01"},
    {3, 1, &PlayScreen::StartNoseShadow, "noseshadow"},
    {3, 2, &PlayScreen::StartNoseHighlight, "noseshadow_01"},
    {4, 1, &PlayScreen::StartEyeColor},
    {4, 2, &PlayScreen::StartEyeShadow},
    {4, 3, &PlayScreen::StartEyeLine},
    {4, 4, &PlayScreen::StartEyelash},
    {4, 5, &PlayScreen::StartEyebrow},
    {5, 1, &PlayScreen::StartLip},
    {6, 1, &PlayScreen::StartSelectHair},
    {6, 2, &PlayScreen::StartSelectCloth},
    {7, 1, &PlayScreen::StartSelectHeadgear},
    {7, 2, &PlayScreen::StartSelectEarring},
    {7, 3, &PlayScreen::StartSelectNecklace},
    {8, 1, &PlayScreen::StartHaircut},
    {8, 2, &PlayScreen::StartWashHair},
    {9, 1, &PlayScreen::StartFaceMakeup},
    {9, 2, &PlayScreen::StartSticks},
};

// By big process; 8 goes under the name before it.
constexpr std::pair<int, ActivityName> StepNames[] = {
    {1, ActivityName::Clean},     {2, ActivityName::Shading},    {3, ActivityName::Nose},
    {4, ActivityName::EyeMakeup}, {5, ActivityName::Lipstick},   {6, ActivityName::Hair},
    {7, ActivityName::Ornament},  {9, ActivityName::FaceMakeup}, {10, ActivityName::Clothes},
};

} // namespace

bool GameControl::IsInPlay(int bigProcess, int smallProcess) const {
    return BigStep && SmallStep && BigStep->bigProcess == bigProcess && SmallStep->smallProcess == smallProcess;
}

void GameControl::TakeNextBigStep() {
    CurCharacterModelBean->KeepSteps(IsFullBodyStep);
    auto& steps = CurCharacterModelBean->bigStepList;
    if (steps.empty()) {
        Engine::Log::Error(Format("the character {0} has no step left", ModelIndex));
        return;
    }
    BigStep = steps.front();
    steps.erase(steps.begin());
    BigStep->useMakeupMaterialList = makeupModel->GetUseMaterialList(ModelIndex);
    TakeSmallStep(BigStep->NextSmallStep());
}

void GameControl::TakeSmallStep(const SmallStepStruct& smallStep) {
    SmallStep = smallStep;
    CurMakeupStepParamConfig = MakeupStepParamConfigManager::Instance().GetMakeupStepParamConfigByStep(
        BigStep->bigProcess, smallStep.smallProcess);
}

void GameControl::StartMakeupProcess() {
    mainUI->SetMakeupProgress();
    StartCurrentStep();
}

void GameControl::StartCurrentStep() {
    if (!SmallStep) return;
    mainUI->SetBtnBackOffVisible(false, true);
    mainUI->SetBtnNextStepVisible(false, true);
    mainUI->SetBtnSaveVisible(false, true);
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber);
    const float delay = CurMakeupStepParamConfig ? CurMakeupStepParamConfig->StepDelay : 0; // 0: at once
    mainUI->DoStartCoroutine(delay, [] { I()->mainUI->UpdateCharacterPosition([] { I()->DispatchBigProcess(); }); });
}

void GameControl::DispatchBigProcess() {
    for (auto& [bigProcess, name] : StepNames) {
        if (bigProcess == BigStep->bigProcess) OnPlayStepName = EnumText(name);
    }
    if (BigStep->bigProcess == 0) return SwitchMakeupProcess(); // nothing to do in it
    if (BigStep->bigProcess == BigStepStruct::FullBodyClothes) mainUI->StartFullBody();
    if (IsInPlay(8, 2)) MsgDispatcher::SendMessage(GameEvent::Start_Wash_Hair);
    StartTool(BigStep->bigProcess, SmallStep->smallProcess);
    ReportProgress();
}

void GameControl::StartTool(int bigProcess, int smallProcess) {
    for (auto& step : StepStarts) {
        if (step.bigProcess != bigProcess || step.smallProcess != smallProcess) continue;
        if (step.brush) LoadBrushTexture(step.brush);
        const auto start = [start = step.start] { (*I()->mainUI.*start)(); };
        if (step.paintedPart)
            InitScratchCardSprite(step.paintedPart, step.mode, start);
        else
            start();
        return;
    }
}

void GameControl::ReportProgress() {
    if (LastBigStepProgress == BigStep->bigProcess) return;
    LastBigStepProgress = BigStep->bigProcess;
    CustomReportManager::Instance().ReportLevel("game_progress", {{"activity_mode1", OnPlayStepName}});
}

void GameControl::FinishSmallStep() {
    mainUI->RemoveMakeupMaterial();
    mainUI->RemoveMakeupAction();
    UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::STEP_FINISH});
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber + 1);
    if (SmallStep->smallStepNumber < BigStep->smallStepCount()) {
        mainUI->SetBtnNextStepVisible(true, true);
        return;
    }
    BigStep->FinishSmallStep();
    makeupModel->FinishMakeupSmallStep();
    mainUI->CharacterPositionReset([] { I()->mainUI->SetBtnSaveVisible(!I()->BigStep->HasNextSmallStep(), true); });
}

void GameControl::NextSmallStep() {
    SendTrigger(NOTFICTION::SMALL_STEP_NEXT);
    if (IsInPlay(9, 2)) mainUI->FinishStickers();
    BigStep->FinishSmallStep();
    makeupModel->FinishMakeupSmallStep();
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber);
    if (BigStep->HasNextSmallStep()) {
        TakeSmallStep(BigStep->NextSmallStep());
        StartCurrentStep();
    } else {
        mainUI->UpdateCharacterPosition([] { I()->FinishSmallStep(); });
    }
}

void GameControl::BackOffSmallStep() {
    if (!BigStep->GetPreviousSmallStep()) return; // a second tap while the button slides away
    if (const auto mask = ScratchCard::Instance) {
        mask->ClearScratchCardSurface(true);
        mask->SetScratchSurfaceSpriteVisible(false);
    }
    mainUI->EyePositionReset();
    mainUI->SetScratchAreaVisible(false);
    mainUI->HideTouchComponentList();
    recoverMakeupStep(*BigStep, *SmallStep);
    TakeSmallStep(BigStep->BackOffSmallStep());
    recoverMakeupStep(*BigStep, *SmallStep);
    StartCurrentStep();
}

void GameControl::SwitchMakeupProcess() {
    const bool isLast = CurCharacterModelBean->bigStepList.empty();
    if (!IsChangeBackground) {
        makeupModel->SetCumulateBigStepCount(makeupModel->CumulateBigStepCount() + 1);
        SendTrigger(NOTFICTION::BIG_STEP_FINISH);
        if (isLast) {
            IsChangeBackground = true;
            mainUI->StartSelectBackground(); // which comes back here
            return;
        }
    }
    if (isLast) {
        // The shutter saves the last step.
        CurGameState = GameState::End;
        mainUI->SetMakeupProgress();
        MsgDispatcher::SendMessage(GameEvent::OPENCAMERA);
        mainUI->PlayCompleteEffect(true);
        return;
    }
    makeupModel->FinishMakeupBigProcess(ModelIndex, *BigStep, BigStep->useMakeupMaterialList);
    mainUI->PlayBlinkAnimation();
    TakeNextBigStep();
    mainUI->SetMakeupProgress();
    StartCurrentStep();
}

void GameControl::OnHairCutFinish(const Args&) {
    if (mainUI) mainUI->SetBtnNextStepVisible(true, true);
}

} // namespace Velmira2
