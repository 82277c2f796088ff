#include "resources/package/res_load_group.h"

#include "kernel/saving/app_setting.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/package/new_res_load_helper.h"

namespace GameFrame {

void ResLoadGroup::AddResLoad(const std::string& path) {
    const std::string key = AssetPath::Lower(path);
    if (!LoadDict.emplace(key, false).second) return;
    auto onLoaded = [self = Ptr<ResLoadGroup>(this), key](auto) {
        self->LoadDict[key] = true;
        if (self->_onProgress) self->_onProgress(self->Progress());
    };
    if (AppSetting::UseNewRes)
        NewResLoadHelper::LoadAsset(key, onLoaded);
    else
        ResLoadHelper::LoadAsset(key, onLoaded);
}

float ResLoadGroup::Progress() const {
    if (LoadDict.empty()) return 1;
    auto isComplete = [](auto& member) { return member.second; };
    return float(std::count_if(LoadDict.begin(), LoadDict.end(), isComplete)) / float(LoadDict.size());
}

Task<void> ResLoadGroup::WaiteComplete() {
    const Ptr<ResLoadGroup> alive(this);
    while (Progress() < 1) co_await NextFrame();
}

} // namespace GameFrame
