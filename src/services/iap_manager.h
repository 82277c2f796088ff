#pragma once
// Purchases, as far as the host is asked for them. Nothing is sold yet.

#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"

namespace VexSDK {

class IapManager : public SdkManager, public IapBridge {
public:
    SHARED_TYPE(IapManager, SdkManager)
    static inline Ref<IapManager> Instance;
    void OnCreate() override { Instance = this; }
};

} // namespace VexSDK
