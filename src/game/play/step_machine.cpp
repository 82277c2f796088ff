// The way through the steps of a game.

#include "game/base/game_consts.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "game/play/scratch_surface.h"
#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

namespace {

// By big process; 8 goes under the name before it.
constexpr std::pair<int, ActivityName> StepNames[] = {
    {1, ActivityName::Clean},     {2, ActivityName::Shading},    {3, ActivityName::Nose},
    {4, ActivityName::EyeMakeup}, {5, ActivityName::Lipstick},   {6, ActivityName::Hair},
    {7, ActivityName::Ornament},  {9, ActivityName::FaceMakeup}, {10, ActivityName::Clothes},
};

} // namespace

void GameControl::TakeNextBigStep() {
    CurCharacterModelBean->KeepSteps(IsFullBodyStep());
    auto& steps = CurCharacterModelBean->bigStepList;
    if (steps.empty()) return TakeFinishedStep();
    BigStep = steps.front();
    steps.erase(steps.begin());
    TakeMaterials();
    SmallStep = BigStep->NextSmallStep();
}

// In a step that isn't finished yet she only tries things on: who leaves it changes nothing of her look.
void GameControl::TakeMaterials() {
    const auto kept = makeupModel->GetUseMaterialList(ModelIndex);
    if (makeupModel->HasFinished(ModelIndex, BigStep->bigProcess)) {
        BigStep->useMakeupMaterialList = kept;
        return;
    }
    BigStep->useMakeupMaterialList = New<MaterialList>();
    BigStep->useMakeupMaterialList->materials = kept->materials;
}

void GameControl::KeepBigStep() {
    const auto kept = makeupModel->GetUseMaterialList(ModelIndex);
    kept->materials = BigStep->useMakeupMaterialList->materials;
    BigStep->useMakeupMaterialList = kept;
    makeupModel->FinishMakeupBigProcess(ModelIndex, *BigStep, kept);
}

// The game ended between the last step and the photo. No small step is left in it.
void GameControl::TakeFinishedStep() {
    // By the row that she began with: a newer table may leave her no step.
    const auto whole = New<CharacterModelBean>(*CurCharacterModelBean->characterModelConfig);
    whole->KeepSteps(IsFullBodyStep());
    BigStep = whole->bigStepList.back();
    BigStep->useMakeupMaterialList = makeupModel->GetUseMaterialList(ModelIndex);
    SmallStep.reset();
    IsChangeBackground = true;
}

const MakeupStepParamConfig* GameControl::CurMakeupStepParamConfig() const {
    return MakeupStepParamConfigManager::Instance().GetMakeupStepParamConfigByStep(BigProcess(CurStep()),
                                                                                   SmallProcess(CurStep()));
}

void GameControl::StartMakeupProcess() {
    if (!SmallStep) return mainUI->CharacterPositionReset([] { I()->mainUI->StartSelectBackground(); });
    mainUI->SetMakeupProgress();
    StartCurrentStep();
}

void GameControl::StartCurrentStep() {
    if (!SmallStep) return;
    mainUI->SetBtnBackOffVisible(false, true);
    mainUI->SetBtnNextStepVisible(false, true);
    mainUI->SetBtnSaveVisible(false, true);
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber);
    const auto* row = CurMakeupStepParamConfig();
    const float delay = row ? row->StepDelay : 0; // 0: at once
    mainUI->DoStartCoroutine(delay, [] { I()->mainUI->UpdateCharacterPosition([] { I()->DispatchBigProcess(); }); });
}

void GameControl::DispatchBigProcess() {
    if (BigStep->bigProcess == 0) return SwitchMakeupProcess(); // nothing to do in it
    if (IsInPlay(Step::HairWash)) MsgDispatcher::SendMessage(GameEvent::Start_Wash_Hair);
    if (BigStep->bigProcess == BigStepStruct::FullBodyClothes)
        mainUI->StartFullBody();
    else
        StartTool(CurStep());
    ReportProgress();
}

void GameControl::ReportProgress() {
    if (std::exchange(LastBigStepProgress, BigStep->bigProcess) == BigStep->bigProcess) return;
    std::optional<ActivityName> step;
    for (auto& [bigProcess, name] : StepNames) {
        if (bigProcess == BigStep->bigProcess) step = name;
    }
    CustomReportManager::Instance().ReportStep(step);
}

void GameControl::FinishSmallStep() {
    EndSmallStep();
    mainUI->SeeHerself();
}

void GameControl::EndSmallStep() {
    mainUI->RemoveMakeupMaterial();
    mainUI->RemoveMakeupAction();
    PlaySound(AudioParams::STEP_FINISH);
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber + 1);
    if (SmallStep->smallStepNumber < BigStep->smallStepCount()) {
        mainUI->SetBtnNextStepVisible(true, true);
        return;
    }
    BigStep->FinishSmallStep();
    makeupModel->FinishMakeupSmallStep();
    KeepBigStep();
    IsRewardDue = true;
    mainUI->CharacterPositionReset([] { I()->mainUI->SetBtnSaveVisible(I()->IsRewardDue, true); });
}

void GameControl::NextSmallStep() {
    SendTrigger(NOTFICTION::SMALL_STEP_NEXT);
    if (IsInPlay(Step::Stickers)) mainUI->FinishStickers();
    BigStep->FinishSmallStep();
    makeupModel->FinishMakeupSmallStep();
    mainUI->UpdateMakeupProgress(SmallStep->smallStepNumber);
    if (BigStep->HasNextSmallStep()) {
        SmallStep = BigStep->NextSmallStep();
        StartCurrentStep();
    } else {
        mainUI->UpdateCharacterPosition([] { I()->EndSmallStep(); }); // she has admired what was chosen
    }
}

void GameControl::BackOffSmallStep() {
    if (!BigStep->GetPreviousSmallStep()) return; // a second tap while the button slides away
    if (const auto mask = ScratchSurface::Instance) {
        mask->ClearScratchCardSurface(true);
        mask->SetScratchSurfaceSpriteVisible(false);
    }
    mainUI->EyePositionReset();
    mainUI->SetScratchAreaVisible(false);
    mainUI->HideTouchComponentList();
    TakeOffChosen(CurStep());
    makeupModel->ReopenMakeupBigProcess(ModelIndex, BigStep->bigProcess);
    IsRewardDue = false;
    SmallStep = BigStep->BackOffSmallStep();
    TakeOffChosen(CurStep());
    StartCurrentStep();
}

void GameControl::TakeOffChosen(Step step) {
    const auto type = MaterialOf(step);
    if (type == MakeupMaterialType::None || BigProcess(step) == BigStepStruct::FullBodyClothes) return;
    const bool isDressed = makeupModel->HasFinished(ModelIndex, BigStepStruct::FullBodyClothes);
    if (type == MakeupMaterialType::FullBody_Cloth && isDressed) return PutOutfitOn();
    look.TakeOff(type);
    auto* chosen = BigStep->useMakeupMaterialList->Find(int(type));
    if (!chosen) return;
    if (type == MakeupMaterialType::Sticker)
        chosen->stickersMaterialList.emplace();
    else
        chosen->materialIndex = Look::Default;
}

// A top that was tried on may have taken the place of more than a top.
void GameControl::PutOutfitOn() {
    const auto* progress = makeupModel->GetMakeupModelProgress(ModelIndex);
    using Type = MakeupMaterialType;
    for (auto type : {Type::FullBody_Cloth, Type::FullBody_Pants, Type::FullBody_Kilt, Type::FullBody_Dress}) {
        const int own = GameHelper::GetMakeupMaterialIndexByType(type, *progress);
        look.ApplyMaterial(type, own);
        BigStep->AddUseMakeupMaterial(int(type), own);
    }
}

void GameControl::ChangeFullbodyMakeupItemSelect() {
    if (BigProcess(CurStep()) != BigStepStruct::FullBodyClothes) return;
    const int worn = look.worn[MaterialOf(CurStep())];
    mainUI->ChangeMakeupItemSelect(worn, worn != Look::Default);
}

void GameControl::SaveSelectStickersList() {
    BigStep->AddUseMakeupMaterial(int(MakeupMaterialType::Sticker), look.SelectStickersList);
}

void GameControl::FinishDressing() {
    if (IsBodyPhotoTake())
        makeupModel->OnSave();
    else
        KeepBigStep();
    IsChangeBackground = true;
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
        CurGameState = GameState::End;
        mainUI->SetMakeupProgress();
        MsgDispatcher::SendMessage(GameEvent::OPENCAMERA);
        mainUI->PlayCompleteEffect(true);
        return;
    }
    mainUI->PlayBlinkAnimation();
    TakeNextBigStep();
    mainUI->SetMakeupProgress();
    StartCurrentStep();
}

void GameControl::OnHairCutFinish(const Args&) {
    if (mainUI) mainUI->SetBtnNextStepVisible(true, true);
}

} // namespace Velmira2
