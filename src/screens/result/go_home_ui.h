#pragma once
// Asks before a game is left: stay and play, or home.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class GoHomeUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(GoHomeUI, GameFrame::BaseUI)
    GoHomeUI();
    void InitializeLater() override;

private:
    void CloseDialog();
    void LeaveLevel();
};

} // namespace Velmira2::UI::MainMenu
