#include "cache.h"

#include "kernel/saving/md5.h"

#include <map>

namespace Pack {
namespace {

const std::map<std::string, std::string> Versions = {
    {"drawing", DRAWING_VERSION}, {"page", PAGE_VERSION}, {"sound", SOUND_VERSION}};

} // namespace

std::string Cache::Get(const std::string& kind, std::string_view madeFrom, const std::function<std::string()>& make) {
    const std::string name = GameFrame::MD5Utils::MD5(Versions.at(kind) + std::string(madeFrom));
    const fs::path path = folder / name;
    // What was written just before a machine lost its power is empty.
    auto isKept = [&] { return fs::exists(path) && !fs::is_empty(path); };
    {
        std::unique_lock lock(mutex);
        used.insert(name);
        isMade.wait(lock, [&] { return !making.contains(name); }); // nobody makes what another one is making
        if (!isKept()) making.insert(name);
    }
    struct Finish {
        Cache& cache;
        const std::string& name;
        ~Finish() {
            std::lock_guard lock(cache.mutex);
            if (cache.making.erase(name)) cache.isMade.notify_all();
        }
    } finish{*this, name};
    if (isKept()) return ReadFile(path);
    std::string made = make();
    WriteFile(path, made);
    return made;
}

void Cache::Sweep() {
    if (!fs::exists(folder)) return;
    for (const auto& file : fs::directory_iterator(folder))
        if (!used.contains(file.path().filename())) fs::remove(file);
}

} // namespace Pack
