#include "screens/home/character_item.h"

#include "engine/motion/animation.h"
#include "engine/motion/tween.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/unlock_model.h"
#include "play/common/person_colors.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/widgets/ui_extension.h"
#include "screens/common/home_stage.h"
#include "screens/home/figure_life.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(CharacterItem)

void CharacterItem::InitializeComponent() {
    characterLock = Get<Image>("CharacterLock");
    imgLock = Get<Image>("ImgLock");
}

void CharacterItem::SetCharacterItemConfig(int place, const CharacterModelConfig& row, Ref<SceneObject> lockEffect) {
    index = place;
    modelIndex = row.ModelIndex;
    modelName = row.ModelName;
    _lockEffectObj = lockEffect;
    RefreshCard();
}

void CharacterItem::RefreshCard() {
    const bool isOpen = GameControl::I()->CharacterIsUnlock(modelIndex) || GameHelper::IsDesignMode();
    const bool isShape = !isOpen || IsStillHidden();
    Get("Locked")->SetActive(isShape);
    if (isShape)
        UIExtension::SetSprite(characterLock, "Character_Unlock_" + std::to_string(modelIndex),
                               UIAtlasName::UIAtlas_Loading, true);
    if (isOpen) LoadCharacterModel(true);
}

void CharacterItem::LoadCharacterModel(bool inSavedLook) {
    HomeStage::LoadFigure(modelName, Get("BtnCharacter"), FigureHeight,
                          [self = Ptr<CharacterItem>(this), inSavedLook](Ref<SceneObject> loaded) {
                              self->figure = loaded;
                              if (self->IsStillHidden()) loaded->SetParent(self->Get("Hole"));
                              if (inSavedLook) GameControl::I()->recoverMakeupStep(loaded, self->modelIndex, false);
                              self->gameObject->GetComponentBelow<PersonColors>()->SuitHair(*loaded);
                          });
}

void CharacterItem::ResetCharacterModel() {
    if (!figure) return;
    SceneObject::Destroy(figure);
    LoadCharacterModel(false);
}

void CharacterItem::RefreshLockState(Ref<SceneObject> lockEffect) {
    imgLock->sceneObject->SetActive(!GameControl::I()->CharacterIsUnlock(modelIndex));
    if (modelIndex != GameControl::I()->ModelIndex) return;
    lockEffect->SetPosition(imgLock->sceneObject->Position());
    if (UnlockManager::Instance().TakeUnlockScreen(modelIndex)) lockEffect->SetActive(true);
}

void CharacterItem::ShowWhoIsFirst(bool isShown) { Get("WhoIsFirst")->SetActive(isShown); }
void CharacterItem::PointAtWhoIsFirst() { Get<Animator>("WhoIsFirst")->Play("hop"); }

bool CharacterItem::IsStillHidden() const { return GameControl::I()->NewGuest() == modelIndex; }

void CharacterItem::PlayLockEffect() {
    if (!IsStillHidden()) return;
    GameControl::I()->GreetNewGuest();
    _lockEffectObj->SetPosition(imgLock->sceneObject->Position());
    _lockEffectObj->SetActive(true);
    Get<Animator>("Locked")->Play("set_free");
    PlaySound(AudioParams::SET_FREE);
    constexpr float Burst = 0.7f; // in the padlock's clip
    const float wholeCard = 2.4f * Get("BtnCharacter")->GetRect().height;
    Tweens::Size(Get("Hole"), {wholeCard, wholeCard}, 0.45f)
        .SetDelay(Burst)
        .SetEase(Ease::InQuad)
        .OnComplete([self = Ptr<CharacterItem>(this)] { self->StepOut(); });
}

void CharacterItem::StepOut() {
    if (figure) figure->SetParent(Get("BtnCharacter"));
    Get("Locked")->SetActive(false);
    Get<FigureLife>("BtnCharacter")->Act("greet");
}

} // namespace Velmira2::UI::MainMenu
