#pragma once
// The rows of the game's configuration tables. A table's text is named after its row class; members are named as there.

#include "kernel/tools/config_read.h"

namespace Velmira2 {

using GameFrame::BaseConfig;
using IntLists = std::vector<BaseConfig::ListArrayInt>; // [{"datas":[1,2]}]
using TextLists = std::vector<BaseConfig::ListArrayString>;

// One row, ID 1. Each array has one value for each channel A, B, C.
struct ABTestConfig : BaseConfig {
    int ID = 0;
    std::vector<int> WhatsAppUIOpenParameter, DisplayGameColletion, FullbodyFunctionOpen, CharaterUnlockType,
        HalloweenDefaultBgOpen, CristmasActivityOpen, DiyEyeShadowUnlockType, ChildMixClothOpen;
    RECORD(ABTestConfig, ID, WhatsAppUIOpenParameter, DisplayGameColletion, FullbodyFunctionOpen, CharaterUnlockType,
           HalloweenDefaultBgOpen, CristmasActivityOpen, DiyEyeShadowUnlockType, ChildMixClothOpen)
    int UniqueID() const { return ID; }
};

struct MaterialScoreConfig : BaseConfig {
    int ID = 0, MakeupMaterialType = 0, MakeupMaterialLocation = 0, MakeupMaterialScore = 0;
    std::vector<int> MultipleModelIndexList;
    RECORD(MaterialScoreConfig, ID, MakeupMaterialType, MakeupMaterialLocation, MakeupMaterialScore,
           MultipleModelIndexList)
    int UniqueID() const { return ID; }
};

struct ScoreStandardConfig : BaseConfig {
    int ID = 0, MakeupMaterialType = 0, StandardScore = 0;
    RECORD(ScoreStandardConfig, ID, MakeupMaterialType, StandardScore)
    int UniqueID() const { return ID; }
};

struct ScoreStarConfig : BaseConfig {
    int ID = 0, ScoreLevel = 0, HalfStarCount = 0;
    std::vector<float> RatioSection;
    RECORD(ScoreStarConfig, ID, ScoreLevel, RatioSection, HalfStarCount)
    int UniqueID() const { return ID; }
};

struct CharacterModelConfig : BaseConfig {
    int ID = 0, ModelIndex = 0;
    bool ActivateStatus = false;
    std::string ModelName, HeadIcon, TalkIcon;
    int Gender = 0, SkinColor = 0;
    TextLists MakeupStep; // ["1", "1/2/5/6"]: a big process and its small ones
    std::string guest_name;
    bool FirstFullBody = false;
    int IsDefaultUnlock = 0, ConditionNum = 0, VideoId = 0;
    RECORD(CharacterModelConfig, ID, ModelIndex, ActivateStatus, ModelName, HeadIcon, TalkIcon, Gender, SkinColor,
           MakeupStep, guest_name, FirstFullBody, IsDefaultUnlock, ConditionNum, VideoId)
    int UniqueID() const { return ID; }
};

struct MakeupItemConfig : BaseConfig {
    int ID = 0, MakeupMaterialID = 0, CharacterModelIndex = 0, MakeupMaterialType = 0, MakeupMaterialLocation = 0,
        MakeupMaterialNum = 0;
    IntLists UnlockCondition, BestMatchMaterial;
    bool IsNewMaterial = false, IsActivityMaterial = false;
    std::string Tint; // "#E5306E": what the tool that paints it wears; empty when it keeps its own colour
    RECORD(MakeupItemConfig, ID, MakeupMaterialID, CharacterModelIndex, MakeupMaterialType, MakeupMaterialLocation,
           MakeupMaterialNum, UnlockCondition, BestMatchMaterial, IsNewMaterial, IsActivityMaterial, Tint)
    int UniqueID() const { return ID; }
};
// Variants for the channels B and C: the same rows under names of their own.
struct MakeupItemBConfig : MakeupItemConfig {
    RECORD_OF(MakeupItemBConfig, MakeupItemConfig)
};
struct MakeupItemCConfig : MakeupItemConfig {
    RECORD_OF(MakeupItemCConfig, MakeupItemConfig)
};

struct MakeupStepParamConfig : BaseConfig {
    int ID = 0, BigStep = 0, SmallStep = 0;
    float StepDelay = 0, ModelScale = 0, ModelScaleDuration = 0;
    bool Focus = false;
    float FocusDuration = 0, BrushSize = 0, BrushCompleteRatio = 0;
    bool NeedMakeupItem = false;
    int MakeupMaterialType = 0;
    bool CanSkip = false;
    int MakeupItemDefaultIndex = 0, UnlcokLv = 0;
    RECORD(MakeupStepParamConfig, ID, BigStep, SmallStep, StepDelay, ModelScale, ModelScaleDuration, Focus,
           FocusDuration, BrushSize, BrushCompleteRatio, NeedMakeupItem, MakeupMaterialType, CanSkip,
           MakeupItemDefaultIndex, UnlcokLv)
    int UniqueID() const { return ID; }
};

struct ShopConfig : BaseConfig {
    int ID = 0;
    std::string ProductID;
    int ProductType = 0;
    std::string money, Price;
    int Discount = 0;
    IntLists UnlockCondition;
    int VideoNums = 0;
    std::vector<int> Gift;
    std::vector<std::string> Texture;
    RECORD(ShopConfig, ID, ProductID, ProductType, money, Price, Discount, UnlockCondition, VideoNums, Gift, Texture)
    int UniqueID() const { return ID; }
};

struct ChristmasSystemConfig : BaseConfig {
    int ID = 0, Score = 0;
    std::string GiftIcon;
    int ModelIndex = 0, JumpStepNum = 0;
    RECORD(ChristmasSystemConfig, ID, Score, GiftIcon, ModelIndex, JumpStepNum)
    int UniqueID() const { return ID; }
};

struct PhotoBgConfig : BaseConfig {
    int ID = 0;
    std::string TextureName, IconName;
    int IsActive = 0;
    IntLists UnlockType;
    RECORD(PhotoBgConfig, ID, TextureName, IconName, IsActive, UnlockType)
    int UniqueID() const { return ID; }
};

struct BannerMoudleAConfig : BaseConfig {
    int id = 0, eventID = 0, moudle = 0;
    IntLists condition;
    RECORD(BannerMoudleAConfig, id, eventID, moudle, condition)
    int UniqueID() const { return id; }
};
struct BannerMoudleBConfig : BannerMoudleAConfig {
    RECORD_OF(BannerMoudleBConfig, BannerMoudleAConfig)
};
struct BannerMoudleCConfig : BannerMoudleAConfig {
    RECORD_OF(BannerMoudleCConfig, BannerMoudleAConfig)
};

struct BodyPartMixSystemConfig : BaseConfig {
    int ID = 0, MomId = 0, FatherId = 0;
    std::vector<int> MixOrigin;
    int BodyPart = 0, PrefabIndex = 0, FirstMixCost = 0, MixCost = 0, DressReward = 0, VideoId = 0;
    RECORD(BodyPartMixSystemConfig, ID, MomId, FatherId, MixOrigin, BodyPart, PrefabIndex, FirstMixCost, MixCost,
           DressReward, VideoId)
    int UniqueID() const { return ID; }
};

struct WhiteListConfig : BaseConfig {
    int id = 0;
    std::vector<std::string> UserName, BlackUserNameList;
    RECORD(WhiteListConfig, id, UserName, BlackUserNameList)
    int UniqueID() const { return id; }
};

struct BlackListConfig : BaseConfig {
    int id = 0;
    std::vector<std::string> BlackUserNameList;
    RECORD(BlackListConfig, id, BlackUserNameList)
    int UniqueID() const { return id; }
};

struct ManicureItemConfig : BaseConfig {
    int ID = 0, Type = 0, TextureIndex = 0, SortIndex = 0, UnlockCondition = 0;
    double ScaleX = 0, ScaleY = 0;
    int VideoID = 0;
    RECORD(ManicureItemConfig, ID, Type, TextureIndex, SortIndex, UnlockCondition, ScaleX, ScaleY, VideoID)
    int UniqueID() const { return ID; }
};

struct DiyColorConfig : BaseConfig {
    int ID = 0, TextureIndex = 0, SortIndex = 0;
    std::vector<int> RGB;
    int UnlockCondition = 0, VideoID = 0;
    RECORD(DiyColorConfig, ID, TextureIndex, SortIndex, RGB, UnlockCondition, VideoID)
    int UniqueID() const { return ID; }
};

struct ManicureStepConfig : BaseConfig {
    int ID = 0, Type = 0, SortKey = 0, TextureIndex = 0;
    RECORD(ManicureStepConfig, ID, Type, SortKey, TextureIndex)
    int UniqueID() const { return ID; }
};

struct PropConfig : BaseConfig {
    int id = 0;
    std::string name;
    IntLists PropParameter;
    int type = 0;
    RECORD(PropConfig, id, name, PropParameter, type)
    int UniqueID() const { return id; }
};

struct ParentRandomSystemConfig : BaseConfig {
    int ID = 0, Gender = 0, Probability = 0;
    std::vector<int> Combination;
    RECORD(ParentRandomSystemConfig, ID, Gender, Probability, Combination)
    int UniqueID() const { return ID; }
};

struct AudioAttributeConfig : BaseConfig {
    int id = 0;
    float Duration = 0;
    RECORD(AudioAttributeConfig, id, Duration)
    int UniqueID() const { return id; }
};

} // namespace Velmira2
