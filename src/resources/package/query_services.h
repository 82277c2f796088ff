#pragma once
// What the package pipeline asks about a file: does it ship with the application, or was it delivered in another way?
// This game never runs it, only its tests do: it was asked for and stays.

#include "kernel/tools/game_frame_exception.h"
#include "resources/package/package_manifest.h"

namespace GameFrame {

class GameQueryServices {
public:
    explicit GameQueryServices(PackageManifest shipped = {}) : shipped(std::move(shipped)) {}
    bool QueryStreamingAssets(const std::string& packageName, const std::string& fileName,
                              const std::string& digest) const {
        const auto* file = shipped.FindBundle(fileName);
        return file && file->digest == digest; // a newer one of that name doesn't
    }

private:
    PackageManifest shipped;
};

// There is no other way.
struct DefaultDeliveryQueryServices {
    bool QueryDeliveryFiles(const std::string& packageName, const std::string& fileName) const { return false; }
    std::string GetDeliveryFileInfo(const std::string& packageName, const std::string& fileName) const {
        throw GameFrameException("No file is delivered: " + fileName);
    }
};

} // namespace GameFrame
