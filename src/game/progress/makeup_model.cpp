#include "game/progress/makeup_model.h"

#include "game/progress/config_lookups.h"
#include "game/tables/channel_model.h"

namespace Velmira2 {

DEFINE_TYPE(MakeupModel)

namespace {

CharacterModelConfigManager& Characters() { return CharacterModelConfigManager::Instance(); }

// What a character's progress says of each game.
struct Marks {
    bool MakeupModelProgress::*isComplete;
    bool MakeupModelProgress::*isReset;
};
const std::map<CharacterMakeupProgress, Marks> marksOf{
    {CharacterMakeupProgress::Makeup, {&MakeupModelProgress::isCompleteMakeup, &MakeupModelProgress::isResetMakeup}},
    {CharacterMakeupProgress::Dressup, {&MakeupModelProgress::isCompleteDressup, &MakeupModelProgress::isResetDressup}},
    {CharacterMakeupProgress::Manicure,
     {&MakeupModelProgress::isCompleteManicure, &MakeupModelProgress::isResetManicure}},
};

// The finished steps of one of the two games that are kept as steps.
void RemoveFinishedStepsOfKind(PresentMakeupProgress& look, CharacterMakeupProgress kind) {
    if (!look.finishStepList) return;
    std::erase_if(*look.finishStepList, [&](auto& step) {
        return (step.bigProcess == BigStepStruct::FullBodyClothes) == (kind == CharacterMakeupProgress::Dressup);
    });
}

// What was chosen in the make-up game, so that a slot left out next time doesn't show the old choice.
void RemoveMakeupMaterials(PresentMakeupProgress& look) {
    if (!look.useMakeupMaterialList) return;
    std::erase_if(look.useMakeupMaterialList->materials,
                  [](auto& material) { return material.materialType <= int(MakeupMaterialType::Sticker); });
}

} // namespace

bool MakeupModel::TakeFirstManicure() {
    const bool isFirst = record.IsFirstPlayManicure == 1;
    record.IsFirstPlayManicure = 0;
    OnSave();
    return isFirst;
}

int64_t MakeupModel::TimeStampADS() const {
    return record.timeStampADS ? std::strtoll(record.timeStampADS->c_str(), nullptr, 10) : -1;
}

void MakeupModel::SetTimeStampADS(int64_t time) {
    record.timeStampADS = std::to_string(time);
    OnSave();
}

void MakeupModel::SelectCharacterModelIndex(int characterId) {
    record.previousCharacterModelNumber = characterId;
    OnSave();
}

int MakeupModel::GetNextMakeupModelIndex() const {
    const int previous = record.previousCharacterModelNumber;
    const auto characters = Characters().GetCharacterModelList(true);
    const int first = characters.empty() ? 1 : characters.front()->ModelIndex;
    if (previous <= 0) return first;

    if (const auto* character = Characters().GetCharacterModelConfigByID(previous)) {
        const auto* progress = GetMakeupModelProgress(character->ModelIndex);
        if (!progress || progress->IsUnderWay()) return character->ModelIndex;
    }
    for (auto* character : characters) {
        if (character != characters.front() && character->ID > previous) return character->ModelIndex;
    }
    return first;
}

int MakeupModel::GetMakeupModelIndexByLv(int characterId) const {
    const auto* character = Characters().GetCharacterModelConfigByID(characterId);
    return character ? character->ModelIndex : 0;
}

void MakeupModel::FinishMakeupSmallStep() {
    ++record.cumulateSmallStepCount;
    OnSave();
}

void MakeupModel::FinishMakeupBigProcess(int modelIndex, const BigStepStruct& bigStep,
                                         const Ptr<MaterialList>& materials) {
    auto& progress = FindOrAdd(modelIndex);
    if (!progress.presentMakeup) progress.presentMakeup.emplace();
    auto& look = *progress.presentMakeup;
    if (progress.isFinishMakeupSuccessed && bigStep.bigStepNumber == 1) { // a new look; the clothes stay on
        RemoveFinishedStepsOfKind(look, CharacterMakeupProgress::Makeup);
        look.finishStatus = false;
    }

    FinishStepStruct step{bigStep.bigProcess};
    if (!bigStep.finishSmallStepList.empty()) step.smallStepList.emplace();
    for (auto& small : bigStep.finishSmallStepList) step.smallStepList->push_back(small.smallProcess);
    if (!look.finishStepList) look.finishStepList.emplace();
    look.finishStepList->push_back(std::move(step));

    if (!look.useMakeupMaterialList) look.useMakeupMaterialList = materials; // shared: what changes later is saved, too
    if (materials && materials != look.useMakeupMaterialList) {
        auto& kept = *look.useMakeupMaterialList;
        for (auto& material : materials->materials) {
            if (!kept.Find(material.materialType)) kept.materials.push_back(material);
        }
    }
    OnSave();
}

void MakeupModel::ReopenMakeupBigProcess(int modelIndex, int bigProcess) {
    auto* progress = Find(modelIndex);
    if (!progress || !progress->presentMakeup || !progress->presentMakeup->finishStepList) return;
    if (bigProcess == BigStepStruct::FullBodyClothes) return; // she keeps wearing them
    const auto isIt = [=](auto& step) { return step.bigProcess == bigProcess; };
    if (std::erase_if(*progress->presentMakeup->finishStepList, isIt) > 0) OnSave();
}

bool MakeupModel::HasFinished(int modelIndex, int bigProcess) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    const auto steps = progress ? progress->FinishedSteps() : std::vector<FinishStepStruct>();
    return std::ranges::count(steps, bigProcess, &FinishStepStruct::bigProcess) > 0;
}

void MakeupModel::FinishMakeup(int modelIndex, CharacterMakeupProgress kind) {
    auto& progress = FindOrAdd(modelIndex);
    if (const auto marks = marksOf.find(kind); marks != marksOf.end()) progress.*marks->second.isComplete = true;
    const int unlockType = ABTest::Get(&ABTestConfig::CharaterUnlockType);
    if ((unlockType == 0 && IsFinishAnyGameStep(modelIndex)) ||
        (unlockType == 1 && IsFinishMakeupStepSuccess(modelIndex)))
        progress.isFinishMakeupSuccessed = true;
    OnSave();
}

const MakeupModelProgress* MakeupModel::GetMakeupModelProgress(int modelIndex) const {
    return const_cast<MakeupModel*>(this)->Find(modelIndex);
}

bool MakeupModel::IsFinishMakeupSuccess(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    return progress && progress->isFinishMakeupSuccessed;
}

bool MakeupModel::IsFinishMakeupStepSuccess(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    return progress && progress->isCompleteMakeup && progress->isCompleteDressup && progress->isCompleteManicure;
}

bool MakeupModel::IsFinishAnyGameStep(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    return progress && (progress->isCompleteMakeup || progress->isCompleteDressup || progress->isCompleteManicure);
}

int MakeupModel::GetCharacterModelMakeupStatus(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    return progress && (progress->isFinishMakeupSuccessed || progress->presentMakeup) ? 1 : 0;
}

bool MakeupModel::IsCharacterPreviewUnlock(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    return progress && progress->isCharacterPreviewUnlock;
}

void MakeupModel::SetCharacterPreviewUnlock(int modelIndex) {
    FindOrAdd(modelIndex).isCharacterPreviewUnlock = true;
    OnSave();
}

bool MakeupModel::TakeUnlockScreen(int modelIndex, bool isFinished) {
    auto* progress = Find(modelIndex);
    if (!progress || !isFinished || progress->isCharacterShowUnlockUI) return false;
    if (modelIndex == Characters().getLastestModelIndex()) return false;
    progress->isCharacterShowUnlockUI = true;
    return true;
}

Ptr<MaterialList> MakeupModel::GetUseMaterialList(int modelIndex) const {
    const auto* progress = GetMakeupModelProgress(modelIndex);
    const bool isKept = progress && progress->presentMakeup && progress->presentMakeup->useMakeupMaterialList;
    return isKept ? progress->presentMakeup->useMakeupMaterialList : New<MaterialList>();
}

void MakeupModel::RemoveFinishListMakeupMaterialType(int modelIndex, int materialType) {
    GetUseMaterialList(modelIndex)->Remove(materialType);
}

void MakeupModel::SetMakeupStepIsReset(int modelIndex, CharacterMakeupProgress kind, bool isReset) {
    auto* progress = Find(modelIndex);
    const auto marks = marksOf.find(kind);
    if (!progress || marks == marksOf.end()) return;
    progress->*marks->second.isReset = isReset;
    if (!isReset) return;
    progress->*marks->second.isComplete = false;
    if (progress->presentMakeup && kind != CharacterMakeupProgress::Manicure) {
        RemoveFinishedStepsOfKind(*progress->presentMakeup, kind);
        if (kind == CharacterMakeupProgress::Makeup) RemoveMakeupMaterials(*progress->presentMakeup);
    }
    OnSave();
}

void MakeupModel::SetAllMakeupStepReset(int modelIndex) {
    if (auto* progress = Find(modelIndex)) {
        for (auto& [kind, marks] : marksOf) {
            progress->*marks.isReset = true;
            progress->*marks.isComplete = false;
        }
        progress->presentMakeup.emplace();
    }
    OnSave();
}

int MakeupModel::JumpMakeupStep() {
    const auto characters = Characters().GetCharacterModelList(true);
    const auto isComplete = [this](auto* character) {
        const auto* progress = GetMakeupModelProgress(character->ModelIndex);
        return progress && progress->isCompleteMakeup;
    };
    const auto next = std::ranges::find_if_not(characters, isComplete);
    return ModelIndex = next != characters.end() ? (*next)->ModelIndex
                        : characters.empty()     ? 1
                                                 : characters.front()->ModelIndex;
}

MakeupModelProgress* MakeupModel::Find(int modelIndex) {
    if (!record.modelProgressList) return nullptr;
    for (auto& progress : *record.modelProgressList) {
        if (progress.modelIndex == modelIndex) return &progress;
    }
    return nullptr;
}

MakeupModelProgress& MakeupModel::FindOrAdd(int modelIndex) {
    if (auto* progress = Find(modelIndex)) return *progress;
    if (!record.modelProgressList) record.modelProgressList.emplace();
    record.modelProgressList->push_back({modelIndex});
    return record.modelProgressList->back();
}

} // namespace Velmira2
