#pragma once
// The clocks of a frame. They stand still while a frame runs; whoever drives the frames moves them.

#include <chrono>
#include <cstdint>

namespace Engine {

// The wall clock as a person reads it, in the local zone.
using LocalTime = std::chrono::local_time<std::chrono::milliseconds>;

namespace Time {

float Delta(); // seconds of this frame, scaled
float UnscaledDelta();
double Now(); // scaled seconds since the start
double Unscaled();
double Real(); // seconds since the start, true within a frame too
int Frame();   // 1 in the first frame
constexpr float FixedDelta = 0.02f;

float Scale();
void SetScale(float scale); // 0 stops scaled time only

LocalTime Local();
int64_t UtcMilliseconds();

// For whoever drives the frames.
void Advance(double seconds);
// The wall clock starts at a set date, in UTC, and moves with the frames, and Real with it.
void Simulate(std::chrono::sys_time<std::chrono::milliseconds> start);
void Reset();

} // namespace Time
} // namespace Engine
