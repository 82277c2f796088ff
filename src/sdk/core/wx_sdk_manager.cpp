#include "sdk/core/wx_sdk_manager.h"

#include "engine/log.h"
#include "kernel/clog.h"
#include "sdk/core/cash_data.h"

#include <algorithm>

namespace VexSDK {

bool WXSdkManager::AdsIsReady() {
    if (!adsHandler) Log::Warning("微信广告实例未初始化");
    return adsHandler && adsHandler->AdsIsReady();
}

void WXSdkManager::OnNewEventOnlyOnce(const std::string& eventId, const std::string& jsonProperties) {
    auto& sent = CashDataUtility::SDKCashData.OnceReportKeys;
    if (std::find(sent.begin(), sent.end(), eventId) != sent.end())
        return GameFrame::CLog::SDKLog("WX：单次上报事件[" + eventId + "]已经上报过");
    if (!adsHandler) return; // it may still be sent later
    adsHandler->OnNewEvent(eventId, jsonProperties);
    sent.push_back(eventId);
    CashDataUtility::SaveCashData();
}

} // namespace VexSDK
