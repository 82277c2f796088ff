#pragma once
// The simpler procedure: it remembers nothing and hands each kind of order to the game, by the store's product ids.

#include "kernel/tools/clog.h"
#include "services/purchases/iap.h"

namespace VexSDK::Iap {

class IapProcedureBase : public IIap {
public:
    SHARED_TYPE(IapProcedureBase, IIap)

    void RequestBuyProduct(const std::string& productId, bool isSubscription, const std::string& ext, bool flagA,
                           bool flagB) {
        StartBuyProduct(productId, isSubscription ? IapDefine::subscription : IapDefine::Consumable, ext, flagA, false);
    }
    void RequestRestore() { BeginRestore(); }
    void CheckSubscriptionResult(const std::string& gameKey) const { QuerySubscription(gameKey); }

    bool DeliverBoughtProduct(const std::string& productId) override { return SendProduct(productId); }
    Delivered ReceiveFixOrders(const Texts& productIds) override { return SendFixOrdersProduct(productIds); }
    Delivered ReceiveFailedOrders(const Texts& productIds) override { return SendFailedOrdersProduct(productIds); }
    Delivered ReceiveRestoreOrders(const Texts& productIds) override { return SendRestoreOrdersProduct(productIds); }
    void ReceiveSubscriptionResult(const std::string& productId, int status, const std::string& expiresDate) override {
        SubscriptionResult(productId, status, expiresDate);
    }

protected:
    virtual std::string GetCurrProductId(const std::string& gameKey) const; // the store's; empty when there is none
    bool CheckProductId(const std::string& gameKey, const std::string& productId) const;

    // Each answers whether the player has it, and it is stored.
    virtual bool SendProduct(const std::string& productId) = 0;
    virtual Delivered SendRestoreOrdersProduct(const Texts& productIds) = 0;
    virtual Delivered SendFixOrdersProduct(const Texts& productIds) = 0;
    virtual Delivered SendFailedOrdersProduct(const Texts& productIds) = 0;
    virtual void SubscriptionResult(const std::string& productId, int status, const std::string& expiresDate) = 0;

private:
    const ProductData* Find(const std::string& gameKey, const std::string& operation) const;
};

} // namespace VexSDK::Iap
