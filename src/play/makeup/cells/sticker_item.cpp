#include "play/makeup/cells/sticker_item.h"

#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(StickerItem)

void StickerItem::InitializeComponent() {
    btnRemove = Get<Button>("BtnRemove");
    imgIcon = Get<Image>("ImgIcon");
}

void StickerItem::InitializeLater() {
    UIExtension::AddClick(gameObject, [this] { OnClickItem(); });
}

void StickerItem::OnClickItem() {
    if (onClick) onClick(*this);
}

void StickerItem::Dispose() {
    BaseItem::Dispose();
    onClick = nullptr;
}

} // namespace Velmira2::UI::MainMenu
