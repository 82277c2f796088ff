#include "synth_instruments.h"

namespace Synth {

const std::map<std::string, Voice>& Instruments() {
    static const std::map<std::string, Voice> instruments{
        // Struck bars and blocks: what tells them apart is how their overtones lie and how long they ring.
        {"marimba", {.partials = {{}, {3.93, 0.2, 0.25}, {9.3, 0.04, 0.1}}, .ring = 1.8, .attack = 0.004}},
        {"glockenspiel", {.partials = {{}, {2.76, 0.2, 0.5}, {5.4, 0.08, 0.25}}, .ring = 4}},
        {"celesta", {.partials = {{}, {2, 0.12, 0.7}, {4, 0.15, 0.35}, {6.8, 0.03, 0.15}}, .ring = 3}},
        {"wood", {.partials = {{}, {2.57, 0.4, 0.6}, {4.9, 0.15, 0.3}}, .ring = 0.3}},

        {"ukulele", {.source = Source::String, .ring = 1.8, .filter = Filter::Low, .cutoff = {3800}}},
        // Strings under felt hammers, in pairs that aren't quite in tune.
        {"piano",
         {.partials = {{}, {2.001, 0.5, 0.8}, {3.004, 0.25, 0.65}, {4.01, 0.12, 0.5}, {5.02, 0.06, 0.35}},
          .ring = 4,
          .attack = 0.007,
          .detune = 3}},
        // Small speakers have nothing below 150 Hz: the overtones tell the ear which note it is.
        {"bass",
         {.partials = {{1, 1}, {2, 0.7}, {3, 0.35}, {4, 0.1}},
          .attack = 0.008,
          .release = 0.08,
          .level = {1, 0.65, 0.5}}},
        {"whistle",
         {.partials = {{}, {2, 0.14}, {3, 0.07}},
          .attack = 0.07,
          .release = 0.15,
          .level = {0.8, 1, 0.9, 0.7},
          .vibrato = 14}},
        {"pad",
         {.partials = {{1, 1}, {2, 0.4}, {3, 0.2}, {4, 0.1}, {5, 0.06}}, .attack = 0.4, .release = 0.7, .detune = 10}},

        {"drum", {.partials = {{}, {1.59, 0.3, 0.5}}, .ring = 0.35, .pitch = {-2, -8, -9, -9, -9, -9}}},
        {"shaker", {.source = Source::Noise, .ring = 0.16, .attack = 0.018, .filter = Filter::Band, .cutoff = {7000}}},

        // A mouth that opens and closes again with each note.
        {"voice",
         {.partials = {{}, {2, 0.8}, {3, 0.6}, {4, 0.45}, {5, 0.35}, {6, 0.25}, {7, 0.18}, {8, 0.12}},
          .attack = 0.005,
          .release = 0.04,
          .level = {0.7, 1, 0.8, 0.3},
          .pitch = {-1.5, 0.3, 0, -0.5},
          .filter = Filter::Low,
          .cutoff = {450, 1900, 1500, 500},
          .resonance = 2.2}},

        // For sounds that a score shapes itself.
        {"bubble", {.attack = 0.004, .release = 0.02, .level = {1, 0.7, 0.2}, .pitch = {0, 3, 10}}},
        {"tone", {}},
        {"noise", {.source = Source::Noise, .filter = Filter::Band}},
    };
    return instruments;
}

} // namespace Synth
