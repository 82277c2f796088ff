#pragma once
// What the sensors of a device tell. A device fills it in; a desktop has none, and starting one fails.

#include "engine/base/math.h"

#include <vector>

namespace Engine {

struct Sensors {
    static Sensors& Get();

    enum class Status { Stopped, Initializing, Running, Failed };
    struct Location {
        bool isThere = false, isAllowed = false; // by the user
        Status status = Status::Stopped;
        float horizontalAccuracy = 0, verticalAccuracy = 0, longitude = 0, latitude = 0, altitude = 0;
        double timestamp = 0;
        void Start() { status = isThere ? Status::Initializing : Status::Failed; }
        void Stop() { status = Status::Stopped; }
    } location;

    struct Switch {
        bool isThere = false;
        bool IsEnabled() const { return isThere && isOn; }
        void Enable(bool on) { isOn = on; }

    private:
        bool isOn = false;
    };
    struct Gyroscope : Switch {
        float interval = 0;
        Quat attitude;
        Vec3 gravity, rotationRate, unbiasedRotationRate, userAcceleration;
    } gyroscope;
    struct Compass : Switch {
        float accuracy = 0, magneticHeading = 0, trueHeading = 0;
        Vec3 raw;
        double timestamp = 0;
    } compass;

    struct Measurement {
        Vec3 acceleration;
        float seconds = 0; // since the one before
    };
    Vec3 acceleration;
    std::vector<Measurement> accelerations; // of this frame
};

inline Sensors& Sensors::Get() {
    static Sensors sensors;
    return sensors;
}

} // namespace Engine
