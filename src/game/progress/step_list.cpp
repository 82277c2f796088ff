#include "game/progress/step_list.h"

#include "engine/base/numbers.h"
#include "engine/system/log.h"
#include "kernel/text/string_tools.h"

namespace Velmira2 {

using namespace GameFrame;

namespace {

bool IsDressup(const Ptr<BigStepStruct>& step) { return step->bigProcess == BigStepStruct::FullBodyClothes; }

} // namespace

bool IsKnown(Step step) {
    const auto& members = Engine::NamesOf<Step>();
    return step != Step::None &&
           std::ranges::find(members, int(step), &Engine::EnumNames::Member::value) != members.end();
}

BigStepStruct::BigStepStruct(int number, const std::vector<std::string>& entry) : bigStepNumber(number) {
    const auto process = entry.size() == 2 ? ToNumber<int>(entry[0]) : std::nullopt;
    if (!process) return;
    bigProcess = *process;
    for (auto& text : StringTools::SplitStr(entry[1], '/')) {
        const auto smallProcess = ToNumber<int>(text);
        const bool isEmpty = bigProcess == 0; // closes itself
        if (smallProcess && (isEmpty || IsKnown(StepOf(bigProcess, *smallProcess))))
            smallStepList.push_back({int(smallStepList.size()) + 1, *smallProcess});
        else
            Engine::Log::Warning(Format("there is no step {0} in the big step {1}", text, bigProcess));
    }
}

SmallStepStruct BigStepStruct::NextSmallStep() { return smallStepList.at(size_t(curSmallStepNumber++)); }

SmallStepStruct BigStepStruct::BackOffSmallStep() {
    const auto previous = smallStepList.at(size_t(--curSmallStepNumber - 1));
    std::erase_if(finishSmallStepList, [&](auto& step) { return step.smallStepNumber == previous.smallStepNumber; });
    return previous;
}

const SmallStepStruct* BigStepStruct::GetPreviousSmallStep() const {
    return curSmallStepNumber > 1 ? &smallStepList.at(size_t(curSmallStepNumber - 2)) : nullptr;
}

void BigStepStruct::FinishSmallStep() {
    if (curSmallStepNumber > 0) Finish(smallStepList.at(size_t(curSmallStepNumber - 1)));
}

void BigStepStruct::FinishFullBodySmallStep() {
    for (auto& step : smallStepList) Finish(step);
}

void BigStepStruct::Finish(const SmallStepStruct& smallStep) {
    const bool isKnown = std::any_of(finishSmallStepList.begin(), finishSmallStepList.end(),
                                     [&](auto& step) { return step.smallStepNumber == smallStep.smallStepNumber; });
    if (!isKnown) finishSmallStepList.push_back(smallStep);
}

MakeupMaterialBean& BigStepStruct::Material(int materialType) {
    if (!useMakeupMaterialList) useMakeupMaterialList = New<MaterialList>();
    if (auto* chosen = useMakeupMaterialList->Find(materialType)) return *chosen;
    return useMakeupMaterialList->materials.emplace_back(MakeupMaterialBean{materialType});
}

void BigStepStruct::AddUseMakeupMaterial(int materialType, int materialIndex) {
    Material(materialType).materialIndex = materialIndex;
}

void BigStepStruct::AddUseMakeupMaterial(int materialType, std::vector<StickersMaterialBean> stickers) {
    Material(materialType).stickersMaterialList = std::move(stickers);
}

void BigStepStruct::RemoveUseMakeupMaterial(int materialType) {
    if (useMakeupMaterialList) useMakeupMaterialList->Remove(materialType);
}

CharacterModelBean::CharacterModelBean(const CharacterModelConfig& row) : characterModelConfig(&row) {
    int number = 0;
    for (auto& entry : row.MakeupStep) {
        auto step = New<BigStepStruct>(++number, entry.datas);
        if (step->smallStepList.empty())
            Engine::Log::Error(Format("step {0} of the character {1} has nothing to play", number, row.ID));
        else
            bigStepList.push_back(step);
    }
}

bool CharacterModelBean::HasSteps(bool isDressup) const {
    return std::any_of(bigStepList.begin(), bigStepList.end(),
                       [&](auto& step) { return IsDressup(step) == isDressup; });
}

void CharacterModelBean::RemoveBigStepByBigProcess(int bigProcess) {
    const auto found = std::find_if(bigStepList.begin(), bigStepList.end(),
                                    [&](auto& step) { return step->bigProcess == bigProcess; });
    if (found != bigStepList.end()) bigStepList.erase(found);
}

void CharacterModelBean::KeepSteps(bool isDressup) {
    std::erase_if(bigStepList, [&](auto& step) { return IsDressup(step) != isDressup; });
}

} // namespace Velmira2
