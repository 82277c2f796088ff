#pragma once
// Facts about the installed application and the device.

#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"

namespace VexSDK {

struct ChannelInfo {
    std::string chnlAzb, chnlAb, chnlFlag, chnlCountry;
};

class AppInfoManager : public SdkManager, public AppInfoBridge {
public:
    SHARED_TYPE(AppInfoManager, SdkManager)
    static inline Ref<AppInfoManager> Instance;

    std::string GetVexId(); // the maker's id of the device
    std::string Dev_ID() const;
    void SetGameId(int gameId); // reports one that can't be right
    std::string GetOnlineConfigParams_Override(const std::string& paramKey) { return GetOnlineConfigParams(paramKey); }
    // The country as the maker's servers see it, or as the device knows it. Each message of the host calls again.
    void GetOnlineOsCountryCode_Override(std::function<void(const std::string& code)> callback);
    std::pair<int, int> GetAppChannel_Override() const; // the store's number and its channel; 0, 0: none of those known
    const ChannelInfo& GetChannelInfoStatic_Override();

    void OnCreate() override { Instance = this; }
    HostMessages Messages() override;

private:
    void OnlineIsoCountryCodeCallback(const std::string& text);

    std::function<void(const std::string&)> OsCountryCodeCallBack;
    std::optional<ChannelInfo> channelInfo;
};

} // namespace VexSDK
