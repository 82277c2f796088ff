#pragma once
// What a play-through walks through: the character's big steps, each of small steps, with the materials chosen in them.

#include "game/config_rows.h"

namespace Velmira2 {

enum class MakeupMaterialType {
    None,
    EyeColor,
    EyeShadow,
    Eyeline,
    Eyelash,
    Eyebrow,
    Lip,
    Hair,
    Cloth,
    Headgear,
    Earring,
    Necklace,
    FaceMakeup,
    Sticker,
    FullBody_Cloth,
    FullBody_Pants,
    FullBody_Kilt,
    FullBody_Dress,
    FullBody_Shoe,
    FullBody_Bag,
    FullBody_Wing,
    End,
};

// Saved records: the names are their JSON keys.
struct StickersMaterialBean {
    int materialIndex = 0;
    double localPosX = 0, localPosY = 0;
    RECORD(StickersMaterialBean, materialIndex, localPosX, localPosY)
};

struct MakeupMaterialBean {
    int materialType = 0, materialIndex = 0;
    std::optional<std::vector<StickersMaterialBean>> stickersMaterialList; // of stickers only
    RECORD(MakeupMaterialBean, materialType, materialIndex, stickersMaterialList)
};

struct FinishStepStruct {
    int bigProcess = 0;
    std::vector<int> smallStepList;
    RECORD(FinishStepStruct, bigProcess, smallStepList)
};

// A list that the saved progress and the big step in play share: a choice written in one is written in both.
class MaterialList : public Counted {
public:
    ENGINE_TYPE_INFO(MaterialList, Counted, materials)
    const Type& GetType() const override { return TypeInfo(); }
    std::vector<MakeupMaterialBean> materials; // at most one for each type
};

struct SmallStepStruct {
    int smallStepNumber = 0; // from 1
    int smallProcess = 0;    // which tool
};

class BigStepStruct : public Counted {
public:
    ENGINE_TYPE_INFO(BigStepStruct, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    BigStepStruct() = default;
    BigStepStruct(int number, const std::vector<std::string>& entry);

    int bigStepNumber = 0, bigProcess = 0;
    std::vector<SmallStepStruct> smallStepList;
    Ptr<MaterialList> useMakeupMaterialList;
    std::vector<SmallStepStruct> finishSmallStepList;
    int curSmallStepNumber = 0; // how many have been taken
};

} // namespace Velmira2
