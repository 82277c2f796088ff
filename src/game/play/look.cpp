#include "game/play/look.h"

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
    Paths underwear = {};       // that it covers
};

constexpr const char *Undies = "cloth_fullbody/undies/undies_1", *Shorts = "cloth_fullbody/shorts/shorts_1";

Slot Garment(Material type, const std::string& group, const char* variant, Paths underwear = {}) {
    return {type, "cloth_fullbody/" + group, {variant}, true, std::move(underwear)};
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

bool Covers(const Slot& garment, const char* underwear) { return std::ranges::count(garment.underwear, underwear) > 0; }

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

// What else is left on her, or gone for good: by one small step, or by a big one whatever its small ones were.
constexpr int AnySmallStep = 0;
struct Trace {
    Step step;
    Paths hidden, shown = {};
};
const std::vector<Trace>& Traces() {
    static const std::vector<Trace> traces{
        {StepOf(1, AnySmallStep), {"facebase", "beard", "eyebrowcut/eyebrow_l", "eyebrowcut/eyebrow_r"}},
        {Step::ThinFace, {"Leanface", "facebase"}, {"Leanface_01", "facebase_01"}},
        {StepOf(2, AnySmallStep), {"foundation"}, {"base_01", "blush_01"}},
        {StepOf(3, AnySmallStep), {}, {"noseshadow", "noseshadow_01"}},
        {StepOf(4, AnySmallStep), {}, {"double/left", "double/right"}},
        {StepOf(8, AnySmallStep), {"haircut"}, {"hair/hair_0"}},
    };
    return traces;
}

void SetParts(const Paths& paths, bool isVisible, Ref<SceneObject> root) {
    for (auto* path : paths) Look::SetBodyPartVisible(path, isVisible, root);
}

} // namespace

Material MaterialOf(Step step) {
    const auto* found = std::ranges::find(Choices, step, &Choice::step);
    return found == std::end(Choices) ? Material::None : found->type;
}

// Parts

Ref<SceneObject> Look::GetBodyPart(const std::string& path, Ref<SceneObject> root) {
    return root ? root->ChildAt(path) : nullptr;
}

void Look::SetBodyPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root) {
    if (const auto part = GetBodyPart(path, root)) part->SetActive(isVisible);
}

void Look::SetBodyAttachedPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root,
                                      bool includeSelf) {
    const auto part = GetBodyPart(path, root);
    if (!part) return;
    if (includeSelf) part->SetActive(isVisible);
    for (int i = 0; i < part->ChildCount(); ++i) {
        if (const auto child = part->Child(i)) child->SetActive(isVisible);
    }
}

// Materials

void Look::ApplyMaterial(MakeupMaterialType type, int index) {
    const auto* slot = FindSlot(type);
    if (!slot) return;
    worn[type] = index;
    if (type == Material::EyeShadow) SetParts({"eyeclose/eyeclose_l", "eyeclose/eyeclose_r"}, false, figure);
    if (type == Material::Eyebrow) SetBodyAttachedPartVisible("eyebrowcut", false, figure, false);
    SetBodyAttachedPartVisible(slot->group, false, figure, false);
    for (std::string path : slot->variants) {
        path = slot->group + "/" + path.replace(path.find("{}"), 2, std::to_string(index));
        if (slot->showsChildren)
            SetBodyAttachedPartVisible(path, true, figure, true);
        else
            SetBodyPartVisible(path, true, figure);
    }
    // Nobody stands naked.
    for (auto* part : slot->underwear) {
        const auto covers = [&](auto& garment) { return worn[garment.type] != Default && Covers(garment, part); };
        SetBodyPartVisible(part, std::ranges::none_of(Slots(), covers), figure);
    }
}

void Look::TakeOff(MakeupMaterialType type) {
    type == Material::Sticker ? ApplyStickers({}) : ApplyMaterial(type, Default);
}

std::vector<MakeupMaterialType> Look::InTheWayOf(MakeupMaterialType type) const {
    std::vector<Material> inTheWay;
    for (auto& garment : Slots()) {
        if (garment.type == type || worn[garment.type] == Default) continue;
        const auto isCovered = [&](auto* part) { return Covers(garment, part); };
        if (std::ranges::any_of(FindSlot(type)->underwear, isCovered)) inTheWay.push_back(garment.type);
    }
    return inTheWay;
}

bool Look::isBestMatchMaterial(const MakeupItemConfig& item) const {
    const auto* shadow = MakeupItemConfigManager::Instance().GetMakeupItemConfigByMaterialType(
        item.CharacterModelIndex, int(Material::EyeShadow), worn[Material::EyeShadow]);
    const std::vector pair{item.MakeupMaterialType, item.MakeupMaterialLocation};
    return shadow && std::ranges::any_of(shadow->BestMatchMaterial, [&](auto& match) { return match.datas == pair; });
}

// The saved look

void Look::Recover(const MakeupModelProgress& progress, bool withWings) {
    for (auto& finished : progress.FinishedSteps()) {
        Recover(StepOf(finished.bigProcess, AnySmallStep), progress);
        for (int small : finished.smallStepList.value_or(std::vector<int>())) {
            const Step step = StepOf(finished.bigProcess, small);
            if (withWings || step != Step::BodyWing) Recover(step, progress);
        }
    }
}

void Look::Recover(Step step, const MakeupModelProgress& progress) {
    for (auto& trace : Traces()) {
        if (trace.step != step) continue;
        SetParts(trace.hidden, false, figure);
        SetParts(trace.shown, true, figure);
    }
    const auto type = MaterialOf(step);
    if (type == Material::Sticker) {
        ApplyStickers(GameHelper::GetMakeupMaterialListByType(type, progress));
        FreezeStickers();
    } else if (type != Material::None) {
        ApplyMaterial(type, GameHelper::GetMakeupMaterialIndexByType(type, progress));
    }
}

} // namespace Velmira2
