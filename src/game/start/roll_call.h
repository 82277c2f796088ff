#pragma once
// The game's controllers, in the order in which they start.

#include "kernel/modules/control_base.h"

namespace Velmira2 {

std::vector<Ptr<GameFrame::IControl>> LogicControls();

// For a game that is built on this one: its controller comes after the first two. Called before the program starts.
bool JoinRollCall(Ptr<GameFrame::IControl> (*control)());

} // namespace Velmira2
