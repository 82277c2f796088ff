#include "screens/shop/shop_show_gfit_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/progress/config_lookups.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ShopGiftItem)
DEFINE_TYPE(ShopShowGfitUI)

namespace {

Task<void> ShowIcon(Ref<SceneObject> cell, Ref<Image> icon, std::string sprite) {
    cell->SetLocalScale({0, 0, 0});
    co_await UntilShown(icon, sprite);
    if (cell) AppearInTurn(cell, cell->SiblingIndex());
}

} // namespace

void ShopGiftItem::SetData(const std::string& icon) {
    const auto& atlases = GameConsts::ModelIconAltasName;
    const size_t atlas = icon.starts_with("com_") ? atlases.size() - 1 : size_t(icon.at(2) - '1');
    UIExtension::SetSprite(Get<Image>("ImgIcon"), icon, atlases.at(atlas), true);
    ShowIcon(gameObject, Get<Image>("ImgIcon"), icon);
}

ShopShowGfitUI::ShopShowGfitUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void ShopShowGfitUI::InitializeLater() {
    static constexpr Click<ShopShowGfitUI> clicks[] = {{"BtnClose", &ShopShowGfitUI::CloseSelf, false}};
    BindClicks(this, clicks);
    FillGifts();
}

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

void ShopShowGfitUI::Dispose() {
    BaseUI::Dispose();
    UIExtension::Dispose(giftItems);
}

} // namespace Velmira2::UI::MainMenu
