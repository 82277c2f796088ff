#pragma once

namespace Velmira2 {

// Installs what the engine and the kernel ask for through their services, and loads the start scene. The window is open.
void StartGame();

} // namespace Velmira2
