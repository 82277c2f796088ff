#pragma once
// The photo that a result screen shows.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

// On its "ImgAvatar", with the scale and height (float, int) of the screen's first two arguments, when it has them.
void ShowLatestPhoto(const GameFrame::BaseUI& screen);

} // namespace Velmira2::UI::MainMenu
