#pragma once
// A test with a host that shows ads, for a player who sees them all.

#include "sdk/core/cash_data.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_test.h"
#include "services/ads_manager.h"

namespace VexSDK {

class AdsTest : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        CashDataUtility::SDKCashData = {};
        VexSDKManager::InitSDK();
        ads = AdsManager::Instance;
    }
    Ref<AdsManager> ads;
};

} // namespace VexSDK
