#include "sdk/core/wx_sdk_manager.h"

#include "engine/system/log.h"
#include "sdk/core/cash_data.h"

namespace VexSDK {

bool WXSdkManager::AdsIsReady() {
    if (!adsHandler) Log::Warning("微信广告实例未初始化");
    return adsHandler && adsHandler->AdsIsReady();
}

void WXSdkManager::OnNewEventOnlyOnce(const std::string& eventId, const std::string& jsonProperties) {
    if (!adsHandler) return; // it may still be sent later
    CashDataUtility::ReportOnce(eventId, [&] { adsHandler->OnNewEvent(eventId, jsonProperties); });
}

} // namespace VexSDK
