#pragma once
// A kind of clothes in the list at the right.

#include "game/progress/step_list.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class BodyItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(BodyItem, GameFrame::BaseItem)
    std::function<void(BodyItem&)> onClick;
    MakeupMaterialType makeupMaterialType = MakeupMaterialType::None;
    int itemIndex = 0; // place of its small step in the big one

    void InitializeLater() override;
    void setBodyItemConfig(const MakeupStepParamConfig& row, int itemIndex);

private:
    void ShowLocked(int level);
};

} // namespace Velmira2::UI::MainMenu
