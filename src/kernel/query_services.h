#pragma once
// What the package pipeline asks about its files: whether one ships with the application, or is delivered with it.

#include "kernel/game_frame_exception.h"

#include <functional>

namespace GameFrame {

class GameQueryServices {
public:
    using Answer = std::function<bool(const std::string& file, const std::string& hash)>; // the package's own
    explicit GameQueryServices(Answer package) : package(std::move(package)) {}
    bool QueryStreamingAssets(const std::string& packageName, const std::string& file, const std::string& hash) const {
        return package(file, hash);
    }

private:
    Answer package;
};

struct DefaultDeliveryQueryServices {
    bool QueryDeliveryFiles(const std::string& packageName, const std::string& file) const { return false; }
    [[noreturn]] void GetDeliveryFileInfo(const std::string& packageName, const std::string& file) const {
        throw GameFrameException("There are no delivery files.");
    }
};

} // namespace GameFrame
