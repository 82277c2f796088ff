#include "engine/system/time.h"

#include <ctime>
#include <optional>

namespace Engine::Time {

namespace {

using namespace std::chrono;

struct State {
    float scale = 1, delta = 0, unscaledDelta = 0;
    double now = 0, unscaled = 0;
    int frame = 0;
    steady_clock::time_point started = steady_clock::now();
    std::optional<sys_time<milliseconds>> simulatedStart;
} state;

} // namespace

float Delta() { return state.delta; }
float UnscaledDelta() { return state.unscaledDelta; }
double Now() { return state.now; }
double Unscaled() { return state.unscaled; }
double Real() {
    return state.simulatedStart ? state.unscaled : duration<double>(steady_clock::now() - state.started).count();
}
int Frame() { return state.frame; }
float Scale() { return state.scale; }
void SetScale(float scale) { state.scale = scale; }

int64_t UtcMilliseconds() {
    if (state.simulatedStart) return state.simulatedStart->time_since_epoch().count() + int64_t(state.unscaled * 1000);
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

LocalTime Local() {
    const int64_t utc = UtcMilliseconds();
    const std::time_t seconds = utc / 1000;
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return LocalTime(milliseconds(utc) + std::chrono::seconds(parts.tm_gmtoff));
}

void Advance(double seconds) {
    state.unscaledDelta = float(seconds);
    state.delta = float(seconds) * state.scale;
    state.unscaled += seconds;
    state.now += seconds * state.scale;
    ++state.frame;
}

void Simulate(sys_time<milliseconds> start) {
    setenv("TZ", "UTC", 1); // the same for everybody
    tzset();
    state.simulatedStart = start;
}
void Reset() { state = {}; }

} // namespace Engine::Time
