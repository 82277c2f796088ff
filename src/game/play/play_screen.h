#pragma once
// What the game control asks of the play screen. The screen implements it; tests record it.

#include "engine/drawing/graphic.h"
#include "game/progress/step_list.h"

namespace Velmira2 {

enum class OperateDirection { None, Left, Right }; // the half of a tool for two sides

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

    // Each begins, or ends, a small step and returns at once. What has two sides is begun on the left; when that side
    // is finished, on the right.
    virtual void StartStep(Step step, OperateDirection side) = 0;
    virtual void FinishSide(Step step, OperateDirection side) = 0;
    virtual void StartFullBody() = 0;
    virtual void StartSelectBackground() = 0;
};

} // namespace Velmira2
