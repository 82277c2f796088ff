#pragma once
// Questions to the configuration tables. Each reads the tables as they are now. What isn't found is null or an empty
// list; several rows come in the table's order.

#include "game/tables/config_mgr.h"

namespace Velmira2 {

class CharacterModelBean;

// Values in the rows
enum class Gender { Man = 1, Women }; // of characters
enum class GenderType { Woman, Man }; // of parents
enum class ManicureType { None, BrushOil, NailForm, Stickers, Diamond, WholeOil, Diy, Ring, Hand, Finger };
enum class ManicureUnlockType { None, Video };
enum class ProductUnlockType { Buy, Video };
enum class ABTestOpenType { Close, Open };
enum class CristmasActivityUnlockType { Close, Open };
enum class ChildMixClothOpenType { Close, Open, Video };
enum class PropType { Package = 1, ADS = 6 };
// The first number of a makeup item's unlock condition; the second is the video button, the character or the score.
enum class MakeupUnlockType { Video = 1, Character, Purchase, ChristmasScore };

template <class Row> using RowList = std::vector<const Row*>;

class CharacterModelConfigManager : public GameFrame::BaseInstance<CharacterModelConfigManager> {
public:
    RowList<CharacterModelConfig> GetCharacterModelList(bool all) const; // or only the active ones
    const CharacterModelConfig* GetCharacterModelConfigByID(int id) const;
    const CharacterModelConfig* GetCharacterModelConfigByIndex(int modelIndex) const;
    // What she has to go through, made anew. By ModelIndex, in spite of its name.
    Ptr<CharacterModelBean> GetCharacterModelBeanByID(int modelIndex) const;
    int getLastestModelIndex() const; // of the last character; 1 when there is none
    // The neighbour's ModelIndex. Going back from the first leads to the second to last.
    int GetPrevOrNextModelIndexByIndex(int modelIndex, bool previous) const;
};

class MakeupItemConfigManager : public GameFrame::BaseInstance<MakeupItemConfigManager> {
public:
    RowList<MakeupItemConfig> GetMakeupItemConfigByMaterialType(int characterModelIndex, int materialType) const;
    const MakeupItemConfig* GetMakeupItemConfigByMaterialType(int characterModelIndex, int materialType,
                                                              int location) const;
    const MakeupItemConfig* GetMakeupItemConfigByID(int id) const;
    const MakeupItemConfig* GetMakeupItemConfigByMakeupMaterialID(int materialId) const; // the last one
    // What the player gets with a character, by its ID. From the table as it was at the first call.
    RowList<MakeupItemConfig> GetUnlockMakeupItemListByCharacterID(int characterId);
    RowList<MakeupItemConfig> GetUnbuyMakeupItemListBuyType(PropType buyType) const; // null for an item without a row

private:
    std::optional<std::unordered_map<int, RowList<MakeupItemConfig>>> itemsByCharacter;
};

class MakeupStepParamConfigManager : public GameFrame::BaseInstance<MakeupStepParamConfigManager> {
public:
    const MakeupStepParamConfig* GetMakeupStepParamConfigByStep(int bigStep, int smallStep) const;
    RowList<MakeupStepParamConfig> GetMakeupStepParamConfigByBigStep(int bigStep) const;
};

class ManicureConfigManager : public GameFrame::BaseInstance<ManicureConfigManager> {
public:
    RowList<ManicureItemConfig> GetManicureItemConfigByType(ManicureType type) const;
    Color GetColorBySortIndex(int sortIndex) const; // white when there is none
};

class ShopConfigManager : public GameFrame::BaseInstance<ShopConfigManager> {
public:
    const ShopConfig* GetShopConfigByProductID(const std::string& productId) const;
    const ShopConfig* GetShopConfigByID(int id) const;
};

class ParentRandomSystemManager : public GameFrame::BaseInstance<ParentRandomSystemManager> {
public:
    RowList<ParentRandomSystemConfig> GetParentConfigByGender(GenderType gender) const;
    RowList<BodyPartMixSystemConfig> GetMixConfigByParent(int momId, int fatherId) const;
    int GetBabyIdByParentId(int momId, int fatherId) const; // 1 when there is none
    const BodyPartMixSystemConfig& GetBodyPartConfigById(int momId, int fatherId,
                                                         int bodyPart) const; // or an empty one
};

class ChristmasSystemManager : public GameFrame::BaseInstance<ChristmasSystemManager> {
public:
    RowList<ChristmasSystemConfig> GetChristmasSystemConfigList() const;
};

class ScoreConfigManager : public GameFrame::BaseInstance<ScoreConfigManager> {};

class AudioAttributeConfigManager : public GameFrame::BaseInstance<AudioAttributeConfigManager> {
public:
    const AudioAttributeConfig* GetAudioAttributeConfigByAudioID(int audioId) const;
};

} // namespace Velmira2
