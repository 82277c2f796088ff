#include "synth_instruments.h"

namespace Synth {

const std::map<std::string, Voice>& Instruments() {
    static const std::map<std::string, Voice> instruments{
        // Struck bars and blocks: what tells them apart is how their overtones lie and how long they ring.
        {"marimba", {.partials = {{}, {3.93, 0.2, 0.25}, {9.3, 0.05, 0.1}}, .ring = 1.8}},
        {"glockenspiel", {.partials = {{}, {2.76, 0.2, 0.5}, {5.4, 0.08, 0.25}}, .ring = 4}},
        {"celesta", {.partials = {{}, {2, 0.12, 0.7}, {4, 0.15, 0.35}, {6.8, 0.03, 0.15}}, .ring = 3}},
        {"wood", {.partials = {{}, {2.57, 0.4, 0.6}, {4.9, 0.15, 0.3}}, .ring = 0.3}},

        {"ukulele", {.source = Source::String, .ring = 1.8, .filter = Filter::Low, .cutoff = {3800}}},
        {"bass",
         {.partials = {{1, 1}, {2, 0.35}, {3, 0.12}}, .attack = 0.008, .release = 0.08, .level = {1, 0.65, 0.5}}},
        {"pad",
         {.partials = {{1, 1}, {2, 0.4}, {3, 0.2}, {4, 0.1}, {5, 0.06}}, .attack = 0.4, .release = 0.7, .detune = 10}},

        {"drum", {.ring = 0.35, .pitch = {-12, -20, -21, -21, -21, -21}}},
        {"shaker", {.source = Source::Noise, .ring = 0.16, .attack = 0.018, .filter = Filter::Band, .cutoff = {7000}}},

        // For sounds that a score shapes itself.
        {"bubble", {.attack = 0.004, .release = 0.02, .level = {1, 0.7, 0.2}, .pitch = {0, 3, 10}}},
        {"tone", {}},
        {"noise", {.source = Source::Noise, .filter = Filter::Band}},
    };
    return instruments;
}

} // namespace Synth
