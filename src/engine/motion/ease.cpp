/*
 * Turns the part of the time that is done into the part of the way, by a table of curves with one
 * place for each Ease. The curves are written as ways in, and templates derive the ways out and
 * the two-sided ones. Eased answers the ends itself, so a curve only sees times between 0 and 1.
 */
#include "engine/motion/ease.h"

#include <cmath>
#include <numbers>

namespace Engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Overshoot = 1.70158f;

using Curve = float (*)(float);

float Sine(float t) { return 1 - std::cos(t * Pi / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
// Goes below 0 first: at 0.5 it is about -0.088.
float Back(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }
// Dips deeper than Back, as InOut halves the height.
float WideBack(float t) { return t * t * ((Overshoot * 1.525f + 1) * t - Overshoot * 1.525f); }
// Near 0 it gives about -0.0005, one reason why Eased answers the ends itself.
float Elastic(float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f); }
float Bounce(float t) {
    // Four arcs; each begins at `from` and is deepest in its middle.
    struct Arc {
        float until, middle, height;
    };
    static constexpr Arc arcs[] = {{1 / 2.75f, 0, 0},
                                   {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                                   {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
                                   {2, 2.625f / 2.75f, 0.984375f}};
    // For t = 0.5 the second arc applies: 7.5625 times the square of 0.045 plus 0.75 is about
    // 0.766, which leaves 0.234. The last arc reaches to 2, so the search always ends.
    const float back = 1 - t;
    const Arc* arc = arcs;
    while (back >= arc->until) ++arc;
    return 1 - (7.5625f * Quad(back - arc->middle) + arc->height);
}

// Every curve is written as the way in; the others mirror it.
template <Curve in> float Out(float t) { return 1 - in(1 - t); }
template <Curve in> float InOut(float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

// Must keep the order of Ease, whose number is the index.
constexpr Curve Curves[] = {Out<Quad>,    [](float t) { return t; },
                            Sine,         Out<Sine>,
                            InOut<Sine>,  Quad,
                            Out<Quad>,    InOut<Quad>,
                            Cubic,        Out<Cubic>,
                            InOut<Cubic>, Back,
                            Out<Back>,    InOut<WideBack>,
                            Elastic,      Out<Elastic>,
                            Bounce,       Out<Bounce>};

} // namespace

float Eased(Ease ease, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    return Curves[int(ease)](time);
}

} // namespace Engine
