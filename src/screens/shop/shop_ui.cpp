#include "screens/shop/shop_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_event.h"
#include "game/play/game_helper.h"
#include "game/tables/config_mgr.h"
#include "kernel/events/msg_dispatcher.h"

#include <ranges>

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ShopUI)

void ShopUI::InitializeLater() {
    iapModel = DataManagerPool::Instance().GetModel<IapModel>();
    static constexpr Click<ShopUI> clicks[] = {
        {"BtnRestore", &ShopUI::OnClickRestore, false},
        {"BtnClose", &ShopUI::CloseSelf, false},
    };
    BindClicks(this, clicks);
    TakeTapsSoon(); // its cross lies where the bag was
    Get("BtnRestore")->SetActive(GameHelper::IsSupportPay);
    MsgDispatcher::AddEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&ShopUI::OnBuyProductSuccess>(this));
}

void ShopUI::OpenLater() {
    BaseUI::OpenLater();
    FillPackages();
}

// The table's last row comes first; what the player has goes to the end.
void ShopUI::FillPackages() {
    std::vector<const ShopConfig*> rows;
    for (auto& [id, row] : ConfigMgr::Instance().dicShop) rows.push_back(&row);
    for (const auto* row : std::views::reverse(rows)) {
        const auto item = New<ShopPackageItem>();
        item->Instantiate(Get("ShopPackageItem"), Get("Content"));
        item->SetData(*row);
        packageItems.push_back(item);
    }
    for (auto& item : packageItems) {
        if (iapModel->HasBuyProduct(item->Config().ProductID)) item->gameObject->SetAsLastSibling();
    }
}

void ShopUI::OnBuyProductSuccess(const Args& arguments) {
    if (arguments.size() == 0) return;
    for (auto& item : packageItems) item->UpdateItem();
}

void ShopUI::CloseBefore() {
    BaseUI::CloseBefore();
    MsgDispatcher::RemoveEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&ShopUI::OnBuyProductSuccess>(this));
    if (const auto closed = GetArg<Action>(0)) closed();
}

void ShopUI::Dispose() {
    UIExtension::Dispose(packageItems);
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
