#include "engine/system/files.h"

#include "engine/system/descriptor.h"
#include "engine/system/log.h"
#include "engine/system/replaced_files.h"

#include <cstring>
#include <fcntl.h>
#include <fmt/format.h>
#include <mutex>
#include <set>
#include <sys/stat.h>
#include <thread>

namespace Engine::Files {

namespace fs = std::filesystem;

namespace {

// Files that couldn't be read since the program started
class Unreadable {
public:
    static Unreadable& Get() {
        static auto& files = *new Unreadable;
        return files;
    }
    void Add(const fs::path& file, const char* reason) {
        Log::Error(fmt::format("\"{}\" can't be read and is left alone: {}", file.string(), reason));
        const std::lock_guard lock(mutex);
        files.insert(file.lexically_normal());
    }
    void Clear() {
        const std::lock_guard lock(mutex);
        files.clear();
    }
    bool Has(const fs::path& file) {
        const std::lock_guard lock(mutex);
        return files.contains(file.lexically_normal());
    }

private:
    std::mutex mutex;
    std::set<fs::path> files;
};

enum class Outcome { Read, Missing, Failed, NoFile };

Outcome TryToRead(const fs::path& file, std::string& bytes) {
    const Descriptor in{open(file.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)}; // a pipe doesn't hold us up
    if (!in.IsOpen()) return errno == ENOENT || errno == ENOTDIR ? Outcome::Missing : Outcome::Failed;
    struct stat about {};
    if (fstat(in.number, &about) != 0) return Outcome::Failed;
    if (!S_ISREG(about.st_mode)) return Outcome::NoFile;
    bytes.resize(size_t(about.st_size));
    size_t filled = 0;
    while (true) {
        // One byte more than is expected shows that the end is reached.
        if (filled == bytes.size()) bytes.resize(filled + (filled == size_t(about.st_size) ? 1 : 65536));
        const ssize_t got = read(in.number, bytes.data() + filled, bytes.size() - filled);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) return Outcome::Failed;
        if (got == 0) break;
        filled += size_t(got);
    }
    bytes.resize(filled);
    return Outcome::Read;
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}

} // namespace

std::optional<std::string> Read(const fs::path& file) {
    constexpr int Tries = 10;
    for (int i = 1;; ++i) {
        std::string bytes;
        Outcome outcome = Outcome::Failed;
        try {
            outcome = TryToRead(file, bytes);
        } catch (const std::exception&) { errno = ENOMEM; }
        if (outcome == Outcome::Read) return bytes;
        if (outcome == Outcome::Missing) return std::nullopt;
        if (outcome == Outcome::NoFile || i == Tries) {
            Unreadable::Get().Add(file, outcome == Outcome::NoFile ? "it is no file" : std::strerror(errno));
            return std::nullopt;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
}

bool IsUnreadable(const fs::path& file) { return Unreadable::Get().Has(file); }

void BeginRun(const fs::path& folder) {
    Unreadable::Get().Clear();
    KeepReplaced(folder);
}

bool Write(const fs::path& file, std::string_view bytes) {
    const fs::path fresh = FreshFile(file);
    std::error_code error;
    for (auto& path : {file, fresh}) {
        if (path.has_parent_path()) fs::create_directories(path.parent_path(), error);
    }

    Descriptor out{open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)};
    if (out.IsOpen() && WriteAll(out.number, bytes) && out.Close()) return Replace(file, fresh, Checksum(bytes));
    Log::Error(fmt::format("\"{}\" can't be written: {}", file.string(), std::strerror(errno)));
    unlink(fresh.c_str());
    return false;
}

void SetAside(const fs::path& file, const std::exception& reason) {
    if (dynamic_cast<const std::bad_alloc*>(&reason)) return Unreadable::Get().Add(file, reason.what());
    std::error_code error;
    if (IsUnreadable(file) || !fs::exists(file, error)) return;
    std::string aside = file.string() + ".unreadable";
    for (int i = 2; fs::exists(aside, error); ++i) aside = fmt::format("{}.unreadable{}", file.string(), i);
    fs::rename(file, aside, error);
    // The reason may quote what a player would keep to himself.
    Log::Error(fmt::format("\"{}\" is damaged and moves to \"{}\"{}", file.string(), aside,
                           error ? ", which fails: " + error.message() : ""));
}

} // namespace Engine::Files
