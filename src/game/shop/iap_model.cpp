#include "game/shop/iap_model.h"

#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/n_logger.h"
#include "game/play/game_helper.h"
#include "game/shop/iap_new_control.h"
#include "game/tables/config_mgr.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/sdk/sdk_extension.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(IapModel)

void IapModel::OnInit() {
    // With a host that sells nothing there is no shop, and no button that would do nothing.
    GameHelper::IsSupportPay = SDKExtension::IsOpen(SDKOpenFunction::isSupportIap, true);
    if (GameHelper::IsSupportPay) IapNewControl::Instance().Init();
    SavedModel::OnInit();
    const auto bought = On<&IapModel::OnBuyProductSuccess>(this);
    MsgDispatcher::AddEventListener(GameEvent::BUY_PRODUCT_SUCCESS, bought);
}

void IapModel::RequestBuyProduct(const std::string& productKey, const std::string& ext, bool flagA, bool flagB) {
    if (!GameHelper::IsSupportPay) return;
    NLogger::Log("RequestBuyProduct  GameKey : " + productKey);
    IapNewControl::Instance().RequestBuyProduct(productKey, ext, flagA, flagB);
}

void IapModel::RequestRestore() {
    if (GameHelper::IsSupportPay) IapNewControl::Instance().RequestRestoreBuy();
}

bool IapModel::HasBuyProduct(const std::string& productKey) const {
    return std::ranges::find(record.buyProductList, productKey) != record.buyProductList.end();
}

bool IapModel::HasBuyNoAdsProduct() const {
    return std::ranges::any_of(GameConsts::NoAdsProductID_List, [this](auto& key) { return HasBuyProduct(key); });
}

bool IapModel::Add(const std::vector<std::string>& productKeys) {
    const size_t before = record.buyProductList.size();
    for (auto& key : productKeys) {
        if (!key.empty() && !HasBuyProduct(key)) record.buyProductList.push_back(key);
    }
    if (record.buyProductList.size() != before || !IsStored()) OnSave();
    return IsStored();
}

bool IapModel::Buy(const std::string& productKey) { return Add({productKey}); }

bool IapModel::BuyAll() {
    std::vector<std::string> all;
    for (auto& [id, row] : ConfigMgr::Instance().dicShop) all.push_back(row.ProductID);
    return Add(all);
}

void IapModel::OnBuyProductSuccess(const Args& arguments) { Buy(arguments.Get<std::string>(0)); }

} // namespace Velmira2
