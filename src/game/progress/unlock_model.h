#pragma once
// Items that came with a package, and the conditions of the characters. The screens ask UnlockManager.

#include "game/base/saved_model.h"
#include "kernel/modules/control_base.h"

namespace Velmira2 {

struct UnlockCharacterParams {
    int ConditionNum = 0, CompleteTime = 0;
    RECORD(UnlockCharacterParams, ConditionNum, CompleteTime)
};
struct UnlockDataParams {
    std::vector<UnlockCharacterParams> ModelUnlockDataList; // of ModelIndex 1, 2, …
    std::vector<int> ItemUnlockDataList;
    RECORD(UnlockDataParams, ModelUnlockDataList, ItemUnlockDataList)
};

// Changes are saved with the next save. Whoever delivers something paid for calls OnSave before saying so.
class UnlockModel : public SavedModel<UnlockDataParams> {
public:
    SHARED_TYPE(UnlockModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::UnlockModel); }

    void OnInit() override;
    bool CheckItemUnlockState(int itemId) const;
    void UnlockItem(int itemId);
    void RefreshCharacterModelCompleteTime(int modelIndex);
    const UnlockCharacterParams* GetCharacterModelUnlockData(int modelIndex) const; // null when there is none
    bool CheckModelUnlockState(int modelIndex) const;

private:
    void RefreshUnlockCondition();
};

class UnlockManager : public GameFrame::BaseInstance<UnlockManager> {
public:
    // Whether the screen that brings the next character is due after this one. True once a character: who asks has to
    // act on it.
    bool TakeUnlockScreen(int modelIndex) const;
    bool CheckModelUnlockState(int modelIndex) const { return TakeUnlockScreen(modelIndex); }
    bool CheckItemUnlockState(int itemId) const;
    void UnlockItem(int itemId) const;
    void RefreshCharacterModelCompleteTime(int modelIndex) const;
    const UnlockCharacterParams* GetCharacterModelUnlockData(int modelIndex) const;
};

} // namespace Velmira2
