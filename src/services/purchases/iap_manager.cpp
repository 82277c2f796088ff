#include "services/purchases/iap_manager.h"

#include "engine/system/log.h"
#include "kernel/tools/clog.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/core/util.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

using namespace GameFrame;
using Iap::IIap;

DEFINE_TYPE(IapManager)

namespace {

// What an order says stays out of the log, but for its number.
Answer Read(const std::string& text) { return Util::DataParse(text, Util::Content::Personal); }

std::vector<Answer> ReadList(const std::string& text) {
    auto list = Util::DataParses(text, Util::Content::Personal);
    std::erase_if(list, [](const Answer& item) { return item.isNull; });
    return list;
}

std::vector<Iap::PlatformOrder> ReadOrders(const std::string& text) {
    std::vector<Iap::PlatformOrder> orders;
    for (auto& order : ReadList(text)) {
        // Unsaid: what the player has can be given again, what was confirmed can't.
        const std::string delivered = order["clientStatus"];
        orders.push_back({order["orderNo"], order["prodId"], order["platStatus"], delivered.empty() ? "0" : delivered,
                          "", order["orderSign"], order["platOrderNo"], order["productId"], order["productPrice"],
                          order["platCreateTime"]});
    }
    return orders;
}

bool IsList(const std::string& text) { return nlohmann::json::parse(text, nullptr, false).is_array(); }
bool IsNothing(const std::string& text) { return text.empty() || text == "null"; } // no order, or none at all

// What can't be read is no list, not even an empty one: what was paid for may still come.
void OnOrders(IIap& procedure, bool isFixOrders, const std::string& text) {
    if (!IsList(text) && !IsNothing(text)) return Log::Info("解析订单信息错误");
    procedure.ProcessAbnormalOrders(isFixOrders, ReadOrders(text));
}

void OnNewOrder(IIap& procedure, const std::string& text) {
    const Answer answer = Read(text);
    if (answer.isNull && !IsNothing(text)) return; // there may be an order
    const std::string id = answer["orderId"];
    CLog::Log("SDK回调startNewOrderCallback orderId[" + id + "]");
    if (!id.empty()) return procedure.SetCurrentOrderId(id);
    Log::Info("订单为空");
    procedure.CancelCurrentOrder();
}

void OnSucceeded(IIap& procedure, const std::string& text) {
    const Answer answer = Read(text);
    CLog::Log("SDK回调platSucceedCallback orderId[" + answer["orderId"] + "]");
    procedure.OnPlatformBuySucceeded(answer["orderId"], answer["json"]);
}

void OnFailed(IIap& procedure, const std::string& text) {
    const Answer answer = Read(text);
    CLog::Log("SDK回调payFailedCallback orderId[" + answer["orderId"] + "]");
    procedure.OnPlatformBuyFailed(answer["orderId"], answer["errorMsg"]);
}

void OnRefunds(IIap& procedure, const std::string& text) {
    if (!IsList(text)) return Log::Error("解析退款订单信息错误");
    std::vector<Iap::RefundProduct> refunds;
    for (auto& refund : ReadList(text)) refunds.push_back({refund["orderNo"], refund["prodId"]});
    procedure.OnRefundProducts(refunds);
}

void OnTestRefunds(IIap& procedure, const std::string& text) {
    OnRefunds(procedure, text.empty() ? R"([{"orderNo":"TEST-1","prodId":"test.refunded"}])" : text);
}

void OnSubscription(IIap& procedure, const std::string& text) {
    const Answer answer = Read(text);
    Log::Info("SDK回调getSubscriptionResultCallBack pProductID[" + answer["pProductID"] + "] iStatue[" +
              answer["iStatue"] + "]");
    procedure.OnSubscriptionResult(answer["pProductID"], answer["iStatue"], answer["expiresDate"]);
}

} // namespace

HostMessages IapManager::Messages() {
    using Take = void (*)(IIap&, const std::string&);
    static constexpr std::pair<std::string_view, Take> known[] = {
        {"startNewOrderCallback", OnNewOrder},
        {"platSucceedCallback", OnSucceeded},
        {"payFailedCallback", OnFailed},
        {"getFailedOrdersByPlatCallback", [](auto& to, auto& text) { OnOrders(to, false, text); }},
        {"getFixOrdersByPlatCallback", [](auto& to, auto& text) { OnOrders(to, true, text); }},
        {"startRestoreStaticCallback", [](auto& to, auto& text) { to.OnRestoreOrders(ReadOrders(text)); }},
        {"getRefundProductCallback", OnRefunds},
        {"TestGetRefundProductCallback", OnTestRefunds},
        {"getSubscriptionResultCallBack", OnSubscription},
    };
    HostMessages messages;
    for (auto& [name, take] : known) {
        messages.emplace_back(name, [this, name, take](const std::string& text) {
            if (const auto procedure = IapProcedure)
                take(*procedure, text);
            else
                CLog::IAPLog("nobody sells yet: " + std::string(name));
        });
    }
    return messages;
}

void IapManager::OnStart() {
    if (AppInfoManager::GetOnlineConfigParams("iOSpay") == "1") m_activeIapProduct = false;
}

void IapManager::OnUpdate() {
    if (const auto procedure = IapProcedure) procedure->PollAbnormalOrders();
}

void IapManager::LoadProductInfo_Override(const Iap::Texts& gameKeys) const {
    if (!IapProcedure) return CLog::Error("请先初始化内购");
    IapProcedure->LoadProductInfo(gameKeys);
}

Iap::ProductInfo IapManager::GetProductInfo_Override(const std::string& gameKey) const {
    if (IapProcedure) return IapProcedure->GetProductInfo(gameKey);
    CLog::Error("请先初始化内购");
    return {};
}

} // namespace VexSDK
