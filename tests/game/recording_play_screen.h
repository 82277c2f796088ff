#pragma once
// A play screen that notes what it is asked for, and does at once what takes time on the real one.

#include "game/play/game_control.h"
#include "game/play/scratch_surface.h"
#include "kernel/events/update_manager.h"

namespace Velmira2 {

class RecordingPlayScreen : public Counted, public PlayScreen {
public:
    ENGINE_TYPE_INFO(RecordingPlayScreen, Counted)
    const Type& GetType() const override { return TypeInfo(); }

    std::vector<std::string> calls;
    std::vector<float> delays; // of the actions that had to wait
    Ref<SceneObject> model;
    bool isNextShown = false, isSaveShown = false, isBackgroundAsked = false;

    Ref<SceneObject> CharacterModel() const override { return model; }

#define RECORDED(name)                                                                                                 \
    void name() override { calls.push_back(#name); }
    ENGINE_EACH(RECORDED, Close, EyePositionReset, PlayBlinkAnimation, SeeHerself, SetMakeupProgress,
                HideTouchComponentList, RemoveMakeupMaterial, RemoveMakeupAction, AddFacialMaskFingerSlide,
                FinishFoundationTrowellingEvent, FinishStickers, StartFullBody)
#undef RECORDED

    void StartStep(Step step, OperateDirection side) override {
        constexpr Step WithSides[] = {Step::ShaveEyebrow, Step::EyeShadow, Step::Eyeline, Step::Eyebrow,
                                      Step::FaceMakeup};
        const bool hasSides = std::ranges::find(WithSides, step) != std::end(WithSides);
        calls.push_back((side == OperateDirection::Right ? "StartRight" : "Start") + EnumText(step));
        GameControl::I()->curOperateDirection = hasSides ? side : OperateDirection::None;
    }
    void FinishSide(Step, OperateDirection) override {}
    void StartSelectBackground() override {
        calls.push_back("StartSelectBackground");
        isBackgroundAsked = true;
    }
    void CharacterPositionReset(std::function<void()> then) override { then(); }
    void UpdateCharacterPosition(std::function<void()> then) override { then(); }
    void DoStartCoroutine(float delay, std::function<void()> action) override {
        if (delay > 0) delays.push_back(delay);
        action();
    }
    void DoStartCoroutine(Routine routine) override {
        GameFrame::UpdateManager::Instance()->StartRoutine(std::move(routine));
    }
    Routine SetScratchArea(Ref<SpriteRenderer>, std::function<void()> then) override {
        then();
        co_return;
    }
    void PlayCompleteEffect(bool) override {}
    void SetBtnBackOffVisible(bool, bool) override {}
    void SetBtnNextStepVisible(bool isVisible, bool) override { isNextShown = isVisible; }
    void SetBtnSaveVisible(bool isVisible, bool) override { isSaveShown = isVisible; }
    void UpdateMakeupProgress(int) override {}
    void SetMakeupProgressSliderVisible(bool) override {}
    void SetMakeupScrollViewVisible(bool) override {}
    void ChangeMakeupItemSelect(int, bool) override {}
    bool IsSupportMakeupScrath() const override { return true; }
    void SetScratchAreaVisible(bool) override {}
    void SetFaceMaskVisible(bool) override {}
};

class IdleMask : public Counted, public ScratchSurface {
public:
    ENGINE_TYPE_INFO(IdleMask, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    void SetBrushSize(float) override {}
    void SetBrushCompleteRatio(float) override {}
    void SetEraseTexture(Ptr<Texture>) override {}
    void SetScratchMode(ScratchMode) override {}
    void SetScratchSurfaceSprite(Ref<SpriteRenderer>) override {}
    void SetScratchSurfaceSpriteVisible(bool) override {}
    void SetScratchSurfaceSpriteSortingOrder(int) override {}
    void ClearScratchCardSurface(bool) override {}
    void FillScratchCardSurface(bool) override {}
    bool FinishSurface() override { return true; }
};

} // namespace Velmira2
