#pragma once
// How the cells of the nail game's lists arrive.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

void PopIn(Ref<SceneObject> cell, int place); // the first at once, each further one a little later

} // namespace Velmira2::UI::MainMenu
