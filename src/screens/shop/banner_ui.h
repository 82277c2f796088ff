#pragma once
// The strip behind the platform's banner.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class BannerUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(BannerUI, GameFrame::BaseUI)
    BannerUI() { UINode = GameFrame::EUINode::UIStory; }
    void InitializeLater() override;
};

} // namespace Velmira2::UI::MainMenu
