#pragma once
// The screen on which a customer is made up or dressed. The game control says which step comes; the steps of a theme
// are played by a class of their own, which reaches what all of them share through this one:
//
//     customer         the character: her parts, her place, her eyes        customer.h
//     tool             what follows the finger                              step_tool.h
//     touchPoints      the places on her face that wait for the tool        touch_points.h
//     scratchFrame     the frame around a part that is painted              scratch_frame.h
//     controls         buttons, header, slider and shutter                  play_controls.h
//     lists            the materials to choose from                         material_lists.h
//     stillLife        what lies on the table before her                    still_life.h
//     mirror           her old face and the new one                         hand_mirror.h

#include "game/play/play_screen.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/repeated_sound.h"
#include "play/makeup/choice_steps.h"
#include "play/makeup/cleansing_steps.h"
#include "play/makeup/customer.h"
#include "play/makeup/dress_up.h"
#include "play/makeup/eye_steps.h"
#include "play/makeup/face_makeup_steps.h"
#include "play/makeup/foundation_steps.h"
#include "play/makeup/hand_mirror.h"
#include "play/makeup/material_lists.h"
#include "play/makeup/photo_phase.h"
#include "play/makeup/play_controls.h"
#include "play/makeup/scratch_frame.h"
#include "play/makeup/step_tool.h"
#include "play/makeup/still_life.h"
#include "play/makeup/touch_points.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class MainUI : public GameFrame::BaseUI, public PlayScreen {
public:
    SHARED_TYPE(MainUI, GameFrame::BaseUI)
    MainUI();
    void InitializeLater() override;
    void Dispose() override;

    Customer customer{*this};
    StepTool tool{*this};
    TouchPoints touchPoints{*this};
    ScratchFrame scratchFrame{*this};
    PlayControls controls{*this};
    MaterialLists lists{*this};
    StillLife stillLife{*this};
    HandMirror mirror{*this};
    PhotoPhase photoPhase{*this};

    CleansingSteps cleansing{*this};
    FoundationSteps foundation{*this};
    EyeSteps eyes{*this};
    ChoiceSteps choices{*this};
    FaceMakeupSteps faceMakeup{*this};
    DressUp dressUp{*this};

    void Close() override { CloseSelf(); }
    void StartStep(Step step, OperateDirection side) override;
    void FinishSide(Step step, OperateDirection side) override;
    Ref<SceneObject> CharacterModel() const override { return customer.model; }
    // 0 or less: inside the call. What waits ends with the screen.
    void DoStartCoroutine(float delay, std::function<void()> action) override;
    void DoStartCoroutine(Routine routine) override;

    // What the game control asks for goes to the theme that it belongs to.
    void CharacterPositionReset(std::function<void()> then) override { customer.CharacterPositionReset(then); }
    void UpdateCharacterPosition(std::function<void()> then) override { customer.UpdateCharacterPosition(then); }
    Routine SetScratchArea(Ref<SpriteRenderer> part, std::function<void()> then) override {
        return scratchFrame.SetScratchArea(part, std::move(then));
    }
    void SetBtnBackOffVisible(bool isVisible, bool isAnimated) override { controls.back.Show(isVisible, isAnimated); }
    void SetBtnNextStepVisible(bool isVisible, bool isAnimated) override { controls.next.Show(isVisible, isAnimated); }
    void SetBtnSaveVisible(bool isVisible, bool) override { controls.SetBtnSaveVisible(isVisible); }
    void ChangeMakeupItemSelect(int item, bool isShown) override { lists.ChangeMakeupItemSelect(item, isShown); }
    bool IsSupportMakeupScrath() const override { return !lists.IsNewViewShown(); }
    void SetMakeupProgress() override;
    void UpdateMakeupProgress(int smallStep) override { controls.UpdateMakeupProgress(smallStep); }

#define TO(theme, name)                                                                                                \
    void name() override { theme.name(); }
#define SHOWN_BY(theme, name)                                                                                          \
    void name(bool isShown) override { theme.name(isShown); }
    SHOWN_BY(controls, PlayCompleteEffect)
    SHOWN_BY(controls, SetMakeupProgressSliderVisible)
    SHOWN_BY(lists, SetMakeupScrollViewVisible)
    SHOWN_BY(scratchFrame, SetScratchAreaVisible)
    SHOWN_BY(cleansing, SetFaceMaskVisible)
    TO(customer, EyePositionReset)
    TO(customer, PlayBlinkAnimation)
    TO(customer, SeeHerself)
    TO(touchPoints, HideTouchComponentList)
    TO(tool, RemoveMakeupMaterial)
    TO(tool, RemoveMakeupAction)

    TO(cleansing, AddFacialMaskFingerSlide)

    TO(foundation, FinishFoundationTrowellingEvent)

    TO(faceMakeup, FinishStickers)

    TO(dressUp, StartFullBody)
    TO(dressUp, StartSelectBackground)
#undef TO
#undef SHOWN_BY

private:
    void ListenToEvents();
    void Hear(const char* event, GameFrame::MsgDispatcher::EventHandler handler);

    std::vector<std::pair<std::string, GameFrame::MsgDispatcher::EventHandler>> listeners;
    std::vector<RoutineHandle> routineList;
    RepeatedSound scratchAudio;
};

} // namespace Velmira2::UI::MainMenu
