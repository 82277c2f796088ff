#include "game/progress/unlock_model.h"

#include "game/progress/config_lookups.h"
#include "game/progress/makeup_model.h"
#include "game/tables/channel_model.h"

namespace Velmira2 {

using GameFrame::DataManagerPool;

DEFINE_TYPE(UnlockModel)

void UnlockModel::OnInit() {
    record = ReadRecord<UnlockDataParams>().value_or(UnlockDataParams());
    RefreshUnlockCondition();
    OnSave();
}

void UnlockModel::RefreshUnlockCondition() {
    const auto characters = CharacterModelConfigManager::Instance().GetCharacterModelList(true);
    auto& list = record.ModelUnlockDataList;
    list.resize(std::max(list.size(), characters.size()));
    for (auto* character : characters) {
        const int place = character->ModelIndex - 1;
        if (place >= 0 && place < int(list.size())) list[size_t(place)].ConditionNum = character->ConditionNum;
    }
}

bool UnlockModel::CheckItemUnlockState(int itemId) const {
    const auto& items = record.ItemUnlockDataList;
    return std::find(items.begin(), items.end(), itemId) != items.end();
}

void UnlockModel::UnlockItem(int itemId) {
    if (!CheckItemUnlockState(itemId)) record.ItemUnlockDataList.push_back(itemId);
}

void UnlockModel::RefreshCharacterModelCompleteTime(int modelIndex) {
    if (GetCharacterModelUnlockData(modelIndex)) ++record.ModelUnlockDataList[size_t(modelIndex - 1)].CompleteTime;
}

const UnlockCharacterParams* UnlockModel::GetCharacterModelUnlockData(int modelIndex) const {
    const auto& list = record.ModelUnlockDataList;
    return modelIndex >= 1 && modelIndex <= int(list.size()) ? &list[size_t(modelIndex - 1)] : nullptr;
}

bool UnlockModel::CheckModelUnlockState(int modelIndex) const {
    const auto* character = GetCharacterModelUnlockData(modelIndex);
    return character && character->ConditionNum == character->CompleteTime;
}

namespace {
Ptr<UnlockModel> Model() { return DataManagerPool::Instance().GetModel<UnlockModel>(); }
} // namespace

bool UnlockManager::TakeUnlockScreen(int modelIndex) const {
    const auto progress = DataManagerPool::Instance().GetModel<MakeupModel>();
    switch (ABTest::Get(&ABTestConfig::CharaterUnlockType)) {
    case 0:
        return progress->TakeUnlockScreen(modelIndex, progress->IsFinishAnyGameStep(modelIndex));
    case 1:
        return progress->TakeUnlockScreen(modelIndex, progress->IsFinishMakeupSuccess(modelIndex));
    case 2:
        return true;
    default:
        return false;
    }
}

bool UnlockManager::CheckItemUnlockState(int itemId) const { return Model()->CheckItemUnlockState(itemId); }
void UnlockManager::UnlockItem(int itemId) const { Model()->UnlockItem(itemId); }
void UnlockManager::RefreshCharacterModelCompleteTime(int modelIndex) const {
    Model()->RefreshCharacterModelCompleteTime(modelIndex);
}
const UnlockCharacterParams* UnlockManager::GetCharacterModelUnlockData(int modelIndex) const {
    return Model()->GetCharacterModelUnlockData(modelIndex);
}

} // namespace Velmira2
