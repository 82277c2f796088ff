#pragma once
// The choice of a game for the current character: make-up, dress-up or nails, with a mark on what is done and a hint at
// what comes next. Opened with true when the last of them has just been played.

#include "engine/motion/tween.h"
#include "game/progress/makeup_model.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class CharacerReadyUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(CharacerReadyUI, GameFrame::BaseUI)
    CharacerReadyUI();
    void InitializeLater() override;
    void OpenLater() override;

private:
    const MakeupModelProgress* Progress() const; // null for a new character
    void BindButtons();
    void LoadCharacterModel();
    void ShowGuideFinger();
    void ShowFinishEffect();
    void MoveFinger(Engine::Tween way);
    void RefreshCompleteMarks();

    void ChooseMakeup();
    void ChooseDressup();
    void ChooseManicure();
    void ChooseNextStep();
    void OpenSetting();
    void GoHome();

    Ptr<MakeupModel> makeupModel;
};

} // namespace Velmira2::UI::MainMenu
