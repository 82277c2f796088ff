#pragma once
// The procedure of a game that sells things for good: remembers what is owned, sells nothing of it twice, and hands the
// game each product that it is to give.

#include "sdk/core/util.h"
#include "services/purchases/iap.h"

namespace VexSDK::Iap {

struct NonConsumableState {
    std::string Gamekey;
    int state = 0; // 1: owned or active, 2: ended
    CommdityChannel channel{};
};

class IapNewProcedureBase : public IIap {
public:
    SHARED_TYPE(IapNewProcedureBase, IIap)

    void RequestBuyProduct(const std::string& gameKey, const std::string& ext, bool flagA, bool flagB);
    void RequestRestoreBuy();
    void RequestCheckSubscription(const std::string& gameKey) const { QuerySubscription(gameKey); }
    void RequestCheckAllSubscription() const;
    bool HaveCommodity(const std::string& gameKey) const;
    bool TryGetCommodity(const std::string& gameKey, Commodity& record) const;

    void InitIap(bool useFrameworkLoading, bool flag) override;
    bool DeliverBoughtProduct(const std::string& productId) override;
    Delivered ReceiveFixOrders(const Texts& productIds) override;
    Delivered ReceiveFailedOrders(const Texts& productIds) override;
    Delivered ReceiveRestoreOrders(const Texts& productIds) override;
    void ReceiveSubscriptionResult(const std::string& productId, int status, const std::string& expiresDate) override;
    void InitOver() override;
    void ReceiveRefundProduct(const std::string& gameKey, int count) override { RemoveCommodity(gameKey); }

protected:
    // The game's part. Both answer whether the player has it all, and it is stored.
    virtual bool ReceiveConsumableCommodity(CommdityChannel channel, const Texts& gameKeys) = 0;
    virtual bool ReshNonConsumableState(const std::string& gameKey) = 0;
    virtual void ReshNonConsumableState(const std::string& gameKey, int state) {}
    virtual void ReshNonConsumableState(const NonConsumableState& state) {}

private:
    bool DeliverProductByChannel(const std::string& productId, CommdityChannel channel);
    bool DeliverSubscription(const ProductData& product);
    Delivered DeliverAll(const Texts& productIds, CommdityChannel channel);
    bool TellOfState(const std::string& gameKey, int state, CommdityChannel channel);
    bool AddCommodity(const Commodity& record);
    void RemoveCommodity(const std::string& gameKey);
    bool SaveCommodities();

    std::optional<OrderedMap<std::string, Commodity>> ownedCommodities; // by GameKey, once they are read
    bool isStored = true;                                               // as they are now
    std::set<std::string> deliveredSubscriptions;                       // whose orders are still to be confirmed
    bool designMode = false;                                            // under review everything can be bought again
};

} // namespace VexSDK::Iap
