#pragma once
// Whole files. Writing puts a temporary file beside the target and renames it, so that the old one survives any
// failure.

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Files {

std::optional<std::string> Read(const std::filesystem::path& file); // nothing when it can't be read
// False, with a line in the log, when the file is not there as given; then the old one is untouched.
bool Write(const std::filesystem::path& file, std::string_view bytes);

} // namespace Engine::Files
