#pragma once
// A cell of the material lists: the picture of what the child takes, and over it what unlocks it. A lock is a button
// that lies over the picture and takes the touch.

#include "game/progress/step_list.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class MakeupItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(MakeupItem, GameFrame::BaseItem)
    std::function<void(MakeupItem&)> onClick; // on the picture, or after the video that unlocks it
    const MakeupItemConfig* makeupItemConfig = nullptr;
    MakeupMaterialType makeupMaterialType{}; // of the list
    int makeupItemIndex = 0;                 // the material's number within its type
    int touchIndex = 0;                      // place in the list, from 0
    int makeupMaterialID = 0, unlockType = 0;
    bool isActivity = false;

    void setMakeupItemConfig(const MakeupItemConfig& row, MakeupMaterialType type, int place, bool isInNewView);
    void CheckUnlock();  // something was bought
    bool IsFree() const; // to be seen, and without a lock

    void InitializeLater() override;
    void Dispose() override;

private:
    void Show(const char* outlet, bool isShown) const { Get(outlet)->SetActive(isShown); }
    void ShowIcon();
    void ShowLock();

    void OnClickBtnMakeupItemIcon();
    void OnClickBtnBuy();
    void OnClickBtnChristmas();
    void OnVideoPlayResult(bool isWatched);
    void OnMaterialVideoUnlock(const Args& arguments);

    int watchedMaterialID = 0; // whose video was begun last
};

} // namespace Velmira2::UI::MainMenu
