#pragma once
// The nail game's pictures, each a texture of its own.

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

// In its own size. `missing` runs instead when there is no such picture; neither does once the image has gone.
void ShowPicture(Ref<Image> image, const std::string& name, Action shown = nullptr, Action missing = nullptr);

void PopIn(Ref<SceneObject> cell, int place); // the first at once, each further one a little later

} // namespace Velmira2::UI::MainMenu
