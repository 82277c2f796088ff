#pragma once
// Whole files. What Write took is there at once and outlives a kill; a worker brings it to the disk a moment later. A
// power cut takes the last moment's writes, all of them or none, and never what was there before.

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Files {

// Nothing when there is no such file, or when it can't be read: IsUnreadable tells which.
std::optional<std::string> Read(const std::filesystem::path& file);
// It is there, but Read failed, even after some more tries. Whoever wanted it plays on without it, so until the program
// ends it is neither written nor set aside.
bool IsUnreadable(const std::filesystem::path& file);

// False, with a line in the log, when the file is not there as given; then the old one is untouched.
bool Write(const std::filesystem::path& file, std::string_view bytes);
// Waits until all that was written lies on the disk, and says whether it does. For the moments before the program may
// end, and after a purchase: it takes as long as the disk.
bool Flush();

// For a catch around the use of bytes that were read. They make no sense, so the file moves out of the way of the next
// save, to "….unreadable". Lack of memory says nothing about them: then the file counts as unreadable.
void SetAside(const std::filesystem::path& file, const std::exception& reason);

// The second half of Write, for a file that was filled piece by piece. Its checksum is that of all pieces.
bool Replace(const std::filesystem::path& file, const std::filesystem::path& fresh, uint32_t checksum);
uint32_t Checksum(std::string_view piece, uint32_t before = 0);

// Before the first file is read: puts in order what a power cut left in the folder of the saved files. What is written
// elsewhere waits for the disk.
void BeginRun(const std::filesystem::path& folder);

} // namespace Engine::Files
