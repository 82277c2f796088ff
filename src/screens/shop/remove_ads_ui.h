#pragma once
// Offers the game without ads, which the shop sells, too.

#include "game/tables/config_rows.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class RemoveADSUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(RemoveADSUI, GameFrame::BaseUI)
    RemoveADSUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void OnClickBuyRemoveAds();
    void OnRemoveAdsBought(const Args& arguments);
    std::optional<ShopConfig> removeAdsConfig;
};

} // namespace Velmira2::UI::MainMenu
