#pragma once
// A score: who plays which note when. content/audio/README.md describes its text.

#include "synth_voice.h"

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <vector>

namespace Synth {

struct Note {
    double start, length; // seconds
    double frequency, strength;
};

struct Track {
    Voice voice;
    double volume = 0; // decibels
    double pan = 0;    // -1 left, 1 right
    double room = 0;   // how much of it the room echoes
    std::vector<Note> notes;
};

struct Score {
    double seconds = 0; // as written; what still rings then goes on
    bool loop = false;  // or rings into the beginning
    bool stereo = false;
    double peak = -9;  // decibels
    double room = 1.2; // seconds in which an echo dies away
    std::vector<Track> tracks;
};

// Throws std::runtime_error with the file and the place in it.
Score ReadScore(const nlohmann::ordered_json& text, const std::string& file);

} // namespace Synth
