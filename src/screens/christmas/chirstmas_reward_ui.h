#pragma once
// The gifts that have just been reached. Opened with their icons, a std::vector<std::string>.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2::UI::MainMenu {

class GetRewardItem : public ClickedItem<GetRewardItem> {
public:
    SHARED_TYPE(GetRewardItem, GameFrame::BaseItem)
    void SetData(const std::string& icon);
};

class ChirstmasRewardUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ChirstmasRewardUI, GameFrame::BaseUI)
    ChirstmasRewardUI();
    void InitializeLater() override;
    void CloseSelf() override;
    void Dispose() override;

private:
    void BuildGiftList();
    void SpinTitleLight();
    std::vector<Ptr<GetRewardItem>> giftItems;
    Tween titleLight;
};

} // namespace Velmira2::UI::MainMenu
