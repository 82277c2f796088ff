#pragma once
// A piece of the child's outfit: locked, then made by the washing machine, then worn.

#include "game/tables/config_rows.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class MakeClothItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(MakeClothItem, GameFrame::BaseItem)
    std::function<void(MakeClothItem&)> onClick; // it is being put on
    Action onWish;                               // tapped where it can't be put on yet
    int partId = 0;

    void InitializeLater() override;
    void SetData(const BodyPartMixSystemConfig& row, int index);
    void DoScaleAction();      // the first call pops it in, after the cells before it
    void SetIsMix(bool isMix); // beside the machine, or in the list of the dressing view
    void SuccessMix();

private:
    void OnMakeupBtnClick();
    void OnNotMakeClick();

    int index = 0;
    bool isMix = true, isShown = false, isWorn = false;
};

} // namespace Velmira2::UI::MainMenu
