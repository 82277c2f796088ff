#pragma once
// Purchases on the host's side: the way to it, and the way of its answers to the game's purchase procedure.

#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"
#include "services/purchases/iap_new_procedure.h"

namespace VexSDK {

class IapManager : public SdkManager, public IapBridge {
public:
    SHARED_TYPE(IapManager, SdkManager)
    static inline Ref<IapManager> Instance;
    static inline Ptr<Iap::IapNewProcedureBase> IapImp; // the last one that began
    Ptr<Iap::IIap> IapProcedure;                        // while a game that sells runs

    void CloseIapProcedure() { IapProcedure = nullptr; }
    bool ActiveIapProduct() const { return m_activeIapProduct; }
    int GetMarketType_Override() const { return GetMarketTypeStatic(); }
    void LoadProductInfo_Override(const Iap::Texts& gameKeys) const;
    Iap::ProductInfo GetProductInfo_Override(const std::string& gameKey) const;

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnUpdate() override;
    HostMessages Messages() override;

private:
    bool m_activeIapProduct = true; // purchase buttons are shown
};

} // namespace VexSDK
