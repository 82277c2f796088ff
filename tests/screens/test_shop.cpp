// The card of a package.

#include "game/base/video_button.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "game_screen_test.h"
#include "screens/shop/shop_package_item.h"

namespace Velmira2::UI::MainMenu {
namespace {

class Shop : public GameScreenTest {
protected:
    void SetUp() override {
        GameScreenTest::SetUp();
        GameHelper::IsSupportPay = true;
    }
    Ref<SceneObject> Card() {
        const auto card = Cell("ShopPackageItem", {"ImgBg", "ImgIcon", "ImgDiscount", "ImgADS", "ImgTips", "TxtTips",
                                                   "TxtADSTip", "TxtDiscount", "Friends", "BtnShowGift", "BtnYellowBuy",
                                                   "BtnPurpleBuy", "BtnYellowVideo", "BtnPurpleVideo"});
        for (auto* button : {"BtnYellowBuy", "BtnPurpleBuy"})
            for (auto* part : {"TxtPrice", "TxtMoney", "ImgLine"}) Outlet(part)->SetParent(card->ChildAt(button));
        for (auto* button : {"BtnYellowVideo", "BtnPurpleVideo"}) {
            card->ChildAt(button)->AddComponent<GameFrame::Tools::UIVideoBtn>();
            Outlet("NumTxt")->SetParent(card->ChildAt(button));
        }
        return card;
    }
};

// The second press comes before the card knows that the first one has bought.
TEST_F(Shop, WhatIsOwnedIsNotOrderedAgain) {
    const auto* row = ShopConfigManager::Instance().GetShopConfigByID(2002);
    const auto card = New<ShopPackageItem>();
    card->Instantiate(Card(), canvas);
    card->SetData(*row);
    const auto buy = card->Get<Button>("BtnPurpleBuy");
    buy->Press();
    EXPECT_EQ(CountLogged("RequestBuyProduct  GameKey"), 1);
    Get<IapModel>()->Buy(row->ProductID);
    buy->Press();
    EXPECT_EQ(CountLogged("RequestBuyProduct  GameKey"), 1);
    card->Dispose();
}

} // namespace
} // namespace Velmira2::UI::MainMenu
