#pragma once
// Touches, pinches and keys for registered listeners.

namespace GameFrame {

class InputManager {
public:
    static void Shutdown();
};

} // namespace GameFrame
