#pragma once
// What the machine and its graphics card tell about themselves. A text is empty, and a number nothing, where they
// don't.

#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Engine {

struct Machine {
    std::string name, model, processor, system; // the last one with its version
    int processors = 0, megahertz = 0, megabytes = 0;
    enum class Power { Unknown, OnBattery, NoBattery, Charging, Charged } power = Power::Unknown;
    float battery = -1; // 0 to 1, below 0 when unknown or without one
    static Machine Read();
};

struct DisplayMode {
    int width = 0, height = 0, rate = 0; // pixels, and pictures a second
};

struct Display {
    std::optional<DisplayMode> current;
    std::vector<DisplayMode> modes;
    bool mayBlank = false; // when nobody touches it for a while
    bool hasCursor = false;
    int swapInterval = 0; // pictures of the display to wait for, 0: none
    static Display Read();
};

struct GraphicsCard {
    std::string name, vendor, version;
    int major = 0, minor = 0; // of OpenGL ES
    int largestTexture = 0, largestCube = 0, targets = 0;
    std::set<std::string> extensions;
    bool Has(int ofMajor, int ofMinor) const { return std::pair(major, minor) >= std::pair(ofMajor, ofMinor); }
    static const GraphicsCard& Read(); // empty without a window
};

// Bytes of the program's heap.
struct HeapUse {
    int64_t used = 0, reserved = 0, unused = 0;
    static HeapUse Read();
};

std::string BuildId(); // of the program's file

} // namespace Engine
