#pragma once
// The first big step: pimples, mask, beard, a slimmer face, brows, and the wash.

#include "engine/motion/animation.h"
#include "engine/motion/tween.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class CleansingSteps {
public:
    explicit CleansingSteps(MainUI& screen) : screen(screen) {}

    void StartFaceAcne();

    void StartFacialMask();
    void AddFacialMaskFingerSlide(); // it is on: now the player pulls it off
    void SetFaceMaskVisible(bool isVisible);

    void StartBeard();
    void StartThinFace();

    void StartShaveEEyebrow(); // the left one
    void SetShaveLeftEyebrow();
    void StartShaveRightEyebrow();
    void SetShaveRightEyebrow();

    void StartFaceWash();
    void OnWashFaceBubbleStart(); // the player has held the glove for a moment

    void ClearAway(); // what waits on her face for a tool that doesn't come

private:
    // Pimples: each is squeezed, then treated.
    struct Treatment;
    void LoadPimple(int index);
    void TreatPimples(const Treatment& treatment);
    void TreatPimple(const Treatment& treatment, int index, Ref<SceneObject> point);
    void ShowProgress(float seconds);
    void FinishTreatment(const Treatment& treatment);
    void RemovePimples();

    void ShowFaceMaskPeel();
    void SlimFace();

    // The wash: foam in dabs, rubbed by the glove, wiped off by the sponge.
    void PutFoamOn(Ref<SceneObject> point);
    void RubFoam();
    void HoldGlove(bool isHeld);
    void WipeFoam();

    MainUI& screen;
    std::vector<Ref<Skeleton>> pimples;
    std::vector<Tween> bubbles;
};

} // namespace Velmira2::UI::MainMenu
