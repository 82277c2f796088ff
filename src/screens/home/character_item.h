#pragma once
// A card of the home screen: one character in her saved look, or the shape of one who is still to come.

#include "engine/drawing/graphic.h"
#include "game/tables/config_rows.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class CharacterItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(CharacterItem, GameFrame::BaseItem)
    int index = 0; // place in the carousel
    int modelIndex = 0;

    void InitializeComponent() override;
    void SetCharacterItemConfig(int place, const CharacterModelConfig& row, Ref<SceneObject> lockEffect);
    void RefreshLockState(Ref<SceneObject> lockEffect);
    void PlayLockEffect(); // once, on the card of a character who has just been unlocked
    void ResetCharacterModel();
    void ShowWhoIsFirst(bool isShown); // before her who is locked: padlock, portrait and key
    void PointAtWhoIsFirst();

private:
    static constexpr float FigureHeight = 308;
    void RefreshCard();
    void LoadCharacterModel(bool inSavedLook);
    bool IsStillHidden() const; // open, and her padlock is yet to burst
    void StepOut();

    std::string modelName;
    Ref<SceneObject> figure, _lockEffectObj; // the second is the screen's, for all cards
    Ref<Image> characterLock, imgLock;
};

} // namespace Velmira2::UI::MainMenu
