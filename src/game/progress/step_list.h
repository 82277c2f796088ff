#pragma once
// What a play-through walks through: the character's big steps, each of small steps, with the materials chosen in them.

#include "game/tables/config_rows.h"

#include <algorithm>
#include <utility>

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

// The small steps of all games: the hundreds are the big process, the rest the small one, as in the tables' ids.
enum class Step {
    None,
    Acne = 101,
    FacialMask,
    Beard,
    ThinFace,
    ShaveEyebrow,
    FaceWash,
    Foundation = 201,
    Trowelling,
    LoosePowder,
    NoseShadow = 301,
    NoseHighlight,
    EyeColor = 401,
    EyeShadow,
    Eyeline,
    Eyelash,
    Eyebrow,
    Lip = 501,
    Hair = 601,
    Cloth,
    Headgear = 701,
    Earring,
    Necklace,
    HairCut = 801,
    HairWash,
    FaceMakeup = 901,
    Stickers,
    BodyCloth = 1001,
    BodyPants,
    BodyKilt,
    BodyDress,
    BodyShoe,
    BodyBag,
    BodyWing,
};
} // namespace Velmira2

template <> inline constexpr int Engine::EnumNames::Highest<Velmira2::Step> = 1100;

namespace Velmira2 {

// None for numbers that no step can have: saved looks and tables from servers may hold them.
constexpr Step StepOf(int bigProcess, int smallProcess) {
    const int64_t id = int64_t(bigProcess) * 100 + smallProcess;
    return std::in_range<int>(id) && id % 100 == smallProcess ? Step(id) : Step::None;
}
bool IsKnown(Step step); // one of those above
constexpr int BigProcess(Step step) { return int(step) / 100; }
constexpr int SmallProcess(Step step) { return int(step) % 100; }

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
    std::optional<std::vector<int>> smallStepList; // absent when no small step was finished
    RECORD(FinishStepStruct, bigProcess, smallStepList)
    bool Has(int smallProcess) const {
        return smallStepList &&
               std::find(smallStepList->begin(), smallStepList->end(), smallProcess) != smallStepList->end();
    }
};

// The saved progress and a finished big step share one: a choice written in one is written in both.
class MaterialList : public Counted {
public:
    ENGINE_TYPE_INFO(MaterialList, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    std::vector<MakeupMaterialBean> materials; // at most one for each type

    MakeupMaterialBean* Find(int materialType) {
        auto found = std::find_if(materials.begin(), materials.end(),
                                  [&](auto& material) { return material.materialType == materialType; });
        return found == materials.end() ? nullptr : &*found;
    }
    void Remove(int materialType) {
        std::erase_if(materials, [&](auto& material) { return material.materialType == materialType; });
    }
};

struct EvCondit {
    int mType = 0, mValue = 0;
};
struct GameTempData {};

struct SmallStepStruct {
    int smallStepNumber = 0; // from 1
    int smallProcess = 0;    // which tool
};

class BigStepStruct : public Counted {
public:
    ENGINE_TYPE_INFO(BigStepStruct, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    static constexpr int FullBodyClothes = 10; // the big process of the dress-up game; all others belong to make-up
    BigStepStruct() = default;
    // An entry of a character's steps, as ["4", "1/2/3"]. Steps that this game doesn't know are passed over.
    BigStepStruct(int number, const std::vector<std::string>& entry);

    int bigStepNumber = 0, bigProcess = 0;
    std::vector<SmallStepStruct> smallStepList;
    Ptr<MaterialList> useMakeupMaterialList;
    std::vector<SmallStepStruct> finishSmallStepList;
    int curSmallStepNumber = 0; // how many have been taken

    SmallStepStruct NextSmallStep();    // there must be one: HasNextSmallStep
    SmallStepStruct BackOffSmallStep(); // there must be a previous one
    int smallStepCount() const { return int(smallStepList.size()); }
    bool HasNextSmallStep() const { return curSmallStepNumber < smallStepCount(); }
    const SmallStepStruct* GetPreviousSmallStep() const; // null before the second
    const SmallStepStruct& JumpSmallStep(int position) const { return smallStepList.at(size_t(position)); } // from 0
    void FinishSmallStep();         // the one in play
    void FinishFullBodySmallStep(); // all: clothes are chosen in any order

    void AddUseMakeupMaterial(int materialType, int materialIndex);
    void AddUseMakeupMaterial(int materialType, std::vector<StickersMaterialBean> stickers);
    void RemoveUseMakeupMaterial(int materialType);

private:
    void Finish(const SmallStepStruct& smallStep);
    MakeupMaterialBean& Material(int materialType);
};

// What a character has still to go through.
class CharacterModelBean : public Counted {
public:
    ENGINE_TYPE_INFO(CharacterModelBean, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    explicit CharacterModelBean(const CharacterModelConfig& row);

    const CharacterModelConfig* characterModelConfig;
    std::vector<Ptr<BigStepStruct>> bigStepList;
    int bigStepCount() const { return int(characterModelConfig->MakeupStep.size()); } // of the whole game

    bool HasSteps(bool isDressup) const;
    void RemoveBigStepByBigProcess(int bigProcess); // the first one
    void KeepSteps(bool isDressup);                 // of that game only
    void RemoveAllBigStepExceptFullBody() { KeepSteps(true); }
};

} // namespace Velmira2

// Saved as the plain array of its materials.
template <> inline const Engine::Shape& Engine::Types::ShapeOf<Engine::Ptr<Velmira2::MaterialList>>() {
    using List = Engine::Ptr<Velmira2::MaterialList>;
    static const Shape shape{
        .kind = Kind::Nullable,
        .item = &ShapeOf<std::vector<Velmira2::MakeupMaterialBean>>(),
        .get = [](void* list) -> void* { return As<List>(list) ? &As<List>(list)->materials : nullptr; },
        .make = [](void* list) -> void* { return &(As<List>(list) = New<Velmira2::MaterialList>())->materials; },
        .clear = [](void* list) { As<List>(list) = nullptr; },
    };
    return shape;
}
