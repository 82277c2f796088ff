#include "play/makeup/scratch/scratch_card_manager.h"

#include "engine/motion/tween.h"
#include "engine/system/time.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "resources/bundles/res_load_helper.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(ScratchCardManager)

void ScratchCardManager::OnCreate() {
    ScratchSurface::Instance = Ref<ScratchSurface>(this, this);
    surfaceMaterial = New<Material>();
    surfaceMaterial->effect = Effect::Masked;
    Card->Brush = EraseTexture;
    Card->BrushScale = EraseTextureScale;
    Card->Mode = Mode;
    Progress->OnCompleted.Add(On<&ScratchCardManager::OnScratchCompleted>(this));
    for (auto& card : {MeshCard, SpriteCard, ImageCard}) {
        if (card) card->SetActive(false); // until a part is painted
    }
}

Ref<SceneObject> ScratchCardManager::CardObject() const {
    return RenderType == ScratchCardRenderType::Sprite  ? SpriteCard
           : RenderType == ScratchCardRenderType::Image ? ImageCard
                                                        : MeshCard;
}

void ScratchCardManager::SetScratchSurfaceSprite(Ref<SpriteRenderer> part) {
    const auto object = CardObject();
    const auto sprite = object->GetComponent<SpriteRenderer>();
    const auto image = object->GetComponent<Image>();
    if (sprite) {
        sprite->sprite = part->sprite;
        sprite->material = surfaceMaterial;
        sprite->color = part->color;
        sprite->color.a = 1; // also where a pale preview stands
        sprite->order = part->order;
    } else if (image) {
        image->sprite = part->sprite;
        image->material = surfaceMaterial;
        image->SetNativeSize();
    } else {
        return;
    }
    object->SetPosition(part->sceneObject->Position());
    Card->Surface = object->GetComponent<Drawable>();
    Card->init(*part->sprite, ScratchSurfaceSpriteHasAlpha ? MaskProgressCutOffValue : -1);
    surfaceMaterial->textures["_MaskTex"] = Card->RenderTexture();
    object->SetActive(true);
    isOpen = true;
    isEnding = false;
}

void ScratchCardManager::SetScratchSurfaceSpriteVisible(bool isVisible) {
    CardObject()->SetActive(isVisible);
    if (!isVisible) isOpen = isEnding = false;
}

void ScratchCardManager::SetScratchSurfaceSpriteSortingOrder(int order) {
    if (const auto sprite = CardObject()->GetComponent<SpriteRenderer>()) sprite->order = order;
}

void ScratchCardManager::SetBrushSize(float size) { MsgDispatcher::SendMessage(GameEvent::Change_Brush_Size, {size}); }

void ScratchCardManager::SetScratchMode(ScratchMode mode) {
    if (std::exchange(Card->Mode, mode) != mode) Progress->ResetProgress();
}

void ScratchCardManager::ClearScratchCardSurface(bool isSilent) {
    Card->ClearInstantly();
    Progress->ResetProgress();
    Progress->UpdateProgress(isSilent);
}

void ScratchCardManager::FillScratchCardSurface(bool isSilent) {
    Card->FillInstantly();
    Progress->ResetProgress();
    Progress->UpdateProgress(isSilent);
}

void ScratchCardManager::AutoCompleteScrath() {
    if (isOpen) isEnding = true; // or the strokes have done it
}

void ScratchCardManager::OnUpdate() {
    constexpr float Seconds = 0.25f;
    if (!isEnding) return;
    Card->Fade(float(Time::Delta()) / Seconds);
    if (Card->Hidden() != (Card->Mode == ScratchMode::Erase ? 1.f : 0.f)) return;
    isEnding = false;
    MsgDispatcher::SendMessage(GameEvent::Finish_Scratch);
}

void ScratchCardManager::RemoveScratchSurface(Ref<SceneObject> target) {
    Tweens::KillAll(SpriteCard);
    Tweens::Move(SpriteCard, target->Position(), 1);
}

void ScratchCardManager::SetSpriteCardCanDrag(bool can) {
    if (spriteCardDrag) spriteCardDrag->SetSpriteCardCanDrag(can);
}

void ScratchCardManager::ChangeSurfaceMaterial(const std::string& name, Action done) {
    ResLoadHelper::LoadMaterial(name, [self = Ref<ScratchCardManager>(this), done](Ptr<ResourcesInfo> info) {
        const auto loaded = info ? info->mainObject.As<Material>() : nullptr;
        if (!self || !loaded) return;
        self->surfaceMaterial->effect = loaded->effect;
        if (done) done();
    });
}

std::vector<Vec2> ScratchCardManager::ImageAreaCorners() const {
    std::vector<Vec2> corners;
    if (!ImageCard) return corners;
    for (const Vec3& corner : ImageCard->WorldCorners()) corners.push_back(corner * ImageCard->LocalScale());
    return corners;
}

void ScratchCardManager::OnScratchCompleted(float, bool isSilent) {
    if (!isSilent) isEnding = true;
}

} // namespace Velmira2
