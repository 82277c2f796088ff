#include "engine/system/replaced_files.h"

#include "engine/system/descriptor.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

#include <algorithm>
#include <condition_variable>
#include <cstring>
#include <fcntl.h>
#include <fmt/format.h>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <zlib.h>

namespace Engine::Files {

namespace fs = std::filesystem;

namespace {

// Whether the disk has it, or it is gone
bool FlushNow(const fs::path& path) {
    const Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    return file.IsOpen() ? fsync(file.number) == 0 || errno == EINVAL /* a folder may know no flush */
                         : errno == ENOENT;
}

// A path as one name
std::string Escaped(const fs::path& path) {
    std::string name;
    for (const char c : path.string()) name += c == '/' ? "%2F" : c == '%' ? "%25" : std::string(1, c);
    return name;
}
fs::path Unescaped(std::string name) {
    for (size_t at = 0; (at = name.find('%', at)) != std::string::npos; ++at)
        name.replace(at, 3, 1, name.compare(at, 3, "%2F") == 0 ? '/' : '%');
    return name;
}

class Disk {
public:
    static Disk& Get() {
        static Disk disk;
        return disk;
    }
    ~Disk();
    void Keep(const fs::path& folder);
    fs::path Fresh(const fs::path& file);
    bool Replace(const fs::path& file, const fs::path& fresh, uint32_t checksum);
    bool Flush();

private:
    struct Replaced {
        fs::path file, before;
        bool isRefused = false; // the disk failed; asked again, it may pretend to have the bytes
    };
    using Batch = std::vector<Replaced>; // in the order of the writes
    using Open = std::vector<std::pair<Replaced*, Descriptor>>;

    std::optional<fs::path> Within(const fs::path& file) const;
    fs::path KeepBefore(const fs::path& file, uint32_t checksum);
    void Wake();
    void Work();
    static Open LastVersions(Batch& batch);
    static bool FlushAll(Open files);

    std::mutex mutex, flushing; // the first is never held while the disk works
    fs::path saved, unflushed;  // folders
    Batch replaced;
    unsigned number = 0;
    std::thread worker;
    std::condition_variable wake;
    bool hasWork = false, isEnding = false;
};

Disk::~Disk() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    wake.notify_one();
    if (worker.joinable()) worker.join();
    Flush();
}

void Disk::Keep(const fs::path& folder) {
    const std::lock_guard lock(mutex);
    saved = folder.lexically_normal();
    unflushed = saved / "unflushed";
    std::error_code error;
    fs::remove_all(unflushed, error);
}

// The path from the folder of the saved files
std::optional<fs::path> Disk::Within(const fs::path& file) const {
    const fs::path path = saved.empty() ? fs::path() : file.lexically_normal().lexically_relative(saved);
    return path.empty() || *path.begin() == ".." ? std::nullopt : std::optional(path);
}

fs::path Disk::Fresh(const fs::path& file) {
    const std::lock_guard lock(mutex);
    const std::string name = fmt::format("{}-{}.new", ++number, getpid());
    return Within(file) ? unflushed / name : fs::path(file.string() + "." + name);
}

// Nothing where that can't be: elsewhere, for a path that is too long, on a file system without links.
fs::path Disk::KeepBefore(const fs::path& file, uint32_t checksum) {
    const auto path = Within(file);
    if (!path) return {};
    const fs::path before = unflushed / fmt::format("{:08}-{}-{:08x}-{}", ++number, getpid(), checksum, Escaped(*path));
    if (link(file.c_str(), before.c_str()) == 0) return before;
    const bool isNew = errno == ENOENT;
    return isNew && Descriptor(open(before.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644)).IsOpen() ? before
                                                                                                    : fs::path();
}

bool Disk::Replace(const fs::path& file, const fs::path& fresh, uint32_t checksum) {
    const std::lock_guard lock(mutex);
    const fs::path before = KeepBefore(file, checksum);
    if ((before.empty() && !FlushNow(fresh)) || rename(fresh.c_str(), file.c_str()) != 0) {
        const int reason = errno;
        unlink(before.c_str());
        errno = reason;
        return false;
    }
    replaced.push_back({file, before});
    Wake();
    return true;
}

void Disk::Wake() {
    hasWork = true;
    wake.notify_one();
    if (worker.joinable()) return;
    try {
        worker = std::thread([this] { Work(); });
    } catch (const std::system_error& error) { Log::Warning(fmt::format("saving has no worker: {}", error.what())); }
}

void Disk::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        wake.wait(lock, [this] { return hasWork || isEnding; });
        if (isEnding) return;
        hasWork = false;
        lock.unlock();
        Flush();
        lock.lock();
    }
}

bool Disk::Flush() {
    const std::lock_guard oneAtATime(flushing);
    Batch batch;
    Open files;
    fs::path mark;
    {
        const std::lock_guard lock(mutex);
        if (replaced.empty()) return true;
        batch.swap(replaced);
        files = LastVersions(batch);
        if (!unflushed.empty()) mark = unflushed / fmt::format("{:08}-{}.flushed", number, getpid());
    }
    if (FlushAll(std::move(files))) {
        // Their links are over all at once. Some of them alone would put back what fits to nothing else, or versions
        // between two writes, which no disk has.
        const Descriptor over{open(mark.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644)};
        for (auto& entry : batch) unlink(entry.before.c_str());
        unlink(mark.c_str());
        return true;
    }
    const std::lock_guard lock(mutex);
    replaced.insert(replaced.begin(), batch.begin(), batch.end());
    return false;
}

Disk::Open Disk::LastVersions(Batch& batch) {
    Open files;
    std::set<fs::path> seen;
    for (auto entry = batch.rbegin(); entry != batch.rend(); ++entry) {
        if (!seen.insert(entry->file).second) continue;
        Descriptor file{open(entry->file.c_str(), O_RDONLY | O_CLOEXEC)};
        if (file.IsOpen() || errno != ENOENT) files.emplace_back(&*entry, std::move(file)); // else it was deleted
    }
    return files;
}

bool Disk::FlushAll(Open files) {
    bool isOnDisk = true;
    std::set<fs::path> folders;
    for (auto& [entry, file] : files) {
        if (file.IsOpen() && !entry->isRefused && fsync(file.number) != 0) {
            entry->isRefused = true;
            Log::Error(fmt::format("\"{}\" doesn't reach the disk: {}", entry->file.string(), std::strerror(errno)));
        }
        isOnDisk &= file.IsOpen() && !entry->isRefused;
        folders.insert(fs::absolute(entry->file).parent_path());
    }
    for (auto& folder : folders) isOnDisk &= FlushNow(folder);
    return isOnDisk;
}

// After a kill or a power cut

struct Before {
    fs::path path;
    unsigned number = 0, process = 0, checksum = 0;
};

// By file, the oldest first
std::map<fs::path, std::vector<Before>> Befores(const fs::path& folder) {
    std::map<fs::path, std::vector<Before>> befores;
    std::map<unsigned, unsigned> flushed; // by process, the last number that is over
    std::error_code error;
    for (auto& entry : fs::directory_iterator(folder / "unflushed", error)) {
        const std::string name = entry.path().filename();
        Before before{entry.path()};
        int path = 0;
        std::sscanf(name.c_str(), "%u-%u-%x-%n", &before.number, &before.process, &before.checksum, &path);
        if (path > 0)
            befores[folder / Unescaped(name.substr(size_t(path)))].push_back(before);
        else if (name.ends_with(".flushed"))
            flushed[before.process] = std::max(flushed[before.process], before.number);
    }
    for (auto& [file, list] : befores) {
        std::erase_if(list, [&](auto& before) { return before.number <= flushed[before.process]; });
        std::ranges::sort(list, {}, &Before::number);
    }
    std::erase_if(befores, [](auto& entry) { return entry.second.empty(); });
    return befores;
}

// As it was written, as it was before that, or deleted since. Empty it is neither, unless it was written so: it was
// new, and the disk has its name without its bytes.
bool IsWhole(const fs::path& file, const std::vector<Before>& befores) {
    const auto bytes = Read(file);
    if (!bytes || std::ranges::count(befores, Checksum(*bytes), &Before::checksum)) return true;
    return !bytes->empty() && bytes == Read(befores.front().path);
}

// Leaves the link where it is, should this be ended half-way.
void PutBack(const fs::path& file, const fs::path& before) {
    std::error_code error;
    if (fs::file_size(before, error) == 0) {
        fs::remove(file, error);
        return;
    }
    const fs::path link = before.parent_path() / "back";
    fs::remove(link, error); // another file's: renamed to a link of the same bytes, it stays
    fs::create_hard_link(before, link, error);
    fs::rename(link, file, error);
}

void PutBack(const fs::path& folder) {
    const auto befores = Befores(folder);
    const bool isWhole = std::ranges::all_of(befores, [](auto& entry) { return IsWhole(entry.first, entry.second); });
    for (auto& [file, list] : befores) {
        if (!isWhole) {
            Log::Error(fmt::format("\"{}\" is as it was before the power cut", file.string()));
            PutBack(file, list.front().path);
        }
        FlushNow(file);
        FlushNow(file.parent_path());
    }
}

} // namespace

void KeepReplaced(const fs::path& folder) {
    PutBack(folder);
    Disk::Get().Keep(folder);
}
fs::path FreshFile(const fs::path& file) { return Disk::Get().Fresh(file); }

bool Replace(const fs::path& file, const fs::path& fresh, uint32_t checksum) {
    const bool isLeftAlone = IsUnreadable(file);
    if (!isLeftAlone && Disk::Get().Replace(file, fresh, checksum)) return true;
    Log::Error(fmt::format("\"{}\" isn't written: {}", file.string(),
                           isLeftAlone ? "what it holds couldn't be read" : std::strerror(errno)));
    unlink(fresh.c_str());
    return false;
}
bool Flush() { return Disk::Get().Flush(); }
uint32_t Checksum(std::string_view piece, uint32_t before) {
    return uint32_t(crc32_z(before, reinterpret_cast<const Bytef*>(piece.data()), piece.size()));
}

} // namespace Engine::Files
