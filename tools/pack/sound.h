#pragma once
// Sounds and music, played from the scores in content/audio.

#include <nlohmann/json_fwd.hpp>

#include <string>

// The bytes of an Ogg Vorbis file, the same for the same score every time.
// Throws std::runtime_error that names the file and the place of what is wrong in it.
std::string SoundToOgg(const nlohmann::ordered_json& score, const std::string& file);
