#pragma once
// From the rename until the disk has the new bytes, a link keeps those that the file held before, or an empty file when
// there was none: "unflushed/<number>-<process>-<checksum of the new bytes>-<path>" in the folder of the saved files.
// While links are taken away, "<number>-<process>.flushed" beside them says that those up to its number are over. After
// a power cut the next start compares, and when one file isn't what was written, all go back together, so that none
// names what isn't there.

#include <filesystem>

namespace Engine::Files {

// Puts back what a power cut broke, and keeps from now on what is replaced below the folder. Elsewhere Replace waits
// for the disk.
void KeepReplaced(const std::filesystem::path& folder);
std::filesystem::path FreshFile(const std::filesystem::path& file); // where the new bytes are written

} // namespace Engine::Files
