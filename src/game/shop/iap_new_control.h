#pragma once
// The game's purchase procedure: what a product brings, the end of the ads with it, is stored first; then the player is
// thanked, and everybody hears of it by BUY_PRODUCT_SUCCESS.

#include "services/purchases/iap_new_procedure.h"

namespace Velmira2 {

class IapNewControl : public VexSDK::Iap::IapNewProcedureBase {
public:
    SHARED_TYPE(IapNewControl, VexSDK::Iap::IapNewProcedureBase)
    static IapNewControl& Instance();

    void Init() { InitIap(true, true); }
    // A package whose videos were all watched: neither thanks nor fewer ads.
    void ReceiveVideoUnlockProduct(const std::string& productKey);

protected:
    bool ReceiveConsumableCommodity(VexSDK::Iap::CommdityChannel channel,
                                    const VexSDK::Iap::Texts& productKeys) override;
    using IapNewProcedureBase::ReshNonConsumableState;
    bool ReshNonConsumableState(const std::string& productKey) override;
    // The framework's overlay is up meanwhile.
    void ShowUnFinishOrderTips(std::function<void(int)>) override {}
    void ShowWaitLodingUI() override {}
    void CloseWaitLodingUI() override {}

private:
    bool DeliverProduct(const std::string& productKey);
    static bool Store(const std::string& productKey, bool isPaid);
};

} // namespace Velmira2
