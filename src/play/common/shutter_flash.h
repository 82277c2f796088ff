#pragma once
// The flash of a photo, with the sound of its shutter.

#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

void FireShutterFlash(Ref<Image> flash);

} // namespace Velmira2::UI::MainMenu
