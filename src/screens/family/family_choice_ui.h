#pragma once
// A wheel finds a mother, then a father, and their baby grows into the child that the family mode dresses.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"
#include "screens/family/family.h"
#include "screens/family/parent_wheel.h"

namespace Velmira2::UI::MainMenu {

class FamilyChoiceUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(FamilyChoiceUI, GameFrame::BaseUI)
    FamilyChoiceUI();
    void InitializeLater() override;
    void CloseBefore() override;

private:
    void OnDrawVideoPlayed(bool isWatched);
    void OnRestartVideoPlayed(bool isWatched);
    void StartDraw();
    void SpinTurntable();
    void OnWheelTurned(float segment); // its angle
    void OnSpinComplete();
    void ShowDrawnParent(GenderType gender);
    void FlyFromWheel(GenderType gender);
    void OnNextClick();
    void OnGoMakeClick();
    void OnCloseClick();

    void SetWheelButtonsEnabled(bool isEnabled);
    int& DrawnId(GenderType gender) { return gender == GenderType::Woman ? family.MotherId : family.FatherId; }
    void RevealBaby();
    void OnRevealed(const std::string& what);
    void Play(const char* clip, int layer); // of the screen's own

    Family family;
    GenderType curGender = GenderType::Woman;
    Sequence spinSequence, lightSequence;
    Ref<SceneObject> winner; // whose place on the wheel is empty
    Ref<SceneObject> figure; // the child
    int lastBorder = 0;
    double lastTick = 0;
};

} // namespace Velmira2::UI::MainMenu
