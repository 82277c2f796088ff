#include "sdk/appinfo/app_info_manager.h"

#include "kernel/saving/app_setting.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"
#include "sdk/core/cash_data.h"
#include "sdk/core/util.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(AppInfoManager)

std::string AppInfoManager::GetVexId() {
    CLog::SDKLog("获取设备ID：");
    return AppInfoBridge::GetVexId();
}

std::string AppInfoManager::Dev_ID() const { return CashDataUtility::SDKGlobalCashData.dev_id.value_or(""); }

void AppInfoManager::SetGameId(int gameId) {
    if (gameId < 3000 || gameId > 5000) {
        const std::string text = Format("GameID=[{0}]错误", gameId);
        CLog::Error(text);
        ToolBridge::ShowToast(text);
    }
    AppSetting::GameId = gameId;
    AppInfoBridge::SetGameId(gameId);
}

// The country

HostMessages AppInfoManager::Messages() {
    return {{"OnlineIsoCountryCodeCallback", [this](auto& text) { OnlineIsoCountryCodeCallback(text); }}};
}

void AppInfoManager::GetOnlineOsCountryCode_Override(std::function<void(const std::string&)> callback) {
    OsCountryCodeCallBack = std::move(callback);
    GetOnlineOsCountryCode();
}

void AppInfoManager::OnlineIsoCountryCodeCallback(const std::string& text) {
    CLog::SDKLog("AppInfo:收到设备地区回调：" + text);
    std::string code = Util::DataParse(text)["result"];
    if (code.empty()) {
        CLog::SDKLog("AppInfo:通过在线参数获取的设备地区为null，调用本地的：");
        code = GetOsCountryCode();
    }
    if (const auto callback = OsCountryCodeCallBack) callback(code);
}

// The channel

std::pair<int, int> AppInfoManager::GetAppChannel_Override() const {
    static constexpr std::string_view markets[] = {"oppo", "vivo", "xiaomi", "huawei", "google", "toutiao"};
    std::string name = GetAppChannel();
    if (name.empty()) CLog::SDKLog("AppInfo:APPChannel为空");
    for (size_t i = 0; i < std::size(markets); ++i) {
        if (name.find(markets[i]) == std::string::npos) continue;
        for (size_t at; (at = name.find(markets[i])) != std::string::npos;) name.erase(at, markets[i].size());
        return {int(i) + 1, Util::ToInt(name)};
    }
    return {0, 0};
}

const ChannelInfo& AppInfoManager::GetChannelInfoStatic_Override() {
    static const ChannelInfo unknown;
    if (channelInfo) return *channelInfo;
    const Answer answer = Util::DataParse(GetChannelInfoStatic());
    if (answer.isNull) return unknown; // the host may know it later
    return channelInfo.emplace(
        ChannelInfo{answer["chnlAzb"], answer["chnlAb"], answer["chnlFlag"], answer["chnlCountry"]});
}

} // namespace VexSDK
