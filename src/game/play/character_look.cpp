// What a character wears. A model is a tree of named parts; a look is made by showing some of them.

#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"

namespace Velmira2 {

namespace {

using Paths = std::vector<const char*>;
using Material = MakeupMaterialType;

struct Slot {
    Material type;
    std::string group;          // whose parts are hidden first
    Paths variants;             // of them shown; "{}" is the material's index
    bool showsChildren = false; // of the variants, too
    Paths underwear = {};       // hidden beneath a real garment
    bool isForBody = false;
};

constexpr const char *Undies = "cloth_fullbody/undies/undies_1", *Shorts = "cloth_fullbody/shorts/shorts_1";

Slot Garment(Material type, const std::string& group, const char* variant, Paths underwear = {}) {
    return {type, "cloth_fullbody/" + group, {variant}, true, std::move(underwear), true};
}

const std::vector<Slot>& Slots() {
    using M = Material;
    static const std::vector<Slot> slots{
        Slot(M::EyeColor, "eye", Paths{"eye_{}_r", "eye_{}_l"}),
        Slot(M::EyeShadow, "eyeshadow", Paths{"eyeshadow_open_{}_l", "eyeshadow_open_{}_r"}),
        Slot(M::Eyeline, "eyeline", Paths{"eyeline_{}_l", "eyeline_{}_r"}),
        Slot(M::Eyelash, "eyelash",
             Paths{"eyelash_down_{}_l", "eyelash_up_{}_l", "eyelash_down_{}_r", "eyelash_up_{}_r"}),
        Slot(M::Eyebrow, "eyebrow", Paths{"eyebrow_{}_l", "eyebrow_{}_r"}),
        Slot(M::Lip, "lip", Paths{"lip_{}"}),
        Slot(M::Hair, "hair", Paths{"hair_{}"}),
        Slot(M::Cloth, "", Paths{}), // shown as FullBody_Cloth
        Slot(M::Headgear, "headgear", Paths{"headgear_{}"}),
        Slot(M::Earring, "earring", Paths{"earring_{}"}),
        Slot(M::Necklace, "necklace", Paths{"necklace_{}"}),
        Slot(M::FaceMakeup, "makeup", Paths{"makeup_{}"}, true),
        Garment(M::FullBody_Cloth, "cloth", "cloth_{}", {Undies}),
        Garment(M::FullBody_Pants, "pants", "pants_{}", {Shorts}),
        Garment(M::FullBody_Kilt, "kilt", "kilt_{}", {Shorts}),
        Garment(M::FullBody_Dress, "dress", "dress_{}", {Undies, Shorts}),
        Garment(M::FullBody_Shoe, "shoe", "shoe_{}"),
        Garment(M::FullBody_Bag, "bag", "bag_{}"),
        Garment(M::FullBody_Wing, "wing", "wings_{}"),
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
    Step step;
    Material type;
};
constexpr Choice Choices[] = {
    {Step::EyeColor, Material::EyeColor},
    {Step::EyeShadow, Material::EyeShadow},
    {Step::Eyeline, Material::Eyeline},
    {Step::Eyelash, Material::Eyelash},
    {Step::Eyebrow, Material::Eyebrow},
    {Step::Lip, Material::Lip},
    {Step::Hair, Material::Hair},
    {Step::Cloth, Material::FullBody_Cloth},
    {Step::Headgear, Material::Headgear},
    {Step::Earring, Material::Earring},
    {Step::Necklace, Material::Necklace},
    {Step::FaceMakeup, Material::FaceMakeup},
    {Step::Stickers, Material::Sticker},
    {Step::BodyCloth, Material::FullBody_Cloth},
    {Step::BodyPants, Material::FullBody_Pants},
    {Step::BodyKilt, Material::FullBody_Kilt},
    {Step::BodyDress, Material::FullBody_Dress},
    {Step::BodyShoe, Material::FullBody_Shoe},
    {Step::BodyBag, Material::FullBody_Bag},
    {Step::BodyWing, Material::FullBody_Wing},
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
    worn[type].index = index;
    if (type == Material::EyeShadow) {
        SetBetMatchMaterialData(index);
        SetParts({"eyeclose/eyeclose_l", "eyeclose/eyeclose_r"}, false, root);
    }
    if (type == Material::Eyebrow) SetBodyAttachedPartVisible("eyebrowcut", false, root, false);
    SetBodyAttachedPartVisible(slot->group, false, root, false);
    for (std::string path : slot->variants) {
        path = slot->group + "/" + path.replace(path.find("{}"), 2, std::to_string(index));
        if (slot->showsChildren)
            SetBodyAttachedPartVisible(path, true, root, true);
        else
            SetBodyPartVisible(path, true, root);
    }
    if (slot->isForBody && index > 0) {
        SetParts(slot->underwear, false, root);
        worn[type].isGarment = true;
    }
}

void GameControl::SetMakeupDefaultIndex(int value) {
    worn.fill({value, value});
    CurSelectStickersIndex = StickersDefaultIndex = value;
}

void GameControl::ChangeFullbodyMakeupItemSelect() {
    for (auto& choice : Choices) {
        if (BigProcess(choice.step) == BigStepStruct::FullBodyClothes && choice.step == CurStep())
            mainUI->ChangeMakeupItemSelect(worn[choice.type].index, worn[choice.type].isGarment);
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
    for (auto& step : *progress->presentMakeup->finishStepList) {
        ApplyFinishedStep(step, *progress, root, withWings);
        // Clothes can be chosen again at any time.
        if (dropFinished && step.bigProcess != BigStepStruct::FullBodyClothes)
            CurCharacterModelBean->RemoveBigStepByBigProcess(step.bigProcess);
    }
}

void GameControl::ApplyFinishedStep(const FinishStepStruct& step, const MakeupModelProgress& progress,
                                    Ref<SceneObject> root, bool withWings) {
    if (const auto* traces = FindTraces(step.bigProcess)) {
        SetParts(traces->hidden, false, root);
        SetParts(traces->shown, true, root);
    }
    if (step.bigProcess == BigProcess(Step::ThinFace) && step.Has(SmallProcess(Step::ThinFace))) {
        SetParts({"Leanface", "facebase"}, false, root);
        SetParts({"Leanface_01", "facebase_01"}, true, root);
    }
    for (auto& choice : Choices) {
        if (BigProcess(choice.step) != step.bigProcess || !step.Has(SmallProcess(choice.step))) continue;
        if (choice.type == Material::FullBody_Wing && !withWings) continue;
        if (choice.type == Material::Sticker) {
            ApplyStickers(GameHelper::GetMakeupMaterialListByType(choice.type, progress), root);
            FreezeStickers(root);
        } else {
            ApplyMaterial(choice.type, GameHelper::GetMakeupMaterialIndexByType(choice.type, progress), root);
        }
    }
}

void GameControl::TakeOffChosen(Step step) {
    if (BigProcess(step) == BigStepStruct::FullBodyClothes) return;
    for (auto& choice : Choices) {
        if (choice.step != step) continue;
        auto* chosen = BigStep->useMakeupMaterialList->Find(int(choice.type));
        if (choice.type == Material::Sticker) {
            ApplyStickers({}, characterModelTrans);
            if (chosen) chosen->stickersMaterialList.emplace();
            continue;
        }
        const int index = worn[choice.type].defaultIndex;
        ApplyMaterial(choice.type, index, characterModelTrans);
        if (chosen) chosen->materialIndex = index;
        if (choice.type == Material::FullBody_Cloth) {
            worn[choice.type].isGarment = false;
            if (!worn[Material::FullBody_Dress].isGarment) SetBodyPartVisible(Undies, true, characterModelTrans);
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
