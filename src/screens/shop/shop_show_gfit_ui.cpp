#include "screens/shop/shop_show_gfit_ui.h"

#include "engine/motion/tween.h"
#include "game/base/game_consts.h"
#include "game/progress/config_lookups.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ShopGiftItem)
DEFINE_TYPE(ShopShowGfitUI)

void ShopGiftItem::InitializeLater() {
    UIExtension::AddClick(gameObject, [this] {
        if (onClick) onClick(*this);
    });
}

void ShopGiftItem::SetData(const std::string& icon) {
    const auto& atlases = GameConsts::ModelIconAltasName;
    const size_t atlas = icon.starts_with("com_") ? atlases.size() - 1 : size_t(icon.at(2) - '1');
    UIExtension::SetSprite(Get<Image>("ImgIcon"), icon, atlases.at(atlas), true);
}

void ShopShowGfitUI::InitializeLater() { FillGifts(); }

void ShopShowGfitUI::FillGifts() {
    for (auto& icon : GetArg<std::vector<std::string>>(0)) {
        const auto item = New<ShopGiftItem>();
        item->Instantiate(Get("ShopGiftItem"), Get("Content"));
        item->SetData(icon);
        giftItems.push_back(item);
    }
    const bool isForVideos = GetArg<ProductUnlockType>(1) == ProductUnlockType::Video;
    Get("BuyParent")->SetActive(!isForVideos);
    Get("VideoParent")->SetActive(isForVideos);
}

void ShopShowGfitUI::OpenLater() {
    BaseUI::OpenLater();
    Tweens::Alpha(Get<Image>("ImgMask"), 0.6f, 0.5f);
    UIExtension::AddClick(Get<Button>("BtnClose"), [this] { CloseSelf(); });
}

void ShopShowGfitUI::Dispose() {
    BaseUI::Dispose();
    UIExtension::Dispose(giftItems);
}

} // namespace Velmira2::UI::MainMenu
