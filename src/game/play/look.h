#pragma once
// What a figure wears. A figure is a tree of named parts; a look is made by showing some of them. Each figure that is
// dressed has a look of its own: the customer in play is `GameControl::look`.
//
// The files: look.cpp materials and the saved look, face_stickers.cpp the stickers that the player moves.

#include "engine/base/enum_array.h"
#include "engine/scene/scene_object.h"
#include "game/progress/makeup_model.h"

namespace Velmira2 {

// What is chosen in a step; `None` where nothing is.
MakeupMaterialType MaterialOf(Step step);

class Look {
public:
    Look() = default;
    explicit Look(Ref<SceneObject> figure) : figure(figure) {}
    Ref<SceneObject> figure;

    EnumArray<MakeupMaterialType, int> worn{}; // the material's index: worn[MakeupMaterialType::Earring]
    static constexpr int Default = 0;          // what she comes with, and what Back puts there again

    void ApplyMaterial(MakeupMaterialType type, int index);
    void TakeOff(MakeupMaterialType type);
    // The clothes on her that leave no room for such a one, as a dress for a skirt.
    std::vector<MakeupMaterialType> InTheWayOf(MakeupMaterialType type) const;
    void Recover(const MakeupModelProgress& progress, bool withWings); // the saved look
    // Whether it goes with the eye shadow that she wears.
    bool isBestMatchMaterial(const MakeupItemConfig& item) const;

    // Stickers on the face: one of each kind, where the player has put it
    std::vector<StickersMaterialBean> SelectStickersList;
    int CurSelectStickersIndex = 0;
    void ApplyStickers(const std::vector<StickersMaterialBean>& stickers);
    void ADDStickers(int index, float x, float y);
    int RemoveStickers(int index); // the last one that remains, or `Default`
    void ClearStickers() { SelectStickersList.clear(); }
    void UpdateSelectStickersPosition(float x, float y);

    // Parts of a figure by their path below its root; one that isn't there is passed over.
    static Ref<SceneObject> GetBodyPart(const std::string& path, Ref<SceneObject> root);
    static void SetBodyPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root);
    // Its direct children, and with includeSelf the part itself.
    static void SetBodyAttachedPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root,
                                           bool includeSelf);

private:
    void Recover(Step step, const MakeupModelProgress& progress);
    void FreezeStickers();
};

} // namespace Velmira2
