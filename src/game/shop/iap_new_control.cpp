#include "game/shop/iap_new_control.h"

#include "engine/system/files.h"
#include "engine/system/log.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/n_logger.h"
#include "game/base/tip_control.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "game/shop/iap_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "services/ads_manager.h"

namespace Velmira2 {

using namespace GameFrame;
using VexSDK::AdsManager;
using VexSDK::Iap::CommdityChannel;
using VexSDK::Iap::Texts;

DEFINE_TYPE(IapNewControl)

IapNewControl& IapNewControl::Instance() {
    static auto& control = *new Ptr<IapNewControl>(New<IapNewControl>());
    return *control;
}

bool IapNewControl::ReceiveConsumableCommodity(CommdityChannel, const Texts& productKeys) {
    NLogger::Log("收到消耗性道具");
    bool isStored = true;
    for (auto& key : productKeys) isStored &= DeliverProduct(key);
    return isStored;
}

// A subscription that has ended brings nothing.
bool IapNewControl::ReshNonConsumableState(const std::string& productKey) {
    NLogger::Log("非消耗性道具状态刷新");
    return !HaveCommodity(productKey) || DeliverProduct(productKey);
}

// Whether the disk has it all: what is paid for must not depend on what a power cut takes.
bool IapNewControl::Store(const std::string& productKey, bool isPaid) {
    auto& models = DataManagerPool::Instance();
    const auto unlocked = models.GetModel<UnlockModel>();
    const auto bought = models.GetModel<IapModel>();
    if (const auto* row = ShopConfigManager::Instance().GetShopConfigByProductID(productKey)) {
        for (int item : row->Gift) unlocked->UnlockItem(item);
    }
    unlocked->OnSave();
    if (!unlocked->IsStored()) return false;
    bool isBought = !Product::IsEverything(productKey) || bought->BuyAll();
    if (isPaid) { // that ends the ads, whatever it was for
        AdsManager::Instance->SetRemoveAds_M();
        isBought &= bought->Buy(Product::NoAds);
    }
    return isBought && bought->Buy(productKey) && Files::Flush();
}

bool IapNewControl::DeliverProduct(const std::string& productKey) {
    if (productKey.empty()) return false;
    NLogger::Log("ReceiveProduct  ProductID : " + productKey);
    if (!Store(productKey, true)) return false;
    // From here on it is the player's, whatever a listener does.
    Guard("thanks for " + productKey, [&] {
        TipControl::I()->ShowTip("Purchase Successful");
        AdsManager::Instance->HideBanner();
        GameScreens::Close("BannerUI");
        if (!Product::IsEverything(productKey))
            MsgDispatcher::SendMessage(GameEvent::BUY_PRODUCT_SUCCESS, {Product::NoAds});
        MsgDispatcher::SendMessage(GameEvent::BUY_PRODUCT_SUCCESS, {productKey});
    });
    return true;
}

void IapNewControl::ReceiveVideoUnlockProduct(const std::string& productKey) {
    Store(productKey, false);
    MsgDispatcher::SendMessage(GameEvent::BUY_PRODUCT_SUCCESS, {productKey});
}

} // namespace Velmira2
