#pragma once
// The player's photos, as the album and the gift tree show them.

#include "engine/drawing/graphic.h"
#include "engine/scene/routine.h"

namespace Velmira2::UI::MainMenu {

// Read from its file when the cell is first in sight. A file that turns out to be no picture leaves no cell.
Task<void> ShowInSight(Ref<SceneObject> cell, Ref<Image> image, std::string photo);

// Large: the cell's small picture until the file's own is read, unless another was tapped meanwhile.
Task<void> ShowLarge(Ref<Image> view, Ptr<Sprite> small, std::string photo);

} // namespace Velmira2::UI::MainMenu
