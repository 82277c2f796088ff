#pragma once

namespace GameFrame {

// Lets the kernel reach the screens, sounds and texts. Once, before the game starts.
void InstallPresentation();

} // namespace GameFrame
