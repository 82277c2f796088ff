#include "synth_voice.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

namespace Synth {

namespace {

constexpr double MiddleC = 261.63;
constexpr double Silence = 6.9; // e to the power of -6.9 is -60 dB
constexpr size_t Block = 64;    // samples between two looks at a curve

double At(const Curve& curve, double place) {
    const double spot = std::clamp(place, 0.0, 1.0) * (curve.size() - 1);
    const size_t from = static_cast<size_t>(spot), to = std::min(from + 1, curve.size() - 1);
    const double way = (1 - std::cos((spot - from) * std::numbers::pi)) / 2;
    return curve[from] + (curve[to] - curve[from]) * way;
}

// One note on its way: what all steps below need to know.
struct Note {
    const Voice& voice;
    double frequency, seconds, strength;
    double ring; // small bars and short strings fall silent sooner
    Random& random;

    double Place(size_t sample) const { return sample / (seconds * SampleRate); }
    // As a player's breath or finger does it: not at once, and five times a second.
    double Sway(size_t sample) const {
        const double time = static_cast<double>(sample) / SampleRate;
        return voice.vibrato / 100 * std::min(1.0, time / 0.6) * std::sin(2 * std::numbers::pi * 5 * time);
    }
};

// A sine is a pointer turning round; a dying one gets shorter with every turn.
void AddPartial(Samples& samples, const Note& note, const Partial& partial) {
    const double fading = note.ring > 0 ? Silence / (note.ring * partial.ring * SampleRate) : 0;
    // A harder stroke is a brighter one.
    std::complex<double> pointer = partial.gain * (partial.pitch == 1 ? 1 : note.strength);
    std::complex<double> turn;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % Block == 0) {
            const double bend = At(note.voice.pitch, note.Place(i)) + note.Sway(i);
            const double frequency = note.frequency * partial.pitch * std::exp2(bend / 12);
            if (frequency > SampleRate * 0.45) return;
            turn = std::polar(std::exp(-fading), 2 * std::numbers::pi * frequency / SampleRate);
        }
        samples[i] += static_cast<float>(pointer.imag());
        pointer *= turn;
    }
}

// A wave runs along the string and back, and loses a little, most of its treble, at each return.
void Pluck(Samples& samples, const Note& note) {
    constexpr double PluckedAt = 0.23, Softness = 0.35;
    const double period = SampleRate / note.frequency;
    const size_t length = static_cast<size_t>(period - Softness - 0.2);
    const double rest = period - Softness - length;
    const double allpass = (1 - rest) / (1 + rest);
    const double keep = std::exp(-Silence / (note.ring * note.frequency));

    std::vector<double> string(length);
    double smooth = 0;
    for (int round = 0; round < 2; ++round) { // the first round only settles the smoothing
        for (size_t i = 0; i < length; ++i) {
            const double pull = i < length * PluckedAt ? 1 - PluckedAt : -PluckedAt;
            smooth += (pull + 0.1 * note.random.Next() - smooth) * std::min(1.0, 0.45 * note.strength);
            string[i] = smooth;
        }
    }
    double before = 0, in = 0, out = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        double& spot = string[i % length];
        samples[i] = static_cast<float>(spot);
        const double softened = keep * ((1 - Softness) * spot + Softness * before);
        before = spot;
        out = allpass * (softened - out) + in;
        in = softened;
        spot = out;
    }
}

void Hiss(Samples& samples, const Note& note) {
    const double fading = note.ring > 0 ? Silence / (note.ring * SampleRate) : 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        samples[i] = static_cast<float>(note.random.Next() * std::exp(-fading * i));
    }
}

void Flicker(Samples& samples, const Note& note) {
    const double step = note.voice.grain / SampleRate;
    double from = 1, to = 1, way = 1;
    for (float& sample : samples) {
        if (way >= 1) {
            way -= 1;
            from = to;
            to = 0.6 + 0.4 * note.random.Next();
        }
        sample *= static_cast<float>(from + (to - from) * way);
        way += step;
    }
}

// A state-variable filter: steady however fast its cutoff moves.
void Colour(Samples& samples, const Note& note) {
    const Voice& voice = note.voice;
    const double damping = 1 / voice.resonance;
    double bend = 0, low = 0, band = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % Block == 0) {
            const double cutoff = std::clamp(At(voice.cutoff, note.Place(i)), 20.0, SampleRate * 0.45);
            bend = std::tan(std::numbers::pi * cutoff / SampleRate);
        }
        const double high = (samples[i] - low - (bend + damping) * band) / (1 + bend * (bend + damping));
        const double middle = band + bend * high;
        band = middle + bend * high;
        const double deep = low + bend * middle;
        low = deep + bend * middle;
        samples[i] = static_cast<float>(voice.filter == Filter::Low    ? deep
                                        : voice.filter == Filter::Band ? middle * damping
                                                                       : high);
    }
}

void Shape(Samples& samples, const Note& note) {
    const double attack = note.voice.attack * SampleRate, release = note.voice.release * SampleRate;
    double level = 0, step = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % Block == 0) {
            level = At(note.voice.level, note.Place(i));
            step = (At(note.voice.level, note.Place(i + Block)) - level) / Block;
        }
        const double rise = std::min(1.0, i / attack), fall = std::min(1.0, (samples.size() - 1 - i) / release);
        samples[i] *= static_cast<float>(note.strength * level * rise * fall * fall);
        level += step;
    }
}

} // namespace

double Random::Next() {
    state = state * 1664525u + 1013904223u;
    return static_cast<std::int32_t>(state) / 2147483648.0;
}

Samples PlayNote(const Voice& voice, double frequency, double seconds, double strength, Random& random) {
    const Note note{voice, frequency, seconds, strength, voice.ring * std::sqrt(MiddleC / frequency), random};
    Samples samples(static_cast<size_t>((note.ring > 0 ? note.ring : seconds + voice.release) * SampleRate));
    switch (voice.source) {
    case Source::Tone:
        for (const Partial& partial : voice.partials) AddPartial(samples, note, partial);
        break;
    case Source::String:
        Pluck(samples, note);
        break;
    case Source::Noise:
        Hiss(samples, note);
        break;
    }
    if (voice.grain > 0) Flicker(samples, note);
    if (voice.filter != Filter::None) {
        Colour(samples, note);
        Colour(samples, note); // twice is steep enough to take the hiss out of noise
    }
    Shape(samples, note);
    return samples;
}

} // namespace Synth
