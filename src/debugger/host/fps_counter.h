#pragma once

namespace CommonGameModule::Debugger {

// Frames a second, measured anew after each interval of real time.
class FpsCounter {
public:
    explicit FpsCounter(float updateInterval) { SetUpdateInterval(updateInterval); }
    float UpdateInterval() const { return interval; }
    void SetUpdateInterval(float seconds); // one that isn't above 0 changes nothing
    float CurrentFps() const { return fps; }
    void Update(float frameTime, float unscaledFrameTime);

private:
    float interval = 0, fps = 0, passed = 0, left = 0;
    int frames = 0;
};

} // namespace CommonGameModule::Debugger
