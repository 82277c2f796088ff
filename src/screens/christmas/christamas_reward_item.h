#pragma once
// A gift on the track: locked, or with the way to the game in which it can be worn.

#include "game/tables/config_rows.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class ChristamasRewardItem : public ClickedItem<ChristamasRewardItem> {
public:
    SHARED_TYPE(ChristamasRewardItem, GameFrame::BaseItem)
    void InitializeLater() override;
    void SetData(const ChristmasSystemConfig& row, bool isLocked);
    void ShowAsNext(); // the first of those that are locked; it shakes at once, and now and then

private:
    void JumpToGiftStep();
    ChristmasSystemConfig gift;
};

} // namespace Velmira2::UI::MainMenu
