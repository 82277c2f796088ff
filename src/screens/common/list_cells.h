#pragma once
// How the cells of a list come into sight.

#include "engine/motion/tween.h"
#include "engine/scene/routine.h"

namespace Velmira2::UI::MainMenu {

// Out of nothing, one after the other.
Tween AppearInTurn(Ref<SceneObject> cell, int place);

// For a cell that waits for the picture that SetSprite was asked for.
Routines::Wait UntilShown(Ref<Image> image, const std::string& sprite);

} // namespace Velmira2::UI::MainMenu
