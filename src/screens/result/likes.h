#pragma once
// The likes that a photo gets: as many as luck wants, counted up before the child's eyes.

#include "engine/motion/tween.h"
#include "engine/text/text.h"

namespace Velmira2::UI::MainMenu {

Sequence RollLikes(Ref<Text> label);

} // namespace Velmira2::UI::MainMenu
