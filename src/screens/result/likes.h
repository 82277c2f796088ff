#pragma once
// The likes that a photo gets: as many as luck wants, counted up before the child's eyes. Whatever else the result
// moves meanwhile is the clip "count" of its layout.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

Sequence RollLikes(const GameFrame::BaseUI& screen, const std::string& number); // on that outlet

} // namespace Velmira2::UI::MainMenu
