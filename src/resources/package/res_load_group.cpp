#include "resources/package/res_load_group.h"

#include "kernel/saving/app_setting.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/package/new_res_load_helper.h"

namespace GameFrame {

void ResLoadGroup::AddResLoad(const std::string& path) {
    const std::string key = AssetPath::Lower(path);
    const auto [member, isNew] = LoadDict.try_emplace(key);
    if (!isNew) return;
    auto onLoaded = [self = Ptr<ResLoadGroup>(this)](auto) {
        const float progress = self->Progress();
        self->_allDone = progress == 1;
        if (self->_onProgress) self->_onProgress(progress);
    };
    if (AppSetting::UseNewRes)
        member->second.loader_package = NewResLoadHelper::LoadAsset(key, onLoaded);
    else
        member->second.loader = ResLoadHelper::LoadAsset(key, onLoaded);
}

float ResLoadGroup::Progress() const {
    if (LoadDict.empty()) return 1;
    auto isComplete = [](auto& member) { return member.second.isComplete(); };
    return float(std::count_if(LoadDict.begin(), LoadDict.end(), isComplete)) / float(LoadDict.size());
}

Task<void> ResLoadGroup::WaiteComplete() {
    const Ptr<ResLoadGroup> alive(this);
    _allDone = false;
    while (!_allDone && Progress() < 1) co_await NextFrame();
}

} // namespace GameFrame
