#pragma once
// The player's progress: what was finished and chosen for each character, the diamonds, and the counters and marks of
// the screens. Characters go by their ModelIndex unless an ID is asked for.

#include "game/base/saved_model.h"
#include "game/progress/step_list.h"

namespace Velmira2 {

enum class CharacterMakeupProgress { Makeup = 1, Dressup, Manicure };

// Saved records: the names are their JSON keys.
struct PresentMakeupProgress {
    std::optional<std::vector<FinishStepStruct>>
        finishStepList; // in the order of finishing; a repeated one stays twice
    Ptr<MaterialList> useMakeupMaterialList;
    bool finishStatus = false;
    RECORD(PresentMakeupProgress, finishStepList, useMakeupMaterialList, finishStatus)
};

struct MakeupModelProgress {
    int modelIndex = 0;
    std::optional<PresentMakeupProgress> presentMakeup;
    bool isFinishMakeupSuccessed = false; // the next character may come
    bool isCharacterShowUnlockUI = false, isCharacterPreviewUnlock = false;
    bool isCompleteMakeup = false, isResetMakeup = false;
    bool isCompleteDressup = false, isResetDressup = false;
    bool isCompleteManicure = false, isResetManicure = false;
    RECORD(MakeupModelProgress, modelIndex, presentMakeup, isFinishMakeupSuccessed, isCharacterShowUnlockUI,
           isCharacterPreviewUnlock, isCompleteMakeup, isResetMakeup, isCompleteDressup, isResetDressup,
           isCompleteManicure, isResetManicure)
    bool IsUnderWay() const { return presentMakeup && !presentMakeup->finishStatus; }
    std::vector<FinishStepStruct> FinishedSteps() const {
        return presentMakeup ? presentMakeup->finishStepList.value_or(std::vector<FinishStepStruct>())
                             : std::vector<FinishStepStruct>();
    }
};

struct MakeupModelData {
    int cumulateBigStepCount = 0, cumulateSmallStepCount = 0, cumulatePlayProgressCount = 0;
    int Diamonds = 200;
    std::optional<std::string> timeStampADS;
    bool isFinishedFullBodyDressingGuide = false, isFinishedMakeupGuide = false;
    int VibrationOpenNum = -1; // never set
    int FansNums = 0, LikesNums = 0;
    int FullBodyClothChoiceNums = 0, FullBodyPantsChoiceNums = 0, FullBodySkritChoiceNums = 0,
        FullBodyDressChoiceNums = 0, FullBodyShoeChoiceNums = 0, FullBodyBagChoiceNums = 0, FullBodyWingsChoiceNums = 0;
    int previousCharacterModelNumber = 0; // an ID
    std::optional<std::vector<MakeupModelProgress>> modelProgressList;
    int IsFirstPlayManicure = 1;
    bool IsHadMixMakeup = false, IsMixShowFingerTip = false, IsChildShowFingerTip = false;
    int StartMixRandomTimes = 0, EnterMixClothTimes = 0, EnterChildWearClothTimes = 0, EnterChildTakePhotoTimes = 0,
        ChildStepBackToLoadingTimes = 0, ChildStepEnterOverUITimes = 0;
    RECORD(MakeupModelData, cumulateBigStepCount, cumulateSmallStepCount, cumulatePlayProgressCount, Diamonds,
           timeStampADS, isFinishedFullBodyDressingGuide, isFinishedMakeupGuide, VibrationOpenNum, FansNums, LikesNums,
           FullBodyClothChoiceNums, FullBodyPantsChoiceNums, FullBodySkritChoiceNums, FullBodyDressChoiceNums,
           FullBodyShoeChoiceNums, FullBodyBagChoiceNums, FullBodyWingsChoiceNums, previousCharacterModelNumber,
           modelProgressList, IsFirstPlayManicure, IsHadMixMakeup, IsMixShowFingerTip, IsChildShowFingerTip,
           StartMixRandomTimes, EnterMixClothTimes, EnterChildWearClothTimes, EnterChildTakePhotoTimes,
           ChildStepBackToLoadingTimes, ChildStepEnterOverUITimes)
};

class MakeupModel : public SavedModel<MakeupModelData> {
public:
    SHARED_TYPE(MakeupModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::MakeupModel); }

    // Diamonds() reads, SetDiamonds(…) writes and saves.
#define GF_KEPT(type, name, field)                                                                                     \
    type name() const { return record.field; }                                                                         \
    void Set##name(type value) {                                                                                       \
        record.field = value;                                                                                          \
        OnSave();                                                                                                      \
    }
    GF_KEPT(int, CumulateBigStepCount, cumulateBigStepCount)
    GF_KEPT(int, CumulatePlayProgressCount, cumulatePlayProgressCount)
    GF_KEPT(int, Diamonds, Diamonds)
    GF_KEPT(bool, IsFinishedFullBodyDressingGuide, isFinishedFullBodyDressingGuide)
    GF_KEPT(bool, IsFinishedMakeupGuide, isFinishedMakeupGuide)
    GF_KEPT(int, VibrationOpenNums, VibrationOpenNum) // -1: never set, 0: off, 1: on
    GF_KEPT(int, FansNums, FansNums)
    GF_KEPT(int, LikesNums, LikesNums)
    GF_KEPT(bool, IsHadMixMakeup, IsHadMixMakeup)
    GF_KEPT(bool, IsMixShowFingerTip, IsMixShowFingerTip)
    GF_KEPT(bool, IsChildShowFingerTip, IsChildShowFingerTip)
    GF_KEPT(int, StartMixRandomTimes, StartMixRandomTimes)
    GF_KEPT(int, EnterMixClothTimes, EnterMixClothTimes)
    GF_KEPT(int, EnterChildWearClothTimes, EnterChildWearClothTimes)
    GF_KEPT(int, EnterChildTakePhotoTimes, EnterChildTakePhotoTimes)
    GF_KEPT(int, ChildStepBackToLoadingTimes, ChildStepBackToLoadingTimes)
    GF_KEPT(int, ChildStepEnterOverUITimes, ChildStepEnterOverUITimes)
#undef GF_KEPT

    // The same, but saved with the next save.
#define GF_COUNTED(name)                                                                                               \
    int name() const { return record.name; }                                                                           \
    void Set##name(int value) { record.name = value; }
    GF_COUNTED(FullBodyClothChoiceNums)
    GF_COUNTED(FullBodyPantsChoiceNums)
    GF_COUNTED(FullBodySkritChoiceNums)
    GF_COUNTED(FullBodyDressChoiceNums)
    GF_COUNTED(FullBodyShoeChoiceNums)
    GF_COUNTED(FullBodyBagChoiceNums)
    GF_COUNTED(FullBodyWingsChoiceNums)
#undef GF_COUNTED
    int CumulateSmallStepCount() const { return record.cumulateSmallStepCount; }
    int64_t TimeStampADS() const; // -1 before it was set
    void SetTimeStampADS(int64_t time);

    // The game
    static inline int ModelIndex = 1; // of the character in play
    void SelectCharacterModelIndex(int characterId);
    int GetNextMakeupModelIndex() const;                // the character to begin with
    int GetMakeupModelIndexByLv(int characterId) const; // 0 when there is none
    void FinishMakeupSmallStep();
    void FinishMakeupBigProcess(int modelIndex, const BigStepStruct& bigStep, const Ptr<MaterialList>& materials);
    void ReopenMakeupBigProcess(int modelIndex, int bigProcess); // for who goes back into it
    bool HasFinished(int modelIndex, int bigProcess) const;
    void FinishMakeup(int modelIndex, CharacterMakeupProgress kind);

    // What stands for a character. The progress is null when there is none, and may be gone after the next call that
    // records something.
    const MakeupModelProgress* GetMakeupModelProgress(int modelIndex) const;
    const MakeupModelProgress* GetMakeupModelProgressByIndex(int modelIndex) const {
        return GetMakeupModelProgress(modelIndex);
    }
    bool IsFinishMakeupSuccess(int modelIndex) const;
    bool IsFinishMakeupStepSuccess(int modelIndex) const; // all three games
    bool IsFinishAnyGameStep(int modelIndex) const;
    int GetCharacterModelMakeupStatus(int modelIndex) const; // 1: finished or begun
    bool IsCharacterPreviewUnlock(int modelIndex) const;
    void SetCharacterPreviewUnlock(int modelIndex);
    // The saved list itself, or a new one.
    Ptr<MaterialList> GetUseMaterialList(int modelIndex) const;
    void RemoveFinishListMakeupMaterialType(int modelIndex, int materialType);

    // Asks for a game to be played anew, or marks that as done.
    void SetMakeupStepIsReset(int modelIndex, CharacterMakeupProgress kind, bool isReset);
    void SetAllMakeupStepReset(int modelIndex);
    // Makes a character the current one for a makeup that starts without a choice: the first without one, or else the
    // first.
    int JumpMakeupStep();

    // True once: who asks has to act on it.
    bool TakeFirstManicure();
    bool TakeUnlockScreen(int modelIndex, bool isFinished); // that brings the next character, once for each
    // The same by the names of questions
    bool IsFirstPlayManicure() { return TakeFirstManicure(); }
    bool GetModelIsShowUnlockUIByIndexByFinishAnyOne(int modelIndex) {
        return TakeUnlockScreen(modelIndex, IsFinishAnyGameStep(modelIndex));
    }
    bool GetModelIsShowUnlockUIByIndexByAllFinish(int modelIndex) {
        return TakeUnlockScreen(modelIndex, IsFinishMakeupSuccess(modelIndex));
    }

private:
    MakeupModelProgress* Find(int modelIndex);
    MakeupModelProgress& FindOrAdd(int modelIndex);
};

} // namespace Velmira2
