#pragma once
// A screen to try collections on: it binds its outlets and does nothing. Nothing opens it.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class GCTestItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(GCTestItem, GameFrame::BaseItem)
    void InitializeLater() override;
    void Dispose() override;
    std::function<void(Ptr<GCTestItem>)> onClick;
};

class GameCollectionTestUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(GameCollectionTestUI, GameFrame::BaseUI)
};

} // namespace Velmira2::UI::MainMenu
