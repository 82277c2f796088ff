#include "debugger/host/fps_counter.h"

#include "kernel/tools/clog.h"

namespace CommonGameModule::Debugger {

void FpsCounter::SetUpdateInterval(float seconds) {
    if (!(seconds > 0)) return GameFrame::CLog::Error("FpsCounter:Update interval is invalid.");
    interval = seconds;
    fps = passed = left = 0;
    frames = 0;
}

void FpsCounter::Update(float, float unscaledFrameTime) {
    ++frames;
    passed += unscaledFrameTime;
    left -= unscaledFrameTime;
    if (left > 0) return;
    fps = passed > 0 ? float(frames) / passed : 0;
    passed = 0;
    frames = 0;
    left += interval;
}

} // namespace CommonGameModule::Debugger
