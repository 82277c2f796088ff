#include "cache.h"

#include "kernel/saving/md5.h"

#include <map>

namespace Pack {
namespace {

const std::map<std::string, std::string> kVersions = {{"drawing", DRAWING_VERSION}, {"sound", SOUND_VERSION}};

} // namespace

std::string Cache::Get(const std::string& kind, std::string_view madeFrom, const std::function<std::string()>& make) {
    const std::string name = GameFrame::MD5Utils::MD5(kVersions.at(kind) + std::string(madeFrom));
    {
        std::lock_guard lock(mutex);
        used.insert(name);
    }
    const fs::path path = folder / name;
    if (fs::exists(path)) return ReadFile(path);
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
