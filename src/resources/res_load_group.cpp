#include "resources/res_load_group.h"

#include "resources/asset_path.h"
#include "resources/res_load_helper.h"

namespace GameFrame {

void ResLoadGroup::AddResLoad(const std::string& path) {
    const std::string key = AssetPath::Lower(path);
    if (LoadDict.contains(key)) return;
    auto loader = ResLoadHelper::LoadAsset(key, [self = Ptr<ResLoadGroup>(this)](Ptr<ResourcesInfo>) {
        if (self->_onProgress) self->_onProgress(self->Progress());
    });
    if (loader) LoadDict[key] = loader;
}

float ResLoadGroup::Progress() const {
    if (LoadDict.empty()) return 1;
    auto isComplete = [](auto& member) { return member.second->isComplete(); };
    return float(std::count_if(LoadDict.begin(), LoadDict.end(), isComplete)) / float(LoadDict.size());
}

Task<void> ResLoadGroup::WaiteComplete() {
    const Ptr<ResLoadGroup> alive(this);
    while (Progress() < 1) co_await NextFrame();
}

} // namespace GameFrame
