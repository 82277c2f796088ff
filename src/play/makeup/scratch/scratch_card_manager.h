#pragma once
// Lets a part of the customer be painted: puts its picture on a card with a mask in the part's place, and tells once
// when it is done. What was left out follows by itself first.

#include "engine/base/value.h"
#include "play/makeup/scratch/scratch_card.h"
#include "play/makeup/scratch/sprite_card_drag.h"

namespace Velmira2 {

enum class ScratchCardRenderType { Mesh, Sprite, Image }; // what kind of object is the card

class ScratchCardManager : public Component, public ScratchSurface {
public:
    SHARED_TYPE(ScratchCardManager, Component, RenderType, ScratchSurfaceSpriteHasAlpha, MaskProgressCutOffValue,
                EraseTexture, EraseTextureScale, Card, Mode, Progress, MeshCard, SpriteCard, ImageCard, spriteCardDrag)
    static Ref<ScratchCardManager> Instance() { return ScratchSurface::Instance.As<ScratchCardManager>(); }

    ScratchCardRenderType RenderType = ScratchCardRenderType::Sprite;
    bool ScratchSurfaceSpriteHasAlpha = true; // only what is more opaque than the next value counts
    float MaskProgressCutOffValue = 0.33f;
    Ptr<Texture> EraseTexture; // the brush
    Vec2 EraseTextureScale{1, 1};
    Ref<ScratchCard> Card;
    ScratchMode Mode = ScratchMode::Erase;
    Ref<EraseProgress> Progress;
    Ref<SceneObject> MeshCard, SpriteCard, ImageCard;
    Ref<SpriteCardDrag> spriteCardDrag;

    void SetBrushSize(float size) override;
    void SetBrushCompleteRatio(float ratio) override { Progress->SetCompleteRatio(ratio); }
    void SetEraseTexture(Ptr<Texture> stamp) override { Card->Brush = stamp; }
    void SetScratchMode(ScratchMode mode) override;
    void SetScratchSurfaceSprite(Ref<SpriteRenderer> part) override;
    void SetScratchSurfaceSpriteVisible(bool isVisible) override;
    void SetScratchSurfaceSpriteSortingOrder(int order) override;
    void ClearScratchCardSurface(bool isSilent) override;
    void FillScratchCardSurface(bool isSilent) override;
    bool FinishSurface() override { return std::exchange(isOpen, false); }

    bool IsOpen() const { return isOpen; } // a part is being painted and isn't done
    void AutoScratch(Vec3 world) { Card->AutoScratch(world); }
    void AutoCompleteScrath(); // as if enough were done
    void ResetScratchCard() { Card->ClearInstantly(); }
    void RemoveScratchSurface(Ref<SceneObject> target); // the sprite card glides there
    void SetSpriteCardCanDrag(bool can);
    void ChangeSurfaceMaterial(const std::string& name, Action done);
    std::vector<Vec2> ImageAreaCorners() const; // of the image card, at its scale

    void OnCreate() override;
    void OnUpdate() override;

private:
    Ref<SceneObject> CardObject() const;
    void OnScratchCompleted(float hidden, bool isSilent);

    Ptr<Material> surfaceMaterial;
    bool isOpen = false;
    bool isEnding = false; // enough is done
};

} // namespace Velmira2
