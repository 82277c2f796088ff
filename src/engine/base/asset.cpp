/*
 * Registers each asset in its constructor and removes it in its destructor; the rising age as key
 * makes the map run from oldest to newest.
 */
#include "engine/base/asset.h"

#include <map>

namespace Engine {

namespace {
auto& Living() {
    // Never deleted, so assets that die during program exit still find it.
    static auto& assets = *new std::map<uint64_t, Asset*>; // by age
    return assets;
}
} // namespace

Asset::Asset() {
    static uint64_t made = 0;
    age = ++made;
    Living().emplace(age, this);
}

Asset::~Asset() { Living().erase(age); }

std::vector<Ref<Asset>> Asset::All() {
    std::vector<Ref<Asset>> all;
    for (auto& [age, asset] : Living()) {
        if (!asset->IsRetired()) all.push_back(asset);
    }
    return all;
}

} // namespace Engine
