#pragma once
// How the cells of the nail game's lists arrive, and how pieces say that no further one fits.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

void PopIn(Ref<SceneObject> cell, int place); // the first at once, each further one a little later
void ShakeHead(Ref<SceneObject> picture);     // for who can't read the tip

} // namespace Velmira2::UI::MainMenu
