#include "services/purchases/iap.h"

#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/events/update_manager.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "presentation/screens/confirm_tips.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/core/cash_data.h"
#include "sdk/core/util.h"
#include "services/purchases/iap_manager.h"

namespace VexSDK::Iap {

using namespace GameFrame;

DEFINE_TYPE(IIap)

namespace {

constexpr double UpdateFixOrdersTimes = 30, UpdateFailedOrdersTimes = 5; // seconds of play
// In real seconds: until the player is asked whether to go on waiting, and until the platform lists what was paid for
constexpr double LongestWait = 30, ListedWithin = 20;
constexpr int64_t LongestOpen = 24 * 60 * 60 * 1000; // ms: a parent may have to agree first

Texts& OpenProducts() { return CashDataUtility::SDKCashData.OpenProducts; }
bool IsRemembered(const std::string& productId) { return std::ranges::count(OpenProducts(), productId) > 0; }
bool ForgetOrder(const std::string& productId) {
    CashDataUtility::SDKCashData.OpenSince.erase(productId);
    return std::erase(OpenProducts(), productId) > 0;
}
// Whichever way the clock was put since
bool WasOrderedToday(const std::string& productId) {
    const auto& times = CashDataUtility::SDKCashData.OpenSince;
    const auto found = times.find(productId);
    return found != times.end() && std::abs(Time::UtcMilliseconds() - found->second) < LongestOpen;
}

std::string Joined(const Texts& texts, const char* between) {
    std::string all;
    for (size_t i = 0; i < texts.size(); ++i) all += (i ? between : "") + texts[i];
    return all;
}

} // namespace

// Start and end

void IIap::InitIap(bool useFrameworkLoading, bool) {
    const auto exit = On<&IIap::OnGameExitLogic>(this);
    MsgDispatcher::RemoveEventListener(GlobalEventType::MineGameExitLogic, exit);
    MsgDispatcher::AddEventListener(GlobalEventType::MineGameExitLogic, exit);
    supportPay = IapManager::IsSupportPayStatic();
    this->useFrameworkLoading = useFrameworkLoading;
    currentProductId = currentOrderId = "";
    announcementsDue = 0;
    announcedOrders.clear();
    deliveredOrders.clear();
    isAlone = isOverlayUp = waitingForResult = false;
    postponedOrder.reset();
    UpdateManager::Instance()->StartRoutine([self = Ptr<IIap>(this)] { return self->LoadProductTable(); });
}

Routine IIap::LoadProductTable() {
    const std::string path = Application::StreamingAssetsPath() + "/ProductConfigs.xml";
    CLog::IAPLog("加载商品配置表=" + path);
    const auto request = WebRequest::Get(path);
    request->Send();
    co_await request;
    if (request->HasError()) {
        OnProductTableLoaded(std::nullopt);
        CLog::Error("加载商品配置表发生错误=" + request->error);
        ToolBridge::ShowToast("商品表读取错误，请添加正确的商品表");
    } else {
        OnProductTableLoaded(request->bytes);
    }
}

void IIap::OnProductTableLoaded(const std::optional<std::string>& xml) {
    if (xml) {
        const auto read = ReadProductTable(*xml);
        if (!read) return;
        table = *read;
    } else {
        CLog::Error("本地不存在内购配置文件");
    }
    listedAt = 0;
    awaitedSince.clear(); // what the last run ordered is paid for by now, or never
    for (auto& id : OpenProducts()) awaitedSince[id] = Time::Unscaled();
    lastFixOrdersPoll = Time::Now() - UpdateFixOrdersTimes;
    lastFailedOrdersPoll = Time::Now() - UpdateFailedOrdersTimes;
    isReady = true;
    IapManager::Instance->IapProcedure = Ptr<IIap>(this);
    CLog::IAPLog("IAP:内购初始化完成");
    InitOver();
}

void IIap::InitOver() {
    Texts ids;
    for (auto& [key, product] : table.products) ids.push_back(product.productID);
    IapManager::LoadProductInfoStatic(Joined(ids, ":"));
    IapManager::GetRefundProductStatic();
}

void IIap::OnGameExitLogic(const Args&) {
    isReady = false;
    postponedOrder.reset();
    table = {};
}

// Products

const ProductData* IIap::GetProductData(const std::string& gameKey) const {
    const auto found = table.products.find(gameKey);
    return found == table.products.end() ? nullptr : &found->second;
}

bool IIap::IsOfThisGame(const ProductData& product) {
    return !AppSetting::IsGameColletion || product.GameName == AppSetting::MineGameName();
}

const ProductData* IIap::FindProductByProductId(const std::string& productId) const {
    for (auto& [key, product] : table.products) {
        if (product.productID == productId && IsOfThisGame(product)) return &product;
    }
    return nullptr;
}

// A purchase

// One at a time: the overlay keeps every finger away, except one that came in the same frame.
void IIap::StartBuyProduct(const std::string& productId, const std::string& productType, const std::string& ext, bool,
                           bool) {
    CLog::IAPLog("IAP:RequestBuyProduct：productID=[" + productId + "]");
    if (!CanWork() || isOverlayUp) return;
    CLog::IAPLog("IAP:StartBuyProduct:productID[" + productId + "]");
    const bool mayBeOrdered = MayBeOrdered(productId) || productType == IapDefine::Consumable;
    CLog::IAPLog("IAP:BugProduct:productID[" + productId + "]");
    if (productId.empty()) return;
    ShowWaiting();
    if (productId != currentProductId) { // a late word about the last one must not deliver it
        currentProductId = productId;
        currentOrderId = "";
        isAlone = false;
    }
    if (mayBeOrdered)
        PlaceOrder(ext);
    else
        postponedOrder = ext;
}

void IIap::PlaceOrder(const std::string& ext) {
    if (!KeepOpen(currentProductId)) return EndPurchase();
    currentOrderId = "";
    isAlone = announcementsDue++ == 0;
    StartTimeoutCheck();
    IapManager::NewOrderInfoByGameStatic(currentProductId, ext);
}

// What was ordered before may be paid for, and comes with the platform's list then. Only when that was heard and still
// lacks it, it may be ordered anew; not even then while the platform, too, says that it is open.
bool IIap::MayBeOrdered(const std::string& productId) {
    const bool isUnfinished = IapManager::HasUnFinishOrderStatic(productId), isOfToday = WasOrderedToday(productId);
    if (!isUnfinished && !IsRemembered(productId)) return true;
    if (isUnfinished && isOfToday) return false;
    const double since = awaitedSince.emplace(productId, Time::Unscaled()).first->second;
    // A platform that says nothing at all of it for a day locks nobody out.
    return (isUnfinished || isOfToday ? listedAt : Time::Unscaled()) - since >= ListedWithin;
}

// On the disk, before anybody pays: the program may be killed right after, and the platform deny the order for a while.
bool IIap::KeepOpen(const std::string& productId) {
    ForgetOrder(productId);
    OpenProducts().push_back(productId);
    CashDataUtility::SDKCashData.OpenSince.emplace(productId, Time::UtcMilliseconds());
    awaitedSince.erase(productId);
    return CashDataUtility::SaveCashData() && Files::Flush();
}

void IIap::EndOrder(const std::string& productId) {
    if (ForgetOrder(productId)) CashDataUtility::SaveCashData();
}

// Whether it is about this purchase. One that began while an older order's was due can't be told from that: it comes
// with the platform's list.
bool IIap::TakeAnnouncement(const std::string& orderId) {
    if (!orderId.empty() && !announcedOrders.insert(orderId).second) return false; // said again
    if (announcementsDue > 0) --announcementsDue;
    return isAlone && (orderId.empty() || currentOrderId.empty()); // its own is known by then
}

void IIap::SetCurrentOrderId(const std::string& orderId) {
    if (TakeAnnouncement(orderId)) currentOrderId = orderId;
}

void IIap::CancelCurrentOrder() { TakeAnnouncement("") ? EndPurchase() : StopWaitingForOlder(); }

// The wait for a question that is still to come goes on.
void IIap::StopWaitingForOlder() {
    if (!postponedOrder) CloseWaiting();
}

void IIap::EndPurchase() {
    CloseWaiting();
    EndOrder(currentProductId);
    currentProductId = currentOrderId = "";
    isAlone = false;
}

void IIap::OnPlatformBuySucceeded(const std::string& orderId, const std::string&) {
    if (!IsCurrent(orderId)) // what it is about comes with the platform's list
        return Log::Info("订单号异常:orderId=[" + orderId + "]  currOrderId=[" + currentOrderId + "]");
    CloseWaiting();
    if (!DeliverBoughtProduct(currentProductId)) return CLog::Error("发送道具失败:" + currentProductId);
    deliveredOrders.insert(orderId);
    ToolBridge::ShowToast(GameFrameLang::Get(GameFrameLangKey::IapBuySuc));
    IapManager::BuySuccessCallBackFormUserStatic(orderId);
    EndPurchase();
    ProductBuyOver(true);
}

void IIap::OnPlatformBuyFailed(const std::string& orderId, const std::string&) {
    if (!IsCurrent(orderId) && !TakeAnnouncement(orderId)) return StopWaitingForOlder();
    EndPurchase();
    ProductBuyOver(false);
}

// The overlay

void IIap::ShowWaiting() {
    if (useFrameworkLoading)
        ConfirmTips::ShowLoadingUI();
    else
        ShowWaitLodingUI();
    isOverlayUp = true;
    StartTimeoutCheck();
}

void IIap::StartTimeoutCheck() {
    waitingForResult = true;
    waitStartTime = Time::Unscaled();
}

void IIap::CloseWaiting() {
    if (useFrameworkLoading)
        ConfirmTips::CloseLoadingUI();
    else
        CloseWaitLodingUI();
    isOverlayUp = waitingForResult = false;
    postponedOrder.reset();
    ConfirmTips::CloseConfirm();
}

// The purchase stays open whatever the player answers: it may still succeed.
void IIap::CheckWaitTimeout() {
    if (!waitingForResult || Time::Unscaled() - waitStartTime < LongestWait) return;
    waitingForResult = false;
    const Ptr<IIap> self(this);
    ConfirmTips::ShowConfirm(
        GameFrameLang::Get(GameFrameLangKey::TimeOutTipes), [self] { self->StartTimeoutCheck(); },
        [self] { self->CloseWaiting(); });
}

// Orders that were paid before

void IIap::PollAbnormalOrders() {
    if (!CanWork()) return;
    const double now = Time::Now();
    if (now - lastFixOrdersPoll > UpdateFixOrdersTimes) {
        lastFixOrdersPoll = now;
        IapManager::GetFixOrdersByPlatStatic();
    }
    if (now - lastFailedOrdersPoll > UpdateFailedOrdersTimes) {
        lastFailedOrdersPoll = now;
        listAskedAt = Time::Unscaled();
        IapManager::GetFailedOrdersByPlatStatic();
    }
    CheckWaitTimeout();
}

// What the table lacks can't be delivered. Its order stays open, and is told of once.
bool IIap::IsKnown(const PlatformOrder& order) {
    if (FindProductByProductId(order.productID)) return true;
    if (unknownOrders.insert(order.orderId).second) {
        if (AppSetting::IsGameColletion)
            CLog::IAPLog("IAP:不需要本玩法处理：productID=" + order.productID + " ");
        else
            CLog::Error("IAP:请检查内购配置表，productID=[" + order.productID + "] 未找到相应的Gameky");
    }
    return false;
}

// An order whose announcement got lost is known by its product.
bool IIap::IsUnderWay(const PlatformOrder& order) const {
    return currentOrderId.empty() ? order.productID == currentProductId : order.orderId == currentOrderId;
}

void IIap::ProcessAbnormalOrders(bool isFixOrders, std::vector<PlatformOrder> orders) {
    if (!isFixOrders) {
        listedAt = listAskedAt;
        for (auto& order : orders) { // the list may be older than the delivery
            if (deliveredOrders.contains(order.orderId)) order.clientStatus = "1";
        }
    }
    DeliverListed(isFixOrders, std::move(orders));
    // Whoever waited for an order that came to nothing needs no second press.
    if (postponedOrder && MayBeOrdered(currentProductId)) PlaceOrder(*std::exchange(postponedOrder, std::nullopt));
}

void IIap::DeliverListed(bool isFixOrders, std::vector<PlatformOrder> orders) {
    std::erase_if(orders, [&](const PlatformOrder& order) {
        // What was delivered is confirmed even when it is sold no more.
        const bool wasDelivered = !isFixOrders && order.clientStatus != "0" && !AppSetting::IsGameColletion;
        return !wasDelivered && !IsKnown(order);
    });
    if (orders.empty()) return CLog::IAPLog("IAP:没有需要处理的订单");
    CLog::IAPLog(Format("IAP:异常订单处理：isFixOrders={0} 订单个数={1}", isFixOrders, orders.size()));

    const auto isPaid = [](const PlatformOrder& order) { return order.orderStats == "1"; };
    const auto isOpen = [&](const PlatformOrder& order) {
        return isFixOrders || (isPaid(order) && order.clientStatus == "0");
    };
    Texts products;
    for (auto& order : orders) {
        if (isOpen(order)) products.push_back(order.productID);
    }
    Delivered delivered;
    if (products.empty())
        CLog::IAPLog("IAP:没有需要处理的正确状态订单");
    else
        delivered = isFixOrders ? ReceiveFixOrders(products) : ReceiveFailedOrders(products);
    delivered.resize(products.size());

    size_t next = 0;
    for (auto& order : orders) {
        const bool wasOpen = isOpen(order);
        const bool mayBePaid = order.orderStats.empty() && WasOrderedToday(order.productID); // unsaid
        if (wasOpen ? !delivered[next++] : mayBePaid) {
            awaitedSince[order.productID] = Time::Unscaled(); // it comes again
            continue;
        }
        if (!wasOpen && !isPaid(order)) continue;
        if (isFixOrders)
            IapManager::FixOrderResultByPlatStatic(order.orderId, "1", "");
        else
            IapManager::BuySuccessCallBackFormUserStatic(order.orderId);
        if (wasOpen) OnListedDelivered(order);
    }
}

void IIap::OnListedDelivered(const PlatformOrder& order) {
    deliveredOrders.insert(order.orderId);
    EndOrder(order.productID);
    if (postponedOrder) CloseWaiting(); // this may be, or bring, what was waited for
    if (!IsUnderWay(order)) return;
    EndPurchase(); // its own message got lost
    ProductBuyOver(true);
}

// Restoring

void IIap::BeginRestore() {
    if (!CanWork() || isOverlayUp) return;
    ReportResumeRequest();
    IapManager::StartRestoreStatic();
    ShowWaiting();
}

void IIap::OnRestoreOrders(const std::vector<PlatformOrder>& orders) {
    CloseWaiting();
    Texts products;
    for (auto& order : orders) {
        CLog::IAPLog("IAP: 恢复商品:data=[" + order.productID + "]");
        if (IsKnown(order)) products.push_back(order.productID);
    }
    if (products.empty()) return;
    const Delivered delivered = ReceiveRestoreOrders(products);
    if (delivered.size() < products.size() || std::ranges::count(delivered, false) > 0) return;
    ReportResumeSuccess(products);
    ToolBridge::ShowToast(GameFrameLang::Get(GameFrameLangKey::IapRestoreSuc));
}

// Subscriptions

const ProductData* IIap::FindSubscription(const std::string& gameKey, const std::string& purpose) const {
    const auto* product = GetProductData(gameKey);
    if (product && product->productType == IapDefine::subscription) return product;
    CLog::IAPLog(purpose + (product ? "该商品不是订阅类型：GameKey=[" : "未找到对应商品配置：GameKey=[") + gameKey +
                 "]");
    return nullptr;
}

void IIap::QuerySubscription(const std::string& gameKey) const {
    if (!isReady) return;
    CLog::IAPLog("IAP:发起订阅商品查询：GameKey=[" + gameKey + "]");
    if (const auto* product = FindSubscription(gameKey, "IAP:"))
        IapManager::GetSubscriptionResultStatic(product->productID, table.productKey);
}

void IIap::OnSubscriptionResult(const std::string& productId, const std::string& statusText,
                                const std::string& expiresDate) {
    ReceiveSubscriptionResult(productId, statusText == "1" ? 1 : statusText == "2" ? 2 : 0, expiresDate);
}

void IIap::ManageSubscription(const std::string& gameKey) const {
    if (!isReady) return;
    CLog::IAPLog("IAP:管理订阅商品查询：GameKey=[" + gameKey + "]");
    if (const auto* product = FindSubscription(gameKey, "管理:"))
        IapManager::ManageSubscriptionStatic(product->productID);
}

void IIap::ManageAllSubscription() const { IapManager::ManageAllSubscriptionStatic(); }

// Refunds

void IIap::OnRefundProducts(const std::vector<RefundProduct>& refunds) {
    if (refunds.empty()) return CLog::IAPLog("IAP:没有收到退款订单信息");
    for (auto& refund : refunds) {
        CLog::IAPLog("IAP:产品ID[" + refund.prodId + "]申请退款");
        if (const auto* product = FindProductByProductId(refund.prodId)) {
            ReceiveRefundProduct(product->GameKey, 1);
            IapManager::RefundProductFinishStatic(refund.orderNo);
        } else {
            CLog::Error("未找到商品信息，请核对商品配置表");
        }
    }
}

// What the store says, and what it is told

void IIap::LoadProductInfo(const Texts& gameKeys) const {
    if (!isReady) return CLog::Error("请先初始化内购");
    Texts ids;
    for (auto& key : gameKeys) {
        const auto* product = GetProductData(key);
        if (!product) CLog::Warning("对应的GameKey[" + key + "]未找到商品ID");
        ids.push_back(product ? product->productID : "");
    }
    IapManager::LoadProductInfoStatic(Joined(ids, ":"));
}

ProductInfo IIap::GetProductInfo(const std::string& gameKey) const {
    if (!isReady) {
        CLog::Error("请先初始化内购");
        return {};
    }
    const auto* product = GetProductData(gameKey);
    if (!product) {
        CLog::Warning("对应的GameKey[" + gameKey + "]未找到商品ID");
        return {};
    }
    const std::string text = IapManager::GetProductInfoStatic(product->productID);
    if (text.empty()) return {};
    const Answer answer = Util::DataParse(text);
    if (answer.isNull) CLog::Warning("商品信息解析失败");
    const std::string currency = answer["priceCountryApiType"];
    return {answer["sku"], answer["title"], answer["description"], answer["price"],
            currency.empty() ? answer["priceCountryApiCode"] : currency};
}

void IIap::ReportPayShow(const Texts& gameKeys) const {
    std::vector<Ptr<JsonProperties::pay_show>> records;
    for (auto& key : gameKeys) {
        CLog::IAPLog("IAP:PayShow检查Gamekeys[" + key + "]");
        const auto* product = GetProductData(key);
        if (!product) {
            CLog::IAPLog("IAP:Payshow上报时,商品配置表未包含GameKey=[" + key + "]");
            continue;
        }
        CLog::IAPLog("IAP:准备上报[" + product->productID + "]");
        records.push_back(ReportManager::Instance->GetNewReportJsonData<JsonProperties::pay_show>(true, true));
        records.back()->sku = product->productID;
    }
    ReportManager::Instance->NewReportPayShow(records);
}

void IIap::ReportResumeRequest() const {
    ReportManager::Instance->Report("resume_request", {{"sku", "全部非消息型商品"}});
}

void IIap::ReportResumeSuccess(const Texts& productIds) const {
    ReportManager::Instance->Report("resume_success", {{"sku", Joined(productIds, "~")}});
}

} // namespace VexSDK::Iap
