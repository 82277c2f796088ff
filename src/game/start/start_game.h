#pragma once

namespace Velmira2 {

// Installs the services and loads the start scene. The window is open.
void StartGame();

} // namespace Velmira2
