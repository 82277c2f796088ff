#pragma once
// Files read and written whole, and the way the packer refuses what it cannot use.

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Pack {

namespace fs = std::filesystem;

// A fault in the content: "file:line: what is wrong".
struct Refusal : std::runtime_error {
    Refusal(const std::string& where, const std::string& what) : std::runtime_error(where + ": " + what) {}
};

std::string ReadFile(const fs::path& path);
// Through a temporary file and a rename, so that nobody ever reads half a file.
void WriteFile(const fs::path& path, std::string_view bytes);
void WriteIfChanged(const fs::path& path, std::string_view bytes);

size_t LineAt(std::string_view text, size_t offset);

} // namespace Pack
