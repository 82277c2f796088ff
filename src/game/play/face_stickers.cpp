// Stickers on the face: one of each kind, where the player has put it.

#include "game/play/game_control.h"

namespace Velmira2 {

namespace {
auto FindSticker(std::vector<StickersMaterialBean>& stickers, int index) {
    return std::find_if(stickers.begin(), stickers.end(),
                        [&](auto& sticker) { return sticker.materialIndex == index; });
}
} // namespace

void GameControl::ApplyStickers(const std::vector<StickersMaterialBean>& stickers, Ref<SceneObject> root) {
    SelectStickersList = stickers;
    SetBodyPartVisible("stickers", true, root);
    SetBodyAttachedPartVisible("stickers", false, root, false);
    for (auto& sticker : SelectStickersList) {
        const std::string path = "stickers/stickers_" + std::to_string(sticker.materialIndex);
        const auto part = GetBodyPart(path, root);
        if (!part) continue;
        part->SetActive(true);
        SetBodyAttachedPartVisible(path, false, root, false);
        part->SetLocalPosition({float(sticker.localPosX), float(sticker.localPosY), 0});
    }
}

// A restored sticker is part of the face: no finger takes it any more.
void GameControl::FreezeStickers(Ref<SceneObject> root) {
    const auto stickers = GetBodyPart("stickers", root);
    for (int i = 0; stickers && i < stickers->ChildCount(); ++i) {
        const auto sticker = stickers->Child(i);
        if (!sticker) continue;
        for (auto& component : sticker->GetComponents<Component>()) {
            if (!component.As<Drawable>()) component->SetEnabled(false);
        }
    }
}

void GameControl::ADDStickers(int index, float x, float y) {
    auto sticker = FindSticker(SelectStickersList, index);
    if (sticker == SelectStickersList.end())
        SelectStickersList.push_back({index, x, y});
    else
        *sticker = {index, x, y};
}

int GameControl::RemoveStickers(int index) {
    const auto sticker = FindSticker(SelectStickersList, index);
    if (sticker != SelectStickersList.end()) SelectStickersList.erase(sticker);
    return SelectStickersList.empty() ? StickersDefaultIndex : SelectStickersList.back().materialIndex;
}

void GameControl::SaveSelectStickersList() {
    BigStep->AddUseMakeupMaterial(int(MakeupMaterialType::Sticker), SelectStickersList);
}

void GameControl::UpdateSelectStickersPosition(float x, float y) {
    const auto sticker = FindSticker(SelectStickersList, CurSelectStickersIndex);
    if (sticker != SelectStickersList.end()) *sticker = {CurSelectStickersIndex, x, y};
}

} // namespace Velmira2
