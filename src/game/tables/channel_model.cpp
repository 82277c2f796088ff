#include "game/tables/channel_model.h"

#include "game/tables/config_mgr.h"
#include "sdk/appinfo/app_info_manager.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(AB_Model)

void AB_Model::OnInit() {
    using VexSDK::AppInfoManager;
    if (AppInfoManager::IsInstallVersion()) {
        channel = AppInfoManager::GetAppChannelId();
    } else {
        AppInfoManager::SetAppChannelId(-1);
        channel = int(ABChannelType::ChannelA);
    }
}

int ABTest::GetABPackageKeyIndex() {
    const int channel = DataManagerPool::Instance().GetModel<AB_Model>()->ChannelType();
    return channel == 1 || channel == 2 ? channel : 0;
}

int ABTest::Get(std::vector<int> ABTestConfig::*values) {
    const auto* row = ConfigMgr::Instance().dicABTest.Get(1);
    const size_t index = size_t(GetABPackageKeyIndex());
    return row && index < (row->*values).size() ? (row->*values)[index] : 0;
}

} // namespace Velmira2
