#pragma once
// Frames for what goes on outside them: loads, requests, servers.

#include "engine/system/frame.h"

#include <chrono>
#include <thread>

namespace Engine {

// Whether it is reached, within some five seconds.
inline bool RunFramesUntil(const std::function<bool()>& isReached) {
    for (int i = 0; i < 5000 && !isReached(); ++i) {
        RunFrame(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isReached();
}

} // namespace Engine
