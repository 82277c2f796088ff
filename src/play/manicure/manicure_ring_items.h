#pragma once
// A ring in the list, and one on the hand.

#include "game/tables/config_rows.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class ManicureRingItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(ManicureRingItem, GameFrame::BaseItem)
    std::function<void(const ManicureItemConfig&)> onClick;
    void InitializeLater() override;
    void SetData(const ManicureItemConfig& row, int listIndex);
    void UpdateSelectRingItem(const ManicureItemConfig& chosen);

private:
    const ManicureItemConfig* ringConfig = nullptr;
};

class WearRingItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(WearRingItem, GameFrame::BaseItem)
    void SetData(const ManicureItemConfig& row);
};

} // namespace Velmira2::UI::MainMenu
