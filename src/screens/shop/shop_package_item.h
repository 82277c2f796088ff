#pragma once
// The card of a package: a price, or the videos that are still to be watched, or that it is the player's.

#include "game/progress/product_video_model.h"
#include "game/shop/iap_model.h"
#include "game/tables/config_rows.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class ShopPackageItem : public ClickedItem<ShopPackageItem> {
public:
    SHARED_TYPE(ShopPackageItem, GameFrame::BaseItem)
    void SetData(const ShopConfig& row);
    const ShopConfig& Config() const { return myConfig; }
    void UpdateItem() { RefreshOwnedState(); }

    void InitializeLater() override;

private:
    bool IsEverything() const;
    bool IsOwned() const;
    void ShowOutlet(const char* outlet, bool isShown) const { Get(outlet)->SetActive(isShown); }
    void ShowPictures();
    void SetupUnlockButtons();
    void SetupVideoButton();
    void SetupBuyButton();
    void UpdateVideoCounter();
    void RefreshOwnedState();
    bool IsWatched() const;
    void HandOver();

    void OpenGiftPopup();
    void OnClickBuy();
    void OnPackageVideoPlayed(bool isWatched);

    ShopConfig myConfig;
    int unlockType = 0, videoId = 0;
    Ptr<ProductModel> productModel;
    Ptr<IapModel> iapModel;
    Ref<SceneObject> buyButton;
};

} // namespace Velmira2::UI::MainMenu
