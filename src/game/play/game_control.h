#pragma once
// A make-up or dress-up game from the choice of the character to the photo, and what its screens share. The play screen
// draws and follows the finger; the control keeps the steps, says which comes next, and has it started.
//
// The files: game_control.cpp the way in and out, step_machine.cpp the steps, scratch_steps.cpp those that are painted.

#include "game/play/christmas_score.h"
#include "game/play/look.h"
#include "game/play/play_screen.h"
#include "kernel/modules/control_base.h"

namespace Velmira2 {

enum class ScratchMode;

enum class GameState { Ready, Start, Pause, End };
enum class StepType { Makeup = 1, Manicure, Dressup };

class GameControl : public GameFrame::ControlBase<GameControl> {
public:
    SHARED_TYPE(GameControl, GameFrame::IControl)
    void OnInit() override;
    void OnDispose() override {
        ModelIndex = 1;
        ForgetInstance();
    }

    // The character
    int& ModelIndex = MakeupModel::ModelIndex;
    const MakeupModelProgress* GetMakeupModelProgress(int modelIndex) const {
        return makeupModel->GetMakeupModelProgress(modelIndex);
    }
    int ModelNumber() const; // its ID, the level in reports; 1 when there is no such character
    int IsFirstMakeup() const { return makeupModel->GetCharacterModelMakeupStatus(ModelIndex); }
    bool IsFinishMakeup() const { return makeupModel->IsFinishMakeupSuccess(ModelIndex); }
    bool CharacterIsUnlock(int modelIndex) const;
    bool IsInvited(int modelIndex) const; // has a card at home; others may come with a newer table
    void SelectCharacterModel();          // from the home screen to the choice of a game

    // The next guest, once she is news: home opens on her, and her padlock bursts there, after a restart, too.
    void LetWaitAtHome(int guest);
    std::optional<int> NewGuest() const; // unless she is still locked
    void GreetNewGuest();

    // Into a game
    void GotoMakeup(bool isChristmasIn);
    bool GotoDressup(); // false, and nothing has changed, when she has no clothes step
    void StartMakeup();
    void ResetStepState();             // when the play screen opens
    void init(Ref<PlayScreen> screen); // once the character stands on it
    void StartGame();                  // once she has taken her place

    // Out of it
    void ShutterFinish(CharacterMakeupProgress kind);
    void ShowGameOver();

    StepType PlayStepNumber = StepType::Makeup;
    bool IsFullBodyStep() const { return PlayStepNumber == StepType::Dressup; }
    bool IsBodyPhotoTake() const { return IsFullBodyStep() && IsChangeBackground; } // she has dressed for it
    GameState CurGameState = GameState::Ready;
    Ref<PlayScreen> mainUI; // absent when it has closed
    Look look;              // of the customer in play
    ChristmasScore christmas;
    Ptr<MakeupModel> makeupModel;
    Ptr<ActivityModel> activityModel;

    // The scene behind her, of GameConsts::MakeupThemeBg; nothing: another picture lies there
    std::optional<int> MakeupThemeIndex;
    void DreamOf(int theme); // she writes of it: until her photo it comes back after a restart, too

    // The steps
    Ptr<CharacterModelBean> CurCharacterModelBean; // those still to come
    Ptr<BigStepStruct> BigStep;                    // in play
    std::optional<SmallStepStruct> SmallStep;
    bool IsRewardDue = false; // the big step is finished and kept; its diamonds come with the way on
    const MakeupStepParamConfig* CurMakeupStepParamConfig() const; // null for a step without a row

    void TakeNextBigStep();
    void StartMakeupProcess();
    void StartCurrentStep();
    void FinishSmallStep();     // the player has done it, and she sees it
    void NextSmallStep();       // the Next button
    void BackOffSmallStep();    // the Back button
    void FinishDressing();      // for the photo; one may come back and choose anew
    void SwitchMakeupProcess(); // the end of a big step
    Step CurStep() const {
        return BigStep && SmallStep ? StepOf(BigStep->bigProcess, SmallStep->smallProcess) : Step::None;
    }
    bool IsInPlay(Step step) const { return CurStep() == step; }

    // Painted steps
    bool CanScratch = false;
    OperateDirection curOperateDirection = OperateDirection::None;
    Vec3 CurSpinePositionOffset; // the tip of the tool
    bool IsSupportMakeupScrath() const { return CanScratch && (!mainUI || mainUI->IsSupportMakeupScrath()); }
    void SetSurfaceCanScratch(bool canScratch) { CanScratch = canScratch; }
    // Puts the mask over a part of the character: its picture appears, or goes, where it is painted.
    void InitScratchCardSprite(const std::string& partPath, ScratchMode mode, Action ready);
    void LoadBrushTexture(const std::string& name);

    // Has a small step begun on the play screen; one that paints, once the mask is ready.
    void StartTool(Step step);
    void StartFoundationLoosePowder2(); // the powder on "Bloom"; in no character's steps
    static bool IsPainted(Step step);

    // Dresses any figure in a character's saved look.
    Look recoverMakeupStep(Ref<SceneObject> root, int modelIndex, bool withWings);
    // What was chosen in a step of the game in play goes, on the customer and in the record.
    void TakeOffChosen(Step step);
    void ChangeFullbodyMakeupItemSelect(); // frames the cell of what is worn
    void SaveSelectStickersList();

    // Diamonds
    int GetDiamondsNum() const { return makeupModel->Diamonds(); }
    void AddDiamonds(int count);
    void ReduceDiamonds(int count) { AddDiamonds(-count); }

    // The photo
    void Copy2SystemDCIM(const std::string& path);
    void SetPhotosCameraSize(); // a little higher, for the whole body
    void SetPhotosCameraSizeBack();

private:
    bool EnterGame(StepType game);
    bool IsChatDue() const;
    void RecallDream();
    void ForgetUnfinishedChoices();
    void DropFinishedSteps();

    void DispatchBigProcess();
    void EndSmallStep();
    void ReportProgress();
    void TakeFinishedStep();
    void TakeMaterials();
    void KeepBigStep();
    void PutOutfitOn();

    void OnFinishScratch(const Args&);
    void OnStartOpenFaceMask(const Args&);
    void OnFinishSpriteCardDrag(const Args&);
    void OnHairCutFinish(const Args&);
    void OnGameEnd(const Args&) { ShowGameOver(); }

    int themeGuest = 0;              // whose scene it is
    int LastBigStepProgress = -1;    // the big process reported last
    bool IsChangeBackground = false; // after the last big step a background is chosen
};

} // namespace Velmira2
