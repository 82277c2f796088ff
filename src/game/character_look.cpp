// What a character wears. A model is a tree of named parts; a look is made by showing some of them.

#include "game/config_lookups.h"
#include "game/game_control.h"

namespace Velmira2 {

namespace {

using Paths = std::vector<const char*>;
using Material = MakeupMaterialType;

struct Slot {
    Material type;
    int GameControl::*index;
    int GameControl::*defaultIndex;
    Paths groups;                        // whose children are hidden first
    Paths variants;                      // shown; "{}" is the material's index
    bool showsChildren = false;          // of the variants, too
    bool GameControl::*isWorn = nullptr; // of clothes for the whole body
    Paths underwear = {};                // hidden beneath a real garment
};

constexpr const char *Undies = "cloth_fullbody/undies/undies_1", *Shorts = "cloth_fullbody/shorts/shorts_1";

using G = GameControl;
const std::vector<Slot>& Slots() {
    static const std::vector<Slot> slots{
        {Material::EyeColor, &G::EyeColorIndex, &G::EyeColorDefaultIndex, {"eye"}, {"eye/eye_{}_r", "eye/eye_{}_l"}},
        {Material::EyeShadow,
         &G::EyeShadowIndex,
         &G::EyeShadowDefaultIndex,
         {"eyeshadow"},
         {"eyeshadow/eyeshadow_open_{}_l", "eyeshadow/eyeshadow_open_{}_r"}},
        {Material::Eyeline,
         &G::EyeLineIndex,
         &G::EyeLineDefaultIndex,
         {"eyeline"},
         {"eyeline/eyeline_{}_l", "eyeline/eyeline_{}_r"}},
        {Material::Eyelash,
         &G::EyelashIndex,
         &G::EyelashDefaultIndex,
         {"eyelash"},
         {"eyelash/eyelash_down_{}_l", "eyelash/eyelash_up_{}_l", "eyelash/eyelash_down_{}_r",
          "eyelash/eyelash_up_{}_r"}},
        {Material::Eyebrow,
         &G::EyebrowIndex,
         &G::EyebrowDefaultIndex,
         {"eyebrow", "eyebrowcut"},
         {"eyebrow/eyebrow_{}_l", "eyebrow/eyebrow_{}_r"}},
        {Material::Lip, &G::LipIndex, &G::LipDefaultIndex, {"lip"}, {"lip/lip_{}"}},
        {Material::Hair, &G::HairIndex, &G::HairDefaultIndex, {"hair"}, {"hair/hair_{}"}},
        {Material::Cloth, &G::ClothIndex, &G::ClothDefaultIndex, {}, {}}, // only counted: see FullBody_Cloth
        {Material::Headgear, &G::HeadgearIndex, &G::HeadgearDefaultIndex, {"headgear"}, {"headgear/headgear_{}"}},
        {Material::Earring, &G::EarringIndex, &G::EarringDefaultIndex, {"earring"}, {"earring/earring_{}"}},
        {Material::Necklace, &G::NecklaceIndex, &G::NecklaceDefaultIndex, {"necklace"}, {"necklace/necklace_{}"}},
        {Material::FaceMakeup, &G::FaceMakeupIndex, &G::FaceMakeupDefaultIndex, {"makeup"}, {"makeup/makeup_{}"}, true},
        {Material::FullBody_Cloth,
         &G::BodyClothIndex,
         &G::BodyClothDefaultIndex,
         {"cloth_fullbody/cloth"},
         {"cloth_fullbody/cloth/cloth_{}"},
         true,
         &G::IsBodyClothSuccess,
         {Undies}},
        {Material::FullBody_Pants,
         &G::BodyPantsIndex,
         &G::BodyPantsDefaultIndex,
         {"cloth_fullbody/pants"},
         {"cloth_fullbody/pants/pants_{}"},
         true,
         &G::IsBodyPantsSuccess,
         {Shorts}},
        {Material::FullBody_Kilt,
         &G::BodyKiltIndex,
         &G::BodyKiltDefaultIndex,
         {"cloth_fullbody/kilt"},
         {"cloth_fullbody/kilt/kilt_{}"},
         true,
         &G::IsBodyKiltSuccess,
         {Shorts}},
        {Material::FullBody_Dress,
         &G::BodyDressIndex,
         &G::BodyDressDefaultIndex,
         {"cloth_fullbody/dress"},
         {"cloth_fullbody/dress/dress_{}"},
         true,
         &G::IsBodyDressSuccess,
         {Undies, Shorts}},
        {Material::FullBody_Shoe,
         &G::BodyShoeIndex,
         &G::BodyShoeDefaultIndex,
         {"cloth_fullbody/shoe"},
         {"cloth_fullbody/shoe/shoe_{}"},
         true,
         &G::IsBodyShoeSuccess},
        {Material::FullBody_Bag,
         &G::BodyBagIndex,
         &G::BodyBagDefaultIndex,
         {"cloth_fullbody/bag"},
         {"cloth_fullbody/bag/bag_{}"},
         true,
         &G::IsBodyBagSuccess},
        {Material::FullBody_Wing,
         &G::BodyWingIndex,
         &G::BodyWingDefaultIndex,
         {"cloth_fullbody/wing"},
         {"cloth_fullbody/wing/wings_{}"},
         true,
         &G::IsBodyWingSuccess},
    };
    return slots;
}

const Slot* FindSlot(Material type) {
    for (auto& slot : Slots()) {
        if (slot.type == type) return &slot;
    }
    return nullptr;
}

// The steps in which something is chosen.
struct Choice {
    int bigProcess, smallProcess;
    Material type;
};
constexpr Choice Choices[] = {
    {4, 1, Material::EyeColor},       {4, 2, Material::EyeShadow},       {4, 3, Material::Eyeline},
    {4, 4, Material::Eyelash},        {4, 5, Material::Eyebrow},         {5, 1, Material::Lip},
    {6, 1, Material::Hair},           {6, 2, Material::FullBody_Cloth},  {7, 1, Material::Headgear},
    {7, 2, Material::Earring},        {7, 3, Material::Necklace},        {9, 1, Material::FaceMakeup},
    {9, 2, Material::Sticker},        {10, 1, Material::FullBody_Cloth}, {10, 2, Material::FullBody_Pants},
    {10, 3, Material::FullBody_Kilt}, {10, 4, Material::FullBody_Dress}, {10, 5, Material::FullBody_Shoe},
    {10, 6, Material::FullBody_Bag},  {10, 7, Material::FullBody_Wing},
};

// The picture of a finished step, whatever was chosen in it.
struct Traces {
    int bigProcess;
    Paths hidden, shown;
};
const Traces* FindTraces(int bigProcess) {
    static const std::vector<Traces> traces{
        {1, {"facebase", "beard", "eyebrowcut/eyebrow_l", "eyebrowcut/eyebrow_r"}, {}},
        {2, {"foundation"}, {"base_01", "blush_01"}},
        {3, {}, {"noseshadow", "noseshadow_01"}},
        {4, {}, {"double/left", "double/right"}},
        {8, {"haircut"}, {"hair/hair_0"}},
    };
    for (auto& step : traces) {
        if (step.bigProcess == bigProcess) return &step;
    }
    return nullptr;
}

void SetParts(const Paths& paths, bool isVisible, Ref<SceneObject> root) {
    for (auto* path : paths) GameControl::SetBodyPartVisible(path, isVisible, root);
}

} // namespace

// Parts

Ref<SceneObject> GameControl::GetBodyPart(const std::string& path, Ref<SceneObject> root) {
    return root ? root->ChildAt(path) : nullptr;
}

void GameControl::SetBodyPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root) {
    if (const auto part = GetBodyPart(path, root)) part->SetActive(isVisible);
}

void GameControl::SetBodyAttachedPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root,
                                             bool includeSelf) {
    const auto part = GetBodyPart(path, root);
    if (!part) return;
    if (includeSelf) part->SetActive(isVisible);
    for (int i = 0; i < part->ChildCount(); ++i) {
        if (const auto child = part->Child(i)) child->SetActive(isVisible);
    }
}

// Slots

void GameControl::ApplyMaterial(MakeupMaterialType type, int index, Ref<SceneObject> root) {
    const auto* slot = FindSlot(type);
    if (!slot) return;
    this->*slot->index = index;
    if (type == Material::EyeShadow) {
        SetBetMatchMaterialData(index);
        SetParts({"eyeclose/eyeclose_l", "eyeclose/eyeclose_r"}, false, root);
    }
    for (auto* group : slot->groups) SetBodyAttachedPartVisible(group, false, root, false);
    for (std::string path : slot->variants) {
        path.replace(path.find("{}"), 2, std::to_string(index));
        if (slot->showsChildren)
            SetBodyAttachedPartVisible(path, true, root, true);
        else
            SetBodyPartVisible(path, true, root);
    }
    if (slot->isWorn && index > 0) {
        SetParts(slot->underwear, false, root);
        this->*slot->isWorn = true;
    }
}

void GameControl::SetMakeupDefaultIndex(int value) {
    for (auto& slot : Slots()) {
        this->*slot.index = this->*slot.defaultIndex = value;
        if (slot.isWorn) this->*slot.isWorn = false;
    }
    CurSelectStickersIndex = StickersDefaultIndex = value;
}

void GameControl::ChangeFullbodyMakeupItemSelect() {
    for (auto& choice : Choices) {
        if (choice.bigProcess != BigStepStruct::FullBodyClothes || choice.smallProcess != SmallStep->smallProcess)
            continue;
        const auto* slot = FindSlot(choice.type);
        mainUI->ChangeMakeupItemSelect(this->*slot->index, this->*slot->isWorn);
    }
}

// The saved look

void GameControl::recoverMakeupStep(Ref<SceneObject> root, int modelIndex, bool dropFinished, bool withWings) {
    const auto* progress = makeupModel->GetMakeupModelProgress(modelIndex);
    if (!progress || !progress->presentMakeup || !progress->presentMakeup->finishStepList) return;
    if (progress->isResetMakeup || progress->isResetDressup) {
        using Kind = CharacterMakeupProgress;
        for (auto kind : {Kind::Makeup, Kind::Dressup, Kind::Manicure})
            makeupModel->SetMakeupStepIsReset(modelIndex, kind, false);
        makeupModel->OnSave();
    }
    const auto materials = makeupModel->GetUseMaterialList(modelIndex);
    for (auto& step : *progress->presentMakeup->finishStepList) {
        ApplyFinishedStep(step, *materials, root, withWings);
        // Clothes can be chosen again at any time.
        if (dropFinished && step.bigProcess != BigStepStruct::FullBodyClothes)
            CurCharacterModelBean->RemoveBigStepByBigProcess(step.bigProcess);
    }
}

void GameControl::ApplyFinishedStep(const FinishStepStruct& step, MaterialList& materials, Ref<SceneObject> root,
                                    bool withWings) {
    if (const auto* traces = FindTraces(step.bigProcess)) {
        SetParts(traces->hidden, false, root);
        SetParts(traces->shown, true, root);
    }
    if (step.bigProcess == 1 && step.Has(4)) { // a slimmer face
        SetParts({"Leanface", "facebase"}, false, root);
        SetParts({"Leanface_01", "facebase_01"}, true, root);
    }
    for (auto& choice : Choices) {
        if (choice.bigProcess != step.bigProcess || !step.Has(choice.smallProcess)) continue;
        if (choice.type == Material::FullBody_Wing && !withWings) continue;
        const auto* chosen = materials.Find(int(choice.type));
        if (choice.type == Material::Sticker) {
            ApplyStickers(chosen ? chosen->stickersMaterialList.value_or(std::vector<StickersMaterialBean>())
                                 : std::vector<StickersMaterialBean>(),
                          root);
            FreezeStickers(root);
        } else {
            ApplyMaterial(choice.type, chosen ? chosen->materialIndex : 0, root);
        }
    }
}

// What was chosen in a step goes, on the character and in the record.
void GameControl::RestoreDefault(const BigStepStruct& bigStep, const SmallStepStruct& smallStep) {
    if (bigStep.bigProcess == BigStepStruct::FullBodyClothes) return;
    for (auto& choice : Choices) {
        if (choice.bigProcess != bigStep.bigProcess || choice.smallProcess != smallStep.smallProcess) continue;
        auto* chosen = bigStep.useMakeupMaterialList->Find(int(choice.type));
        if (choice.type == Material::Sticker) {
            ApplyStickers({}, characterModelTrans);
            if (chosen) chosen->stickersMaterialList.emplace();
            continue;
        }
        const int index = this->*FindSlot(choice.type)->defaultIndex;
        ApplyMaterial(choice.type, index, characterModelTrans);
        if (chosen) chosen->materialIndex = index;
        if (choice.type == Material::FullBody_Cloth) {
            IsBodyClothSuccess = false;
            if (!IsBodyDressSuccess) SetBodyPartVisible(Undies, true, characterModelTrans);
        }
    }
}

// Matching materials

void GameControl::SetBetMatchMaterialData(int eyeShadowIndex) {
    const auto* item = MakeupItemConfigManager::Instance().GetMakeupItemConfigByMaterialType(
        ModelIndex, int(Material::EyeShadow), eyeShadowIndex);
    BestMatchMaterialList = item ? item->BestMatchMaterial : IntLists();
}

bool GameControl::isBestMatchMaterial(const MakeupItemConfig& item) const {
    const std::vector pair{item.MakeupMaterialType, item.MakeupMaterialLocation};
    return std::any_of(BestMatchMaterialList.begin(), BestMatchMaterialList.end(),
                       [&](auto& match) { return match.datas == pair; });
}

} // namespace Velmira2
