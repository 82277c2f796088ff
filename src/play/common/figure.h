#pragma once
// The figure of a character, as the home screen and the games load it.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

// Loads it and puts it below the node, flat and at that place and scale. `ready` isn't called when there is no such
// figure, or no such node any more.
void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, Vec2 place, float scale,
                std::function<void(Ref<SceneObject>)> ready);

} // namespace Velmira2::UI::MainMenu
