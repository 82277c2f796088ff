#pragma once
// What stands between a game's shop and the platform's payment: one purchase at a time with its overlay, and the orders
// that were paid and never delivered, for which the platform is asked again and again. An order is confirmed only when
// what it brings is stored; until then it comes back.
//
// A game derives its procedure from IapNewProcedureBase or IapProcedureBase and starts it with InitIap.

#include "engine/base/type.h"
#include "engine/base/value.h"
#include "engine/scene/routine.h"
#include "services/purchases/product_table.h"

#include <map>
#include <set>

namespace VexSDK::Iap {

enum class CommdityChannel { Buy, FixOrders, FailedOrders, RestoreOrders }; // how a product comes to be delivered

struct PlatformOrder {
    std::string orderId;      // the platform's number
    std::string productID;    // the store's
    std::string orderStats;   // "1": paid
    std::string clientStatus; // "0": not delivered yet
    std::string msg, orderSign, platOrderNo, productId, productPrice, platCreateTime;
};

struct RefundProduct {
    std::string orderNo, prodId;
};

struct ProductInfo { // in the store; empty where it says nothing
    std::string sku, title, description, price, currency;
};

using Texts = std::vector<std::string>;
using Delivered = std::vector<bool>; // of each product of a list: whether the player has it, and it is stored

class IIap : public Counted {
public:
    SHARED_TYPE(IIap, Counted)

    virtual void InitIap(bool useFrameworkLoading, bool flag);
    virtual bool DeliverBoughtProduct(const std::string& productId) { return false; }
    virtual void ProductBuyOver(bool success) {}
    virtual void PollAbnormalOrders(); // every frame
    virtual Delivered ReceiveFixOrders(const Texts& productIds) { return {}; }
    virtual Delivered ReceiveFailedOrders(const Texts& productIds) { return {}; }
    virtual Delivered ReceiveRestoreOrders(const Texts& productIds) { return {}; }
    virtual void ReceiveSubscriptionResult(const std::string& productId, int status, const std::string& expiresDate) {}
    virtual void ShowUnFinishOrderTips(std::function<void(int)> answered) = 0;
    virtual void ShowWaitLodingUI() = 0;
    virtual void CloseWaitLodingUI() = 0;
    virtual void InitOver();
    virtual void ReceiveRefundProduct(const std::string& gameKey, int count) {}

    // By the game's keys
    void ReportPayShow(const Texts& gameKeys) const;
    void LoadProductInfo(const Texts& gameKeys) const;
    ProductInfo GetProductInfo(const std::string& gameKey) const;
    void ManageSubscription(const std::string& gameKey) const;
    void ManageAllSubscription() const;
    void ReportResumeRequest() const;
    void ReportResumeSuccess(const Texts& productIds) const;

    // The platform's answers
    void CancelCurrentOrder();
    void SetCurrentOrderId(const std::string& orderId);
    void OnPlatformBuySucceeded(const std::string& orderId, const std::string& json);
    void OnPlatformBuyFailed(const std::string& orderId, const std::string& errorMsg);
    void ProcessAbnormalOrders(bool isFixOrders, std::vector<PlatformOrder> orders);
    void OnRestoreOrders(const std::vector<PlatformOrder>& orders);
    void OnSubscriptionResult(const std::string& productId, const std::string& statusText,
                              const std::string& expiresDate);
    void OnRefundProducts(const std::vector<RefundProduct>& refunds);

protected:
    void StartBuyProduct(const std::string& productId, const std::string& productType, const std::string& ext,
                         bool flagA, bool flagB);
    void BeginRestore();
    void QuerySubscription(const std::string& gameKey) const;
    const ProductData* GetProductData(const std::string& gameKey) const;           // null when there is none
    const ProductData* FindProductByProductId(const std::string& productId) const; // of this game
    const OrderedMap<std::string, ProductData>& Products() const { return table.products; }
    const std::string& ProductKey() const { return table.productKey; }
    static bool IsOfThisGame(const ProductData& product);

private:
    Routine LoadProductTable();
    void OnProductTableLoaded(const std::optional<std::string>& xml);
    void OnGameExitLogic(const Args&);
    bool CanWork() const { return supportPay && isReady; }
    const ProductData* FindSubscription(const std::string& gameKey, const std::string& purpose) const;

    void ShowWaiting();
    void CloseWaiting();
    void StartTimeoutCheck();
    void CheckWaitTimeout();
    void PlaceOrder(const std::string& ext);
    void EndPurchase();
    void StopWaitingForOlder();

    bool MayBeOrdered(const std::string& productId);
    bool KeepOpen(const std::string& productId); // whether it is stored
    void EndOrder(const std::string& productId);
    bool IsCurrent(const std::string& orderId) const { return !orderId.empty() && orderId == currentOrderId; }
    bool TakeAnnouncement(const std::string& orderId);
    bool IsKnown(const PlatformOrder& order);
    bool IsUnderWay(const PlatformOrder& order) const;
    void DeliverListed(bool isFixOrders, std::vector<PlatformOrder> orders);
    void OnListedDelivered(const PlatformOrder& order);

    ProductTable table;
    bool supportPay = true, isReady = false, useFrameworkLoading = false;
    std::string currentProductId, currentOrderId; // of the purchase under way
    int announcementsDue = 0;                     // of its order, and of the orders before it
    bool isAlone = false;                         // it was ordered while no older one was due
    std::map<std::string, double> awaitedSince;   // real time, of products that were ordered before
    double listAskedAt = 0, listedAt = 0;         // real time of the question for the next and the last list of orders
    std::optional<std::string> postponedOrder;    // its extra text, until what was ordered before is known to be over
    bool isOverlayUp = false, waitingForResult = false;
    double waitStartTime = 0; // real time
    double lastFixOrdersPoll = 0, lastFailedOrdersPoll = 0;
    std::set<std::string> announcedOrders, deliveredOrders;
    std::set<std::string> unknownOrders; // told once
};

} // namespace VexSDK::Iap
