/*
 * Reads whole files into strings and replaces whole files through raw descriptors. Write fills a
 * sibling file, flushes and closes it, and only then renames it over the target, so a failure at
 * any earlier step leaves the target as it was.
 */
#include "engine/base/files.h"

#include "engine/base/log.h"

#include <cstring>
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine::Files {

namespace {

struct Descriptor {
    int number;
    ~Descriptor() { Close(); }
    // The number is swapped for -1 first, so the destructor can't close it a second time after an
    // explicit Close.
    bool Close() { return number < 0 || close(std::exchange(number, -1)) == 0; }
};

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        // A signal may interrupt the call before any byte is written; the same bytes are then
        // tried again.
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        // write may take fewer bytes than offered, so the loop goes on with the rest.
        bytes.remove_prefix(size_t(written));
    }
    return fsync(file) == 0;
}

} // namespace

std::optional<std::string> Read(const std::filesystem::path& file) {
    Descriptor in{open(file.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat about {};
    if (in.number < 0 || fstat(in.number, &about) != 0 || S_ISDIR(about.st_mode)) return std::nullopt;
    std::string bytes(size_t(about.st_size), 0);
    size_t filled = 0;
    while (true) {
        // One byte more than is expected shows that the end is reached.
        if (filled == bytes.size()) bytes.resize(filled + (filled == size_t(about.st_size) ? 1 : 65536));
        // With a stated size of 10, the first round reads 10 bytes, the buffer grows to 11, and a
        // read of 0 ends the loop.
        const ssize_t got = read(in.number, bytes.data() + filled, bytes.size() - filled);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) return std::nullopt;
        if (got == 0) break;
        filled += size_t(got);
    }
    bytes.resize(filled);
    return bytes;
}

bool Write(const std::filesystem::path& file, std::string_view bytes) {
    std::error_code error;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), error);
    const std::string fresh = file.string() + ".new"; // what a kill leaves is replaced by the next write

    Descriptor out{open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)};
    // Close is part of the test because some write errors are reported only there.
    const bool isWritten = out.number >= 0 && WriteAll(out.number, bytes) && out.Close();
    if (isWritten && rename(fresh.c_str(), file.c_str()) == 0) return true;
    // Logged before unlink, which could overwrite errno.
    Log::Error(fmt::format("\"{}\" can't be written: {}", file.string(), std::strerror(errno)));
    unlink(fresh.c_str());
    return false;
}

} // namespace Engine::Files
