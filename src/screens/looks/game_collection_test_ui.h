#pragma once
// A screen to try collections on: it binds its outlets and does nothing. Nothing opens it.

#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class GCTestItem : public ClickedItem<GCTestItem> {
public:
    SHARED_TYPE(GCTestItem, GameFrame::BaseItem)
};

class GameCollectionTestUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(GameCollectionTestUI, GameFrame::BaseUI)
};

} // namespace Velmira2::UI::MainMenu
