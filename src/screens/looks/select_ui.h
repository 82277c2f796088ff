#pragma once
// Chooses a customer by her head and begins her make-up. Nothing opens it yet; it takes no arguments.

#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2 {
struct CharacterModelConfig;
}

namespace Velmira2::UI::MainMenu {

// Every choice is told as "CHANGE_SELECR", which moves the mark and sets the current customer.
class head_Item : public ClickedItem<head_Item> {
public:
    SHARED_TYPE(head_Item, GameFrame::BaseItem)
    void InitializeLater() override;
    void Dispose() override;
    void SetData(const CharacterModelConfig& row);

private:
    void OnChangeSelect(const Args& arguments);
    int modelIndex = 0;
};

class Select_UI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(Select_UI, GameFrame::BaseUI)
    Select_UI();
    void InitializeLater() override;
    void Dispose() override;
    std::vector<Ptr<head_Item>> Head_item_List;

private:
    void Close();
    void Confirm();
};

} // namespace Velmira2::UI::MainMenu
