// Stickers on the face: one of each kind, where the player has put it.

#include "engine/drawing/graphic.h"
#include "game/play/look.h"

namespace Velmira2 {

namespace {
auto FindSticker(std::vector<StickersMaterialBean>& stickers, int index) {
    return std::find_if(stickers.begin(), stickers.end(),
                        [&](auto& sticker) { return sticker.materialIndex == index; });
}
} // namespace

void Look::ApplyStickers(const std::vector<StickersMaterialBean>& stickers) {
    SelectStickersList = stickers;
    SetBodyPartVisible("stickers", true, figure);
    SetBodyAttachedPartVisible("stickers", false, figure, false);
    for (auto& sticker : SelectStickersList) {
        const std::string path = "stickers/stickers_" + std::to_string(sticker.materialIndex);
        const auto part = GetBodyPart(path, figure);
        if (!part) continue;
        part->SetActive(true);
        SetBodyAttachedPartVisible(path, false, figure, false);
        part->SetLocalPosition({float(sticker.localPosX), float(sticker.localPosY), 0});
    }
}

// A restored sticker is part of the face: no finger takes it any more.
void Look::FreezeStickers() {
    const auto stickers = GetBodyPart("stickers", figure);
    for (int i = 0; stickers && i < stickers->ChildCount(); ++i) {
        const auto sticker = stickers->Child(i);
        if (!sticker) continue;
        for (auto& component : sticker->GetComponents<Component>()) {
            if (!component.As<Drawable>()) component->SetEnabled(false);
        }
    }
}

void Look::ADDStickers(int index, float x, float y) {
    auto sticker = FindSticker(SelectStickersList, index);
    if (sticker == SelectStickersList.end())
        SelectStickersList.push_back({index, x, y});
    else
        *sticker = {index, x, y};
}

int Look::RemoveStickers(int index) {
    const auto sticker = FindSticker(SelectStickersList, index);
    if (sticker != SelectStickersList.end()) SelectStickersList.erase(sticker);
    return SelectStickersList.empty() ? Default : SelectStickersList.back().materialIndex;
}

void Look::UpdateSelectStickersPosition(float x, float y) {
    const auto sticker = FindSticker(SelectStickersList, CurSelectStickersIndex);
    if (sticker != SelectStickersList.end()) *sticker = {CurSelectStickersIndex, x, y};
}

} // namespace Velmira2
