#include "play/makeup/face_makeup_steps.h"

#include "game/play/scratch_surface.h"
#include "play/common/leading_finger.h"
#include "play/makeup/cells/sticker_control.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/painted_material.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

using Material = MakeupMaterialType;

namespace {

constexpr PaintedMaterial Motif{Material::FaceMakeup, "makeup", "makeup/makeup_{0}/makeup_{1}", "EyeShadow"};

std::string StickerPath(int sticker) { return Format("stickers/stickers_{0}", sticker); }

} // namespace

// Face paint

void FaceMakeupSteps::StartFaceMakeup() { screen.lists.ShowStepMaterialList(); }

void FaceMakeupSteps::selectFaceMakeupMaterialItem(MakeupItem& item) {
    if (item.makeupItemIndex == 0) return RemoveFaceMakeup();
    if (Motif.Index() == item.makeupItemIndex) return;
    Motif.Choose(screen, item);
    screen.customer.ShowPart(Format("makeup/makeup_{0}", item.makeupItemIndex), true);
    for (auto* half : {"l", "r"}) screen.customer.SetBodyPartOpacity(Motif.PartOn(half), 0.2f); // a pale preview
}

void FaceMakeupSteps::RemoveFaceMakeup() {
    const auto game = GameControl::I();
    game->look.worn[Material::FaceMakeup] = 0;
    game->CanScratch = false;
    if (const auto mask = ScratchSurface::Instance) mask->SetScratchSurfaceSpriteVisible(false);
    screen.scratchFrame.SetScratchAreaVisible(false);
    screen.tool.RemoveAllMakeupMaterial();
    screen.controls.next.Show(game->CurMakeupStepParamConfig()->CanSkip, true);
    screen.customer.HideChildren("makeup");
}

void FaceMakeupSteps::SetLeftFaceMakeup() { screen.customer.SetBodyPartOpacity(Motif.PartOn("l"), 1); }
void FaceMakeupSteps::StartRightFaceMakeup() { Motif.PaintRightSide(screen); }

void FaceMakeupSteps::SetRightFaceMakeup() {
    screen.lists.SetMakeupScrollViewVisible(false);
    screen.customer.SetBodyPartOpacity(Motif.PartOn("r"), 1);
}

// Stickers

void FaceMakeupSteps::StartSticks() {
    const auto game = GameControl::I();
    game->look.ClearStickers();
    game->look.CurSelectStickersIndex = Look::Default;
    screen.lists.ShowStepMaterialList();
}

void FaceMakeupSteps::selectSticksMaterialItem(MakeupItem& item) {
    const auto game = GameControl::I();
    const int sticker = item.makeupItemIndex;
    LetGoOfSticker();
    screen.touchPoints.Group("Stickers")->SetActive(sticker > 0);
    if (sticker == 0) {
        screen.customer.HideChildren("stickers");
        game->look.CurSelectStickersIndex = Look::Default;
        game->look.ClearStickers();
    } else if (sticker == game->look.CurSelectStickersIndex) {
        OnRemoveSticker(sticker);
    } else {
        game->look.CurSelectStickersIndex = sticker;
        selectSticker();
    }
}

void FaceMakeupSteps::selectSticker() {
    const auto game = GameControl::I();
    const int sticker = game->look.CurSelectStickersIndex;
    if (sticker <= 0) return screen.lists.ShowFrames(false);
    const auto part = screen.customer.Part(StickerPath(sticker));
    if (!part) return;
    part->SetActive(true);
    game->look.ADDStickers(sticker, part->LocalPosition().x, part->LocalPosition().y);
    const auto control = part->GetComponent<StickerControl>();
    if (!control) return;
    const auto area = screen.touchPoints.Group("Stickers");
    control->SetEnabled(true);
    control->SetRectParams(area->GetRect(), area->LocalScale(), area, sticker);
    control->SelectMe();
}

// The other hand may still drag it.
void FaceMakeupSteps::LetGoOfSticker() {
    if (!LeadingFinger::Touch()) return;
    const auto part = screen.customer.Part(StickerPath(GameControl::I()->look.CurSelectStickersIndex));
    if (const auto control = part ? part->GetComponent<StickerControl>() : nullptr) control->OutMe();
}

void FaceMakeupSteps::OnSelectSticker(int sticker) {
    GameControl::I()->look.CurSelectStickersIndex = sticker;
    screen.lists.ChangeMakeupItemSelect(sticker, true);
}

void FaceMakeupSteps::OnRemoveSticker(int sticker) {
    if (const auto part = screen.customer.Part(StickerPath(sticker))) {
        part->SetActive(false);
        if (const auto control = part->GetComponent<StickerControl>()) control->SelectOther();
    }
    GameControl::I()->look.CurSelectStickersIndex = GameControl::I()->look.RemoveStickers(sticker);
    selectSticker();
}

// From now on they are part of the face.
void FaceMakeupSteps::FinishStickers() {
    LetGoOfSticker();
    GameControl::I()->SaveSelectStickersList();
    screen.touchPoints.Group("Stickers")->SetActive(false);
    const auto stickers = screen.customer.Part("stickers");
    for (int i = 0; stickers && i < stickers->ChildCount(); ++i) {
        const auto control = stickers->Child(i)->GetComponent<StickerControl>();
        if (!control) continue;
        control->SelectOther();
        control->SetEnabled(false);
    }
}

} // namespace Velmira2::UI::MainMenu
