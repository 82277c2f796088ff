#pragma once
// What the game control asks of the play screen. The screen implements it; tests record it.

#include "engine/drawing/graphic.h"

namespace Velmira2 {

class PlayScreen {
public:
    virtual ~PlayScreen() = default;
    virtual Ref<SceneObject> CharacterModel() const = 0; // absent before it has loaded and after the screen has closed

    virtual void Close() = 0;
    virtual void CharacterPositionReset(std::function<void()> then) = 0;
    virtual void UpdateCharacterPosition(std::function<void()> then) = 0;
    virtual void EyePositionReset() = 0;
    virtual void PlayBlinkAnimation() = 0;
    virtual void SeeHerself() = 0; // and what the player has just done
    virtual void PlayCompleteEffect(bool isShown) = 0;
    // Stopped when the screen closes.
    virtual void DoStartCoroutine(float delay, std::function<void()> action) = 0;
    virtual void DoStartCoroutine(Routine routine) = 0;

    // Header, buttons and lists
    virtual void SetBtnBackOffVisible(bool isVisible, bool isAnimated) = 0;
    virtual void SetBtnNextStepVisible(bool isVisible, bool isAnimated) = 0;
    virtual void SetBtnSaveVisible(bool isVisible, bool isAnimated) = 0;
    virtual void SetMakeupProgress() = 0;
    virtual void UpdateMakeupProgress(int smallStep) = 0;
    virtual void SetMakeupProgressSliderVisible(bool isVisible) = 0;
    virtual void SetMakeupScrollViewVisible(bool isVisible) = 0;
    virtual void ChangeMakeupItemSelect(int makeupItemIndex, bool isShown) = 0;
    virtual bool IsSupportMakeupScrath() const = 0;

    // Tools
    virtual void HideTouchComponentList() = 0;
    virtual void RemoveMakeupMaterial() = 0;
    virtual void RemoveMakeupAction() = 0;
    virtual void SetScratchAreaVisible(bool isVisible) = 0;
    virtual Routine SetScratchArea(Ref<SpriteRenderer> part, std::function<void()> then) = 0;
    virtual void AddFacialMaskFingerSlide() = 0;
    virtual void SetFaceMaskVisible(bool isVisible) = 0;
    virtual void FinishFoundationTrowellingEvent() = 0;
    virtual void FinishStickers() = 0;

    // The finished material of a side
    virtual void SetLeftEyeShadow() = 0;
    virtual void SetRightEyeShadow() = 0;
    virtual void SetLeftEyeLine() = 0;
    virtual void SetRightEyeLine() = 0;
    virtual void SetLeftEyebrow() = 0;
    virtual void SetRightEyebrow() = 0;
    virtual void SetLeftFaceMakeup() = 0;
    virtual void SetRightFaceMakeup() = 0;

    // Step starters: each begins a small step and returns at once
    virtual void StartFaceAcne() = 0;
    virtual void StartFacialMask() = 0;
    virtual void StartBeard() = 0;
    virtual void StartThinFace() = 0;
    virtual void StartShaveEEyebrow() = 0;
    virtual void StartShaveRightEyebrow() = 0;
    virtual void StartFaceWash() = 0;
    virtual void StartFoundationPowder() = 0;
    virtual void StartFoundationTrowelling() = 0;
    virtual void StartFoundationLoosePowder1() = 0;
    virtual void StartFoundationLoosePowder2() = 0;
    virtual void StartNoseShadow() = 0;
    virtual void StartNoseHighlight() = 0;
    virtual void StartEyeColor() = 0;
    virtual void StartEyeShadow() = 0;
    virtual void StartRightEyeShadow() = 0;
    virtual void StartEyeLine() = 0;
    virtual void StartRightEyeLine() = 0;
    virtual void StartEyelash() = 0;
    virtual void StartEyebrow() = 0;
    virtual void StartRightEyebrow() = 0;
    virtual void StartLip() = 0;
    virtual void StartSelectHair() = 0;
    virtual void StartSelectCloth() = 0;
    virtual void StartSelectHeadgear() = 0;
    virtual void StartSelectEarring() = 0;
    virtual void StartSelectNecklace() = 0;
    virtual void StartHaircut() = 0;
    virtual void StartWashHair() = 0;
    virtual void StartFaceMakeup() = 0;
    virtual void StartRightFaceMakeup() = 0;
    virtual void StartSticks() = 0;
    virtual void StartFullBody() = 0;
    virtual void StartSelectBackground() = 0;
};

} // namespace Velmira2
