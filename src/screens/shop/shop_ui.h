#pragma once
// The shop: a card for each package. An argument of the opening is called when it closes.

#include "game/shop/iap_model.h"
#include "presentation/screens/base_ui.h"
#include "screens/shop/shop_package_item.h"

namespace Velmira2::UI::MainMenu {

class ShopUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ShopUI, GameFrame::BaseUI)
    ShopUI() { CloseAnim = GameFrame::EUIAnim::FadeOut; }
    void InitializeLater() override;
    void OpenLater() override;
    void CloseBefore() override;
    void Dispose() override;

private:
    void FillPackages();
    void OnClickRestore() { iapModel->RequestRestore(); }
    void OnBuyProductSuccess(const Args& arguments);

    Ptr<IapModel> iapModel;
    std::vector<Ptr<ShopPackageItem>> packageItems;
};

} // namespace Velmira2::UI::MainMenu
