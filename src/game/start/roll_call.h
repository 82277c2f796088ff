#pragma once
// The logic controllers that the start registers, in the order in which they are initialised. A new one adds its line.

#include "kernel/modules/control_base.h"

namespace Velmira2 {

std::vector<Ptr<GameFrame::IControl>> LogicControls();

} // namespace Velmira2
