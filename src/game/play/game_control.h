#pragma once
// A make-up or dress-up game from the choice of the character to the photo, and what its screens share. The play screen
// draws and follows the finger; the control keeps the steps, says which comes next, and has it started.
//
// The files: game_control.cpp the way in and out, step_machine.cpp the steps, scratch_steps.cpp those that are painted,
// character_look.cpp and face_stickers.cpp what a character wears, christmas_score.cpp the points.

#include "engine/base/enum_array.h"
#include "game/play/play_screen.h"
#include "game/progress/activity_model.h"
#include "game/progress/makeup_model.h"
#include "kernel/modules/control_base.h"

namespace Velmira2 {

class ScratchSurface;
enum class ScratchMode;

enum class GameState { Ready, Start, Pause, End };
enum class StepType { Makeup = 1, Manicure, Dressup };
enum class OperateDirection { None, Left, Right }; // the half of a tool for two sides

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
    void SelectCharacterModel(); // from the home screen to the choice of a game

    // Into a game
    void GotoMakeup(bool isChristmasIn);
    bool GotoDressup(); // false, and nothing has changed, when she has no clothes step
    void StartMakeup();
    void init(Ref<PlayScreen> screen); // once the character stands on the play screen
    void setCharacterModelTrans() { characterModelTrans = mainUI->CharacterModel(); }
    void StartGame(); // once it has taken its place
    void ResetStepState();
    void SetMakeupDefaultIndex(int value);

    // Out of it
    void ShutterFinish(CharacterMakeupProgress kind);
    void ShowGameOver();

    StepType PlayStepNumber = StepType::Makeup;
    bool IsFullBodyStep = false; // dress-up
    GameState CurGameState = GameState::Ready;
    Ref<PlayScreen> mainUI; // absent when it has closed
    Ref<SceneObject> characterModelTrans;
    Ptr<MakeupModel> makeupModel;
    Ptr<ActivityModel> activityModel;

    // The steps
    Ptr<CharacterModelBean> CurCharacterModelBean; // those still to come
    Ptr<BigStepStruct> BigStep;                    // in play
    std::optional<SmallStepStruct> SmallStep;
    const MakeupStepParamConfig* CurMakeupStepParamConfig = nullptr;
    int LastBigStepProgress = -1; // the big process reported last
    std::string OnPlayStepName;
    bool IsChangeBackground = false; // after the last big step a background is chosen
    int ChoiceBackgroundId = 15;

    void TakeNextBigStep();
    void StartMakeupProcess();
    void StartCurrentStep();
    void FinishSmallStep();     // the player has done it, and she sees it
    void NextSmallStep();       // the Next button
    void BackOffSmallStep();    // the Back button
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

    // The tools. Each opens on the play screen, those that paint once the mask is ready.
    void StartTool(Step step);
    void StartFaceAcne() { StartTool(Step::Acne); }
    void StartFacialMask() { StartTool(Step::FacialMask); }
    void StartFacialMaskClean() { mainUI->AddFacialMaskFingerSlide(); }
    void StartBeard() { StartTool(Step::Beard); }
    void StartThinFace() { StartTool(Step::ThinFace); }
    void StartFaceWash() { StartTool(Step::FaceWash); }
    void StartFoundationPowder() { StartTool(Step::Foundation); }
    void StartFoundationTrowelling() { StartTool(Step::Trowelling); }
    void StartFoundationLoosePowder1() { StartTool(Step::LoosePowder); }
    void StartFoundationLoosePowder2(); // in no character's steps
    void StartNoseShadowScratch() { StartTool(Step::NoseShadow); }
    void StartNoseHighlightScratch() { StartTool(Step::NoseHighlight); }

    // What the character wears: worn[MakeupMaterialType::Earring].index
    struct Worn {
        int index = 0;          // of the material
        int defaultIndex = 0;   // the one that Back puts there
        bool isGarment = false; // of clothes for the whole body: a real one
    };
    EnumArray<MakeupMaterialType, Worn> worn;
    int MaterialIndex(MakeupMaterialType type) const { return worn[type].index; }
    void ApplyMaterial(MakeupMaterialType type, int index, Ref<SceneObject> root);
    void ApplyStickers(const std::vector<StickersMaterialBean>& stickers, Ref<SceneObject> root);
    // Dresses any model of the character in its saved look. dropFinished: those steps needn't be played any more.
    void recoverMakeupStep(Ref<SceneObject> root, int modelIndex, bool dropFinished, bool withWings);
    // What was chosen in a step of the game in play goes, on the character and in the record.
    void TakeOffChosen(Step step);
    void ChangeFullbodyMakeupItemSelect(); // frames the cell of what is worn
    void RemoveFinishListMakeupMaterialType(int materialType) {
        makeupModel->RemoveFinishListMakeupMaterialType(ModelIndex, materialType);
    }
    // Parts of a character by their path below its root; one that isn't there is passed over.
    static Ref<SceneObject> GetBodyPart(const std::string& path, Ref<SceneObject> root);
    static void SetBodyPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root);
    // Its direct children, and with includeSelf the part itself.
    static void SetBodyAttachedPartVisible(const std::string& path, bool isVisible, Ref<SceneObject> root,
                                           bool includeSelf);
    static void SetShaveLeftEyebrow(Ref<SceneObject> root) { SetBodyPartVisible("eyebrowcut/eyebrow_l", false, root); }
    static void SetShaveRightEyebrow(Ref<SceneObject> root) { SetBodyPartVisible("eyebrowcut/eyebrow_r", false, root); }

    // What goes well with the chosen eye shadow: [material type, location]
    IntLists BestMatchMaterialList;
    void SetBetMatchMaterialData(int eyeShadowIndex);
    bool isBestMatchMaterial(const MakeupItemConfig& item) const;

    // Stickers on the face
    std::vector<StickersMaterialBean> SelectStickersList;
    int CurSelectStickersIndex = 0, StickersDefaultIndex = 0;
    void ADDStickers(int index, float x, float y);
    int RemoveStickers(int index); // the last one that remains, or StickersDefaultIndex
    void ClearStickers() { SelectStickersList.clear(); }
    void SaveSelectStickersList();
    void UpdateSelectStickersPosition(float x, float y);

    // The Christmas activity, and what else the A/B table opens
    std::vector<ChristmasScoreData> ChristmasScoreDatas;
    void InitChristmasScoreList();
    void initManicureChristmasScoreList();
    void SetChristmasScore(int bigStepProgress, int smallStepProgress, int unlockType, bool isActivityMaterial);
    bool UploadChristmasMakeup(); // whether there was a photo to send
    void initActivityIsOpen();
    bool IsOpenCristmasActivity() const;
    int GetCristmasActivityType() const;
    int GetChildMixClothOpenType() const;
    bool IsOpenFullbodyFunction() const;

    // Diamonds
    int GetDiamondsNum() const { return makeupModel->Diamonds(); }
    void AddDiamonds(int count);
    void ReduceDiamonds(int count) { AddDiamonds(-count); }

    // The photo
    std::string NowMakeupPhotoPath, NowMakeupPhotoName;
    int NewChristmasPoints = 0; // of the looks sent in since the tree was last seen
    void Copy2SystemDCIM(const std::string& path);
    void SetPhotosCameraSize(); // a little higher, for the whole body
    void SetPhotosCameraSizeBack();

    // Kept for the screens
    bool IsBodyPhotoTake = false, IsEnterLoadingUI = false, IsHasOpenCristmasTipsUI = false, IsStartFight = false,
         IsBuyPackageUnlockMackup = false, IsPlayFinishMakeupStepSuccessEffect = false, IsPlayModelLockEffect = false;
    int LockModelIndex = 1; // the character to go back to after its lock has opened
    int CharacterIndex = 1, MakeupItemNum = 0, MakeupLikesNum = 0, CumulateMakeupCharacterCount = 0;
    int MotherId = 0, FatherId = 0, MixScore = 0, MixNum = 0; // of the family mode

private:
    bool EnterGame(StepType game);
    bool IsChatDue() const;

    void DispatchBigProcess();
    void EndSmallStep();
    void ReportProgress();
    void TakeSmallStep(const SmallStepStruct& smallStep);
    void TakeFinishedStep();

    void OnFinishScratch(const Args&);
    void OnStartOpenFaceMask(const Args&);
    void OnFinishSpriteCardDrag(const Args&);
    void OnHairCutFinish(const Args&);
    void OnGameEnd(const Args&) { ShowGameOver(); }

    void ApplyFinishedStep(const FinishStepStruct& step, const MakeupModelProgress& progress, Ref<SceneObject> root,
                           bool withWings);
    static void FreezeStickers(Ref<SceneObject> root);
};

} // namespace Velmira2
