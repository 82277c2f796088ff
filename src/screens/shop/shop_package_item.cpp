#include "screens/shop/shop_package_item.h"

#include "engine/text/text.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/base/video_button.h"
#include "game/progress/config_lookups.h"
#include "game/shop/iap_new_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Tools::UIVideoBtn;

DEFINE_TYPE(ShopPackageItem)

namespace {

constexpr int NoAdsPackage = int(IapConst::IapProdructId::RemoveADS);
constexpr const char* VideoButtons[] = {"BtnYellowVideo", "BtnPurpleVideo"};

std::string TextOf(const char* key) { return GameFrameEntry::GetModule<LangModule>()->Get(key); }

// Once the card's picture is there, which says how high the cell is. Until it has come, the second half of a double tap
// on what opened the shop orders nothing.
Task<void> Appear(Ref<SceneObject> cell, Ref<Image> background, std::string sprite) {
    cell->SetLocalScale({0, 0, 0});
    SetTakesPointer(cell, false);
    co_await UntilShown(background, sprite);
    if (!cell) co_return;
    cell->SetSizeDelta(background->sceneObject->SizeDelta());
    AppearInTurn(cell, cell->SiblingIndex()).OnComplete([cell] { SetTakesPointer(cell, true); });
}

void SetHeight(Ref<SceneObject> object, float y) {
    const Vec3 at = object->LocalPosition();
    object->SetLocalPosition({at.x, y, at.z});
}

} // namespace

void ShopPackageItem::InitializeLater() {
    ClickedItem::InitializeLater();
    productModel = DataManagerPool::Instance().GetModel<ProductModel>();
    iapModel = DataManagerPool::Instance().GetModel<IapModel>();
    for (auto* name : VideoButtons) {
        const auto button = Get<UIVideoBtn>(name);
        button->AddVideoPlayCallBack(On<&ShopPackageItem::OnPackageVideoPlayed>(this));
        UIExtension::AddClick(button, PlayClickSound); // the video itself is the button's affair
    }
}

bool ShopPackageItem::IsEverything() const { return myConfig.ProductID == Product::Everything; }

// All others make the whole.
bool ShopPackageItem::IsOwned() const {
    if (iapModel->HasBuyProduct(myConfig.ProductID)) return true;
    return IsEverything() && std::ranges::all_of(ConfigMgr::Instance().dicShop, [this](auto& entry) {
               const auto& [id, row] = entry;
               return id == NoAdsPackage || id == myConfig.ID || iapModel->HasBuyProduct(row.ProductID);
           });
}

// What it shows

void ShopPackageItem::SetData(const ShopConfig& row) {
    myConfig = row;
    const auto& condition = row.UnlockCondition.at(0).datas;
    unlockType = condition.at(0);
    videoId = condition.size() > 1 ? condition[1] : 0;
    ShowPictures();
    UIExtension::AddClick(Get<Button>("BtnShowGift"), [this] { OpenGiftPopup(); });
    ShowOutlet("TxtADSTip", row.ID == NoAdsPackage);
    ShowOutlet("BtnShowGift", row.ID != NoAdsPackage);
    ShowOutlet("Friends", IsEverything());
    if (row.Discount <= 0) ShowOutlet("ImgDiscount", false);
    SetupUnlockButtons();
    RefreshOwnedState();
}

void ShopPackageItem::ShowPictures() {
    const auto show = [](Ref<Image> image, const std::string& sprite) {
        UIExtension::SetSprite(image, sprite, UIAtlasName::UIAtlas_Shop, true);
    };
    const std::string id = std::to_string(myConfig.ID);
    const auto background = Get<Image>("ImgBg");
    const std::string card = myConfig.ID == NoAdsPackage ? "bg2003" : "bg" + id;
    show(background, card);
    Appear(gameObject, background, card);
    show(Get<Image>("ImgIcon"), "icon" + id);
    if (IsEverything()) return;
    SetHeight(background->sceneObject, -50);
    show(Get<Image>("ImgDiscount"), "neigou_base02");
}

void ShopPackageItem::SetupUnlockButtons() {
    if (unlockType == int(ProductUnlockType::Video)) SetupVideoButton();
    if (unlockType == int(ProductUnlockType::Buy)) SetupBuyButton();
}

void ShopPackageItem::SetupVideoButton() {
    ShowOutlet("ImgADS", false);
    Get<Text>("TxtDiscount")->text = TextOf("BuyProduct.Hot");
    const char* name = VideoButtons[IsEverything() ? 0 : 1];
    Get<UIVideoBtn>(name)->ResetVideoBtnData(videoId);
    ShowOutlet(name, true);
    UpdateVideoCounter();
    if (IsWatched() && !IsOwned()) HandOver(); // the game ended before it could
}

void ShopPackageItem::SetupBuyButton() {
    ShowOutlet("ImgADS", myConfig.ID != NoAdsPackage);
    Get<Text>("TxtDiscount")->text = std::to_string(myConfig.Discount) + "%OFF";
    buyButton = Get(IsEverything() ? "BtnYellowBuy" : "BtnPurpleBuy");
    buyButton->SetActive(true);
    const auto before = GetComponen<Text>("TxtPrice", buyButton), now = GetComponen<Text>("TxtMoney", buyButton);
    before->text = "$" + myConfig.Price;
    now->text = "$" + myConfig.money;
    UIExtension::AddClick(buyButton->GetComponent<Button>(), [this] { OnClickBuy(); });
    if (myConfig.Discount > 0) return;
    before->sceneObject->SetActive(false);
    buyButton->ChildAt("ImgLine")->SetActive(false);
    SetHeight(now->sceneObject, 10);
}

bool ShopPackageItem::IsWatched() const { return productModel->GetWatchVideoNums(myConfig.ID) >= myConfig.VideoNums; }

void ShopPackageItem::UpdateVideoCounter() {
    for (auto* name : VideoButtons) {
        const auto button = Get(name);
        GetComponen<Text>("NumTxt", button)->text =
            std::to_string(productModel->GetWatchVideoNums(myConfig.ID)) + "/" + std::to_string(myConfig.VideoNums);
        if (IsWatched()) button->GetComponent<UIVideoBtn>()->SetEnabled(false);
    }
}

// The mark covers the price.
void ShopPackageItem::RefreshOwnedState() {
    if (IsOwned()) {
        ShowOutlet("ImgTips", true);
        for (auto* name : VideoButtons) ShowOutlet(name, false);
        if (buyButton) { // the price before the discount stands above it
            GetComponen<Text>("TxtPrice", buyButton)->sceneObject->SetActive(false);
            buyButton->ChildAt("ImgLine")->SetActive(false);
        }
    }
    const bool isForVideos = unlockType == int(ProductUnlockType::Video);
    Get<Text>("TxtTips")->text = TextOf(isForVideos ? "BuyProduct.HasOwn" : "ADS.HadBought");
}

// What it does

void ShopPackageItem::OpenGiftPopup() {
    GameScreens::Open("ShopShowGfitUI", {myConfig.Texture, ProductUnlockType(unlockType)});
}

void ShopPackageItem::OnClickBuy() {
    PlayClickSound();
    if (!IsOwned()) iapModel->RequestBuyProduct(myConfig.ProductID, "", true, false);
}

void ShopPackageItem::OnPackageVideoPlayed(bool isWatched) {
    if (!isWatched) return TipControl::I()->ShowTip("BuyProduct.GetFail");
    productModel->AddWatchVideoNums(myConfig.ID);
    UpdateVideoCounter();
    if (IsWatched()) HandOver();
}

void ShopPackageItem::HandOver() {
    TipControl::I()->ShowTip("BuyProduct.GetSuccess");
    IapNewControl::Instance().ReceiveVideoUnlockProduct(myConfig.ProductID);
}

} // namespace Velmira2::UI::MainMenu
