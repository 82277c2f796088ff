#include "screens/shop/remove_ads_ui.h"

#include "engine/text/text.h"
#include "game/base/button_clicks.h"
#include "game/base/game_event.h"
#include "game/progress/config_lookups.h"
#include "game/shop/iap_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/lang/game_frame_lang.h"
#include "sdk/core/bridge.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(RemoveADSUI)

RemoveADSUI::RemoveADSUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void RemoveADSUI::InitializeLater() {
    static constexpr Click<RemoveADSUI> clicks[] = {
        {"BtnClose", &RemoveADSUI::CloseSelf},
        {"BtnBuy", &RemoveADSUI::OnClickBuyRemoveAds, false},
    };
    BindClicks(this, clicks);
    if (const auto* row = ShopConfigManager::Instance().GetShopConfigByID(int(IapConst::IapProdructId::RemoveADS)))
        removeAdsConfig = *row;
    Get<Text>("TxtPrices")->text = removeAdsConfig ? "$" + removeAdsConfig->money : "";
    MsgDispatcher::AddEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&RemoveADSUI::OnRemoveAdsBought>(this));
}

// Any package has taken the ads away, too.
void RemoveADSUI::OnClickBuyRemoveAds() {
    if (!removeAdsConfig) return;
    const auto model = DataManagerPool::Instance().GetModel<IapModel>();
    if (model->HasBuyProduct(removeAdsConfig->ProductID))
        VexSDK::ToolBridge::ShowToast(GameFrameLang::Get(GFLangKey::Iap_AlreadyBuy));
    else
        model->RequestBuyProduct(removeAdsConfig->ProductID, "", true, false);
}

void RemoveADSUI::OnRemoveAdsBought(const Args& arguments) {
    if (removeAdsConfig && arguments.Get<std::string>(0) == removeAdsConfig->ProductID) CloseSelf();
}

void RemoveADSUI::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&RemoveADSUI::OnRemoveAdsBought>(this));
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
