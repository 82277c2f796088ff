#pragma once
// What one note of an instrument sounds like, and the samples it makes.

#include <cstdint>
#include <vector>

namespace Synth {

constexpr int SampleRate = 44100;

using Samples = std::vector<float>;

// Values spread evenly over a note's length, with smooth ways between them. One value holds throughout.
using Curve = std::vector<double>;

// A small generator of our own: the same score must always give the same file.
class Random {
public:
    // From -1 to 1.
    double Next();

private:
    std::uint32_t state = 1;
};

enum class Source {
    Tone,   // a sum of sines
    String, // plucked
    Noise,
};

enum class Filter { None, Low, Band, High };

// A sine within a tone: its pitch and strength, and how long it rings, as shares of the note's own.
struct Partial {
    double pitch = 1, gain = 1, ring = 1;
};

struct Voice {
    Source source = Source::Tone;
    std::vector<Partial> partials{{}};
    double ring = 0;       // seconds in which a struck or plucked middle C dies away; 0: held for the note's length
    double attack = 0.002; // seconds
    double release = 0.05; // seconds of fading out at the very end
    Curve level{1};
    Curve pitch{0};     // semitones off the note
    double detune = 0;  // cents between the two halves of a doubled, wide sound
    double vibrato = 0; // cents by which a held note sways once it has settled
    double grain = 0;   // how often in a second the level flickers, as bristles do
    Filter filter = Filter::None;
    Curve cutoff{1000}; // hertz
    double resonance = 0.7;
};

Samples PlayNote(const Voice& voice, double frequency, double seconds, double strength, Random& random);

} // namespace Synth
