#pragma once
// Room for the ad at the bottom of the window.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

// What stands there rises above it, with a gap between. Returns by how much: 0 without an ad.
float RaiseAboveBanner(const GameFrame::BaseUI& screen, std::initializer_list<const char*> outlets, float gap = 0);

} // namespace Velmira2::UI::MainMenu
