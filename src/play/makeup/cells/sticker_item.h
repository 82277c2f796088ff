#pragma once
// A cell that shows one sticker, for lists that offer them apart from the other materials.

#include "engine/widgets/widgets.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class StickerItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(StickerItem, GameFrame::BaseItem)
    std::function<void(StickerItem&)> onClick;
    Ref<Button> btnRemove;
    Ref<Image> imgIcon;

    void InitializeComponent() override;
    void InitializeLater() override;
    void Dispose() override;

private:
    void OnClickItem();
};

} // namespace Velmira2::UI::MainMenu
