#include "game/progress/config_lookups.h"

#include "game/progress/step_list.h"
#include "kernel/tools/clog.h"

namespace Velmira2 {

namespace {

ConfigMgr& Tables() { return ConfigMgr::Instance(); }

template <class Row, class Test> const Row* First(const ConfigTable<Row>& table, Test test) {
    for (auto& [id, row] : table) {
        if (test(row)) return &row;
    }
    return nullptr;
}

template <class Row, class Test> RowList<Row> All(const ConfigTable<Row>& table, Test test) {
    RowList<Row> rows;
    for (auto& [id, row] : table) {
        if (test(row)) rows.push_back(&row);
    }
    return rows;
}

} // namespace

RowList<CharacterModelConfig> CharacterModelConfigManager::GetCharacterModelList(bool all) const {
    return All(Tables().dicCharacterModel, [&](auto& row) { return all || row.ActivateStatus; });
}

const CharacterModelConfig* CharacterModelConfigManager::GetCharacterModelConfigByID(int id) const {
    return Tables().dicCharacterModel.Get(id);
}

const CharacterModelConfig* CharacterModelConfigManager::GetCharacterModelConfigByIndex(int modelIndex) const {
    return First(Tables().dicCharacterModel, [&](auto& row) { return row.ModelIndex == modelIndex; });
}

Ptr<CharacterModelBean> CharacterModelConfigManager::GetCharacterModelBeanByID(int modelIndex) const {
    const auto* row = GetCharacterModelConfigByIndex(modelIndex);
    return row ? New<CharacterModelBean>(*row) : nullptr;
}

int CharacterModelConfigManager::getLastestModelIndex() const {
    const auto* last = GetCharacterModelConfigByID(int(Tables().dicCharacterModel.size()));
    return last ? last->ModelIndex : 1;
}

int CharacterModelConfigManager::GetPrevOrNextModelIndexByIndex(int modelIndex, bool previous) const {
    const auto* character = GetCharacterModelConfigByIndex(modelIndex);
    const int id = character ? character->ID : 1;
    const int count = int(Tables().dicCharacterModel.size());
    const int wanted = previous ? (id > 1 ? id - 1 : count - 1) : (id < count ? id + 1 : 1);
    const auto* neighbour = GetCharacterModelConfigByID(wanted);
    return neighbour ? neighbour->ModelIndex : modelIndex;
}

RowList<MakeupItemConfig> MakeupItemConfigManager::GetMakeupItemConfigByMaterialType(int characterModelIndex,
                                                                                     int materialType) const {
    return All(Tables().dicMakeupItem, [&](auto& row) {
        return row.CharacterModelIndex == characterModelIndex && row.MakeupMaterialType == materialType;
    });
}

const MakeupItemConfig* MakeupItemConfigManager::GetMakeupItemConfigByMaterialType(int characterModelIndex,
                                                                                   int materialType,
                                                                                   int location) const {
    return First(Tables().dicMakeupItem, [&](auto& row) {
        return row.CharacterModelIndex == characterModelIndex && row.MakeupMaterialType == materialType &&
               row.MakeupMaterialLocation == location;
    });
}

const MakeupItemConfig* MakeupItemConfigManager::GetMakeupItemConfigByID(int id) const {
    return Tables().dicMakeupItem.Get(id);
}

const MakeupItemConfig* MakeupItemConfigManager::GetMakeupItemConfigByMakeupMaterialID(int materialId) const {
    const auto items = All(Tables().dicMakeupItem, [&](auto& row) { return row.MakeupMaterialID == materialId; });
    return items.empty() ? nullptr : items.back();
}

RowList<MakeupItemConfig> MakeupItemConfigManager::GetUnlockMakeupItemListByCharacterID(int characterId) {
    if (!itemsByCharacter) {
        itemsByCharacter.emplace();
        for (auto& [id, row] : Tables().dicMakeupItem) {
            if (row.UnlockCondition.empty()) continue;
            const auto& condition = row.UnlockCondition.front().datas;
            if (condition.size() > 1 && condition[0] == int(MakeupUnlockType::Character))
                (*itemsByCharacter)[condition[1]].push_back(&row);
        }
    }
    const auto found = itemsByCharacter->find(characterId);
    return found == itemsByCharacter->end() ? RowList<MakeupItemConfig>() : found->second;
}

RowList<MakeupItemConfig> MakeupItemConfigManager::GetUnbuyMakeupItemListBuyType(PropType buyType) const {
    RowList<MakeupItemConfig> items;
    int place[] = {0, 0, 0,
                   0}; // character, type and location at 1 to 3; what a row lacks stays as the row before had it
    for (auto& [id, prop] : Tables().dicProp) {
        if (prop.type != int(buyType)) continue;
        for (size_t i = 1; i < std::min(prop.PropParameter.size(), std::size(place)); ++i) {
            if (!prop.PropParameter[i].datas.empty()) place[i] = prop.PropParameter[i].datas[0];
        }
        GameFrame::CLog::Log(GameFrame::Format("{0}=={1}==={2}", place[1], place[2], place[3]));
        items.push_back(GetMakeupItemConfigByMaterialType(place[1], place[2], place[3]));
    }
    return items;
}

const MakeupStepParamConfig* MakeupStepParamConfigManager::GetMakeupStepParamConfigByStep(int bigStep,
                                                                                          int smallStep) const {
    return First(Tables().dicMakeupStepParam,
                 [&](auto& row) { return row.BigStep == bigStep && row.SmallStep == smallStep; });
}

RowList<MakeupStepParamConfig> MakeupStepParamConfigManager::GetMakeupStepParamConfigByBigStep(int bigStep) const {
    return All(Tables().dicMakeupStepParam, [&](auto& row) { return row.BigStep == bigStep; });
}

RowList<ManicureItemConfig> ManicureConfigManager::GetManicureItemConfigByType(ManicureType type) const {
    return All(Tables().dicManicureItem, [&](auto& row) { return row.Type == int(type); });
}

Color ManicureConfigManager::GetColorBySortIndex(int sortIndex) const {
    const auto* row = First(Tables().dicDiyColor, [&](auto& color) { return color.SortIndex == sortIndex; });
    if (!row || row->RGB.size() < 3) return Color::White();
    return {row->RGB[0] / 255.0f, row->RGB[1] / 255.0f, row->RGB[2] / 255.0f, 1};
}

const ShopConfig* ShopConfigManager::GetShopConfigByProductID(const std::string& productId) const {
    return First(Tables().dicShop, [&](auto& row) { return row.ProductID == productId; });
}

const ShopConfig* ShopConfigManager::GetShopConfigByID(int id) const { return Tables().dicShop.Get(id); }

RowList<ParentRandomSystemConfig> ParentRandomSystemManager::GetParentConfigByGender(GenderType gender) const {
    return All(Tables().dicParentRandomSystem, [&](auto& row) { return row.Gender == int(gender); });
}

RowList<BodyPartMixSystemConfig> ParentRandomSystemManager::GetMixConfigByParent(int momId, int fatherId) const {
    return All(Tables().dicBodyPartMixSystem,
               [&](auto& row) { return row.MomId == momId && row.FatherId == fatherId; });
}

int ParentRandomSystemManager::GetBabyIdByParentId(int momId, int fatherId) const {
    const auto parts = GetMixConfigByParent(momId, fatherId);
    return parts.empty() ? 1 : parts.front()->PrefabIndex;
}

const BodyPartMixSystemConfig& ParentRandomSystemManager::GetBodyPartConfigById(int momId, int fatherId,
                                                                                int bodyPart) const {
    static const BodyPartMixSystemConfig none;
    const auto* row = First(Tables().dicBodyPartMixSystem, [&](auto& part) {
        return part.MomId == momId && part.FatherId == fatherId && part.BodyPart == bodyPart;
    });
    return row ? *row : none;
}

RowList<ChristmasSystemConfig> ChristmasSystemManager::GetChristmasSystemConfigList() const {
    return All(Tables().dicChristmasSystem, [](auto&) { return true; });
}

const AudioAttributeConfig* AudioAttributeConfigManager::GetAudioAttributeConfigByAudioID(int audioId) const {
    return Tables().dicAudioAttribute.Get(audioId);
}

} // namespace Velmira2
