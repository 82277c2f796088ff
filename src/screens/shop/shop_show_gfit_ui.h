#pragma once
// What is in a package. Its arguments: the names of the icons, and how one gets it (ProductUnlockType).

#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class ShopGiftItem : public ClickedItem<ShopGiftItem> {
public:
    SHARED_TYPE(ShopGiftItem, GameFrame::BaseItem)
    void SetData(const std::string& icon); // "q02_headgear_6" lies with character 2, "com_dress_6" with the clothes
};

class ShopShowGfitUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ShopShowGfitUI, GameFrame::BaseUI)
    ShopShowGfitUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void FillGifts();
    std::vector<Ptr<ShopGiftItem>> giftItems;
};

} // namespace Velmira2::UI::MainMenu
