#include "services/purchases/iap_new_procedure.h"

#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/sdk/sdk_extension.h"
#include "sdk/analytics/report_manager.h"
#include "services/purchases/iap_manager.h"

namespace VexSDK::Iap {

using namespace GameFrame;

DEFINE_TYPE(IapNewProcedureBase)

namespace {

enum State { Active = 1, Ended = 2 };
constexpr int Bought = 2; // a record's state of what was bought for good

} // namespace

void IapNewProcedureBase::InitIap(bool useFrameworkLoading, bool flag) {
    IIap::InitIap(useFrameworkLoading, flag);
    ownedCommodities.emplace();
    for (auto& record : Util::ReadCommodityInfo()) {
        if (!ownedCommodities->emplace(record.GameKey, record).second)
            CLog::Warning("IAP:本地非消耗性道具存储异常，重复的商品GameKey：[" + record.GameKey + "]");
    }
    isStored = true;
    designMode = !SDKExtension::IsOpen(SDKOpenFunction::DesignMode);
}

void IapNewProcedureBase::InitOver() {
    IIap::InitOver();
    IapManager::IapImp = Ptr<IapNewProcedureBase>(this);
}

// What the player asks for

void IapNewProcedureBase::RequestBuyProduct(const std::string& gameKey, const std::string& ext, bool flagA, bool) {
    const auto* product = GetProductData(gameKey);
    if (!product) return CLog::IAPLog("IAP:请检查商品配置表，商品配置表未包含GameKey=[" + gameKey + "]");
    ReportManager::Instance->NewReoirtPayClick_WebGL(product->productID);
    if (designMode || product->productType == IapDefine::Consumable || !HaveCommodity(gameKey))
        return StartBuyProduct(product->productID, product->productType, ext, flagA, false);
    ReceiveRestoreOrders({product->productID});
    ToolBridge::ShowToast(GameFrameLang::Get(GFLangKey::Iap_AlreadyBuy));
}

// The platform isn't asked for what is known to be owned. The game gets it again: its own record may be lost.
void IapNewProcedureBase::RequestRestoreBuy() {
    Texts owned;
    bool isEverything = !designMode && !Products().empty();
    for (auto& [key, product] : Products()) {
        if (product.productType == IapDefine::Consumable || !IsOfThisGame(product)) continue;
        if (!HaveCommodity(key)) isEverything = false;
        owned.push_back(product.productID);
    }
    if (!isEverything) return BeginRestore();
    const Delivered delivered = ReceiveRestoreOrders(owned);
    if (std::ranges::count(delivered, false) == 0)
        ToolBridge::ShowToast(GameFrameLang::Get(GameFrameLangKey::IapRestoreSuc));
}

void IapNewProcedureBase::RequestCheckAllSubscription() const {
    if (!ownedCommodities) return;
    for (auto& [key, record] : *ownedCommodities) {
        if (record.productType == IapDefine::subscription) QuerySubscription(key);
    }
}

// Delivery

bool IapNewProcedureBase::DeliverBoughtProduct(const std::string& productId) {
    return DeliverProductByChannel(productId, CommdityChannel::Buy);
}
Delivered IapNewProcedureBase::ReceiveFixOrders(const Texts& productIds) {
    return DeliverAll(productIds, CommdityChannel::FixOrders);
}
Delivered IapNewProcedureBase::ReceiveFailedOrders(const Texts& productIds) {
    return DeliverAll(productIds, CommdityChannel::FailedOrders);
}
Delivered IapNewProcedureBase::ReceiveRestoreOrders(const Texts& productIds) {
    return DeliverAll(productIds, CommdityChannel::RestoreOrders);
}

Delivered IapNewProcedureBase::DeliverAll(const Texts& productIds, CommdityChannel channel) {
    Delivered delivered;
    for (auto& id : productIds) delivered.push_back(DeliverProductByChannel(id, channel));
    return delivered;
}

bool IapNewProcedureBase::DeliverProductByChannel(const std::string& productId, CommdityChannel channel) {
    if (productId.empty()) { // a row of the table may lack its id, too
        CLog::IAPLog("IAP:异常。productID为空 commdityChannel=[" + EnumText(channel) + "]");
        return false;
    }
    const auto* found = FindProductByProductId(productId);
    if (!found) {
        CLog::IAPLog(Format("IAP:购买失败。请检查内购配置表，productID=[{0}] 未找到相应的Gameky commdityChannel=[{1}]",
                            productId, EnumText(channel)));
        return false;
    }
    const ProductData product = *found;
    CLog::IAPLog("IAP:获得商品,productID=[" + productId + "]");
    CLog::IAPLog("IAP: productType:" + product.productType + " GameKey:" + product.GameKey);
    if (product.productType == IapDefine::Consumable) return ReceiveConsumableCommodity(channel, {product.GameKey});
    if (product.productType == IapDefine::NoConsumable) {
        return AddCommodity({product.GameKey, IapDefine::NoConsumable, Bought, ""}) &&
               TellOfState(product.GameKey, Active, channel);
    }
    return product.productType == IapDefine::subscription && DeliverSubscription(product);
}

// The platform's answer delivers it. Until then its order stays open, and comes again.
bool IapNewProcedureBase::DeliverSubscription(const ProductData& product) {
    if (deliveredSubscriptions.erase(product.GameKey)) return true;
    IapManager::GetSubscriptionResultStatic(product.productID, ProductKey());
    return false;
}

bool IapNewProcedureBase::TellOfState(const std::string& gameKey, int state, CommdityChannel channel) {
    if (!ReshNonConsumableState(gameKey)) return false;
    ReshNonConsumableState(gameKey, state);
    ReshNonConsumableState(NonConsumableState{gameKey, state, channel});
    return true;
}

void IapNewProcedureBase::ReceiveSubscriptionResult(const std::string& productId, int status,
                                                    const std::string& expiresDate) {
    const auto* product = FindProductByProductId(productId);
    if (!product) {
        return CLog::IAPLog("IAP:订阅查询失败。请检查内购配置表，productID=[" + productId + "] 未找到相应的Gameky");
    }
    const std::string key = product->GameKey;
    if (status == Active) {
        if (HaveCommodity(key)) {
            auto& record = (*ownedCommodities)[key];
            record.state = Active;
            record.dataTime = expiresDate;
            SaveCommodities();
        } else {
            AddCommodity({key, IapDefine::subscription, Active, expiresDate});
        }
    } else if (status == Ended) {
        RemoveCommodity(key);
    } else {
        return;
    }
    const bool isDelivered = TellOfState(key, status, CommdityChannel::Buy) && isStored;
    if (isDelivered && status == Active)
        deliveredSubscriptions.insert(key);
    else
        deliveredSubscriptions.erase(key);
}

// The owned records

bool IapNewProcedureBase::HaveCommodity(const std::string& gameKey) const {
    if (!ownedCommodities) CLog::Warning("IAP:本地非消耗性道具集合为null");
    return ownedCommodities && ownedCommodities->contains(gameKey);
}

bool IapNewProcedureBase::TryGetCommodity(const std::string& gameKey, Commodity& record) const {
    if (!HaveCommodity(gameKey)) return false;
    record = ownedCommodities->find(gameKey)->second;
    return true;
}

// Whether it is stored, also when it was there already.
bool IapNewProcedureBase::AddCommodity(const Commodity& record) {
    if (!ownedCommodities) return false;
    if (!ownedCommodities->emplace(record.GameKey, record).second) return isStored || SaveCommodities();
    CLog::IAPLog("IAP:新增非消耗性道具：" + record.GameKey);
    return SaveCommodities();
}

void IapNewProcedureBase::RemoveCommodity(const std::string& gameKey) {
    if (!HaveCommodity(gameKey)) return;
    CLog::IAPLog("移除非消耗性道具GameKey：[" + gameKey + "]");
    ownedCommodities->erase(gameKey);
    SaveCommodities();
}

bool IapNewProcedureBase::SaveCommodities() {
    std::vector<Commodity> records;
    for (auto& [key, record] : *ownedCommodities) records.push_back(record);
    return isStored = Util::SaveCommodityInfo(records);
}

} // namespace VexSDK::Iap
