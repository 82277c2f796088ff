#include "synth_mix.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace Synth {

namespace {

double Gain(double decibels) { return std::pow(10, decibels / 20); }

void Grow(Sound& sound, size_t length) {
    if (sound.left.size() >= length) return;
    sound.left.resize(length);
    sound.right.resize(length);
}

void Add(Sound& sound, const Samples& samples, size_t start, double gain, double pan) {
    Grow(sound, start + samples.size());
    const double angle = (std::clamp(pan, -1.0, 1.0) + 1) * std::numbers::pi / 4;
    const float left = static_cast<float>(gain * std::cos(angle)), right = static_cast<float>(gain * std::sin(angle));
    for (size_t i = 0; i < samples.size(); ++i) {
        sound.left[start + i] += left * samples[i];
        sound.right[start + i] += right * samples[i];
    }
}

void AddTrack(Sound& dry, Sound& echoed, const Track& track, Random& random) {
    const auto add = [&](const Note& note, double pan) {
        const Samples samples = PlayNote(track.voice, note.frequency, note.length, note.strength, random);
        const size_t start = static_cast<size_t>(note.start * SampleRate);
        Add(dry, samples, start, Gain(track.volume), pan);
        if (track.room > 0) Add(echoed, samples, start, Gain(track.volume) * track.room, pan);
    };
    const double apart = std::exp2(track.voice.detune / 2400);
    for (const Note& note : track.notes) {
        if (track.voice.detune == 0) {
            add(note, track.pan);
            continue;
        }
        add({note.start, note.length, note.frequency * apart, note.strength / 2}, track.pan - 0.7);
        add({note.start, note.length, note.frequency / apart, note.strength / 2}, track.pan + 0.7);
    }
}

// Sixteen echoes of unlike lengths that feed each other, until no single one can be heard.
void AddRoom(Sound& sound, const Sound& echoed, double seconds) {
    constexpr size_t Lines = 16;
    constexpr std::array<size_t, Lines> Lengths{887,  1009, 1123, 1249, 1361, 1481, 1601, 1721,
                                                1847, 1973, 2089, 2207, 2333, 2459, 2579, 2699};
    constexpr double Damping = 0.35; // walls swallow treble
    std::array<std::vector<double>, Lines> lines;
    std::array<double, Lines> keep, soft{};
    for (size_t i = 0; i < Lines; ++i) {
        lines[i].resize(Lengths[i]);
        keep[i] = std::pow(10, -3.0 * Lengths[i] / (seconds * SampleRate));
    }
    const size_t length = echoed.left.size() + static_cast<size_t>(seconds * SampleRate);
    Grow(sound, length);
    for (size_t t = 0; t < length; ++t) {
        std::array<double, Lines> wave;
        double out[2]{};
        for (size_t i = 0; i < Lines; ++i) {
            soft[i] += (lines[i][t % Lengths[i]] - soft[i]) * (1 - Damping);
            wave[i] = keep[i] * soft[i];
            out[i % 2] += i % 4 < 2 ? wave[i] : -wave[i];
        }
        sound.left[t] += static_cast<float>(out[0] / 4);
        sound.right[t] += static_cast<float>(out[1] / 4);
        // Every line hears all others, with equal strength and differing signs.
        for (size_t width = 1; width < Lines; width *= 2) {
            for (size_t i = 0; i < Lines; ++i) {
                if (i & width) continue;
                const double a = wave[i], b = wave[i + width];
                wave[i] = a + b;
                wave[i + width] = a - b;
            }
        }
        const bool sounding = t < echoed.left.size();
        const double in[2]{sounding ? echoed.left[t] : 0.0, sounding ? echoed.right[t] : 0.0};
        for (size_t i = 0; i < Lines; ++i) lines[i][t % Lengths[i]] = wave[i] / 4 + in[i % 2];
    }
}

// What rings past the end of a loop is heard at its beginning.
void Wrap(Samples& samples, size_t length) {
    for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

float Loudest(const Samples& samples) {
    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

// Ends a sound where nobody hears it any more.
void Trim(Sound& sound, double loudest) {
    const auto heard = [&](float sample) { return std::abs(sample) > loudest * 0.002; };
    size_t end = sound.left.size();
    while (end > 0 && !heard(sound.left[end - 1]) && !heard(sound.right[end - 1])) --end;
    sound.left.resize(end);
    sound.right.resize(end);
    const size_t fade = std::min<size_t>(end, SampleRate / 50);
    for (size_t i = 0; i < fade; ++i) {
        const float level = static_cast<float>(i) / fade;
        sound.left[end - 1 - i] *= level;
        sound.right[end - 1 - i] *= level;
    }
}

} // namespace

Sound Play(const Score& score) {
    Sound sound, echoed;
    Random random;
    for (const Track& track : score.tracks) AddTrack(sound, echoed, track, random);
    if (!echoed.left.empty()) AddRoom(sound, echoed, score.room);
    if (score.loop) {
        const size_t length = static_cast<size_t>(std::lround(score.seconds * SampleRate));
        Grow(sound, length);
        Wrap(sound.left, length);
        Wrap(sound.right, length);
    }
    if (!score.stereo) {
        for (size_t i = 0; i < sound.left.size(); ++i) sound.left[i] = (sound.left[i] + sound.right[i]) / 2;
        sound.right = sound.left;
    }
    const double loudest = std::max(Loudest(sound.left), Loudest(sound.right));
    if (!score.loop) Trim(sound, loudest);
    const float gain = loudest > 0 ? static_cast<float>(Gain(score.peak) / loudest) : 0;
    for (float& sample : sound.left) sample *= gain;
    for (float& sample : sound.right) sample *= gain;
    return sound;
}

} // namespace Synth
