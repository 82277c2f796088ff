#include "screens/home/character_item.h"

#include "engine/motion/animation.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/unlock_model.h"
#include "presentation/widgets/ui_extension.h"
#include "screens/common/home_stage.h"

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
    characterLock->sceneObject->SetActive(!isOpen);
    if (isOpen)
        LoadCharacterModel(true);
    else
        UIExtension::SetSprite(characterLock, "Character_Unlock_" + std::to_string(modelIndex),
                               UIAtlasName::UIAtlas_Loading, true);
}

void CharacterItem::LoadCharacterModel(bool inSavedLook) {
    HomeStage::LoadFigure(modelName, Get("BtnCharacter"), FigureHeight,
                          [self = Ptr<CharacterItem>(this), inSavedLook](Ref<SceneObject> loaded) {
                              self->figure = loaded;
                              if (inSavedLook)
                                  GameControl::I()->recoverMakeupStep(loaded, self->modelIndex, false, false);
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
    if (UnlockManager::Instance().CheckModelUnlockState(modelIndex)) lockEffect->SetActive(true);
}

void CharacterItem::ShowWhoIsFirst(bool isShown) { Get("WhoIsFirst")->SetActive(isShown); }
void CharacterItem::PointAtWhoIsFirst() { Get<Animator>("WhoIsFirst")->Play("hop"); }

void CharacterItem::PlayLockEffect() {
    const auto game = GameControl::I();
    if (!game->IsPlayModelLockEffect || game->ModelIndex != modelIndex) return;
    game->IsPlayModelLockEffect = false;
    _lockEffectObj->SetPosition(imgLock->sceneObject->Position());
    _lockEffectObj->SetActive(true);
}

} // namespace Velmira2::UI::MainMenu
