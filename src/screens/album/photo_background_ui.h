#pragma once
// Chooses the world behind the customer, for her photo. Each tap shows at once behind the tray.

#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class background_Item : public ClickedItem<background_Item> {
public:
    SHARED_TYPE(background_Item, GameFrame::BaseItem)
    void InitializeLater() override;
    void Dispose() override;
    void SetData(const std::string& entry, int index);

private:
    void Select();
    void OnBackGroundItemChange(const Args& arguments) { ShowFrame(arguments.Get<int>(0) == themeIndex); }
    void ShowFrame(bool isChosen);
    int themeIndex = 0;
};

class PhotoBackgroundUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(PhotoBackgroundUI, GameFrame::BaseUI)
    PhotoBackgroundUI();
    void InitializeLater() override;
    void Dispose() override;
    std::vector<Ptr<background_Item>> background_Item_List;

private:
    void PointAtTheWayBack();
    void OnClickBtnClose();
};

} // namespace Velmira2::UI::MainMenu
