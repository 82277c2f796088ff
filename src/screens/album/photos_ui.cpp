#include "screens/album/photos_ui.h"

#include "engine/system/random.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "game/tables/channel_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "screens/album/kept_photo.h"
#include "screens/common/list_cells.h"
#include "services/app_user_manager.h"

#include <ranges>

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(PhotosUI)
DEFINE_TYPE(Photo_Item)

// A photo in the list

void Photo_Item::InitializeLater() {
    UIExtension::AddClick(Get<Image>("Photo_S"), [this] { OnClick(); });
}

void Photo_Item::SetData(const std::string& photo) {
    name = photo;
    ShowInSight(gameObject, Get<Image>("Photo_S"), photo);
    Get<Text>("LikeTxt")->text = "0 likes";
}

void Photo_Item::StickIn(int place) {
    static constexpr struct {
        float turn;
        Color tape;
    } kinds[] = {{2, {1, 0.78f, 0.18f, 1}},
                 {-1.6f, {0.5f, 0.9f, 0.81f, 1}},
                 {-1.6f, {1, 0.44f, 0.61f, 1}},
                 {1.8f, {0.71f, 0.55f, 0.96f, 1}}};
    const auto& kind = kinds[size_t(place) % std::size(kinds)];
    const auto card = Get("Card");
    card->SetLocalEuler({0, 0, kind.turn});
    Get<Image>("Tape")->color = kind.tape;
    AppearInTurn(gameObject, place);
}

void Photo_Item::OnClick() {
    PlayClickSound();
    MsgDispatcher::SendMessage(GameEvent::OPENPHOTO_DETAILED, {Get<Image>("Photo_S")->sprite, name});
}

// The album

PhotosUI::PhotosUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void PhotosUI::InitializeLater() {
    static constexpr Click<PhotosUI> clicks[] = {
        {"Mask_Btn", &PhotosUI::CloseDetail}, {"detailed_CloseBtn", &PhotosUI::CloseDetail},
        {"Home_Btn", &PhotosUI::GoHome},      {"Share_Btn", &PhotosUI::Share},
        {"Save_Btn", &PhotosUI::Save},        {"BtnFamily", &PhotosUI::ShowFamily},
        {"BtnLevel", &PhotosUI::ShowLooks},
    };
    BindClicks(this, clicks);
    BuildList(PhotoControl::I()->GetPhotoList(), "Content");
    ShowTab(false);
    GrowFansAndLikes();
    if (ABTest::GetChildMixClothOpenType() == 0) Get("BtnFamily")->SetActive(false);
    MsgDispatcher::AddEventListener(GameEvent::OPENPHOTO_DETAILED, On<&PhotosUI::OnOpenPhotoDetailed>(this));
}

void PhotosUI::BuildList(const std::vector<PhotosInfo>& photos, const std::string& parent) {
    int place = 0;
    for (const auto& photo : std::views::reverse(photos)) {
        const auto cell = New<Photo_Item>();
        cell->Instantiate(Get("Photo_Item"), Get(parent));
        cell->SetData(photo.name);
        cell->StickIn(place++);
        Photo_Item_List.push_back(cell);
    }
}

// A little more at each visit.
void PhotosUI::GrowFansAndLikes() {
    const auto model = GameControl::I()->makeupModel;
    const int fans = model->FansNums(), likes = model->LikesNums();
    model->SetFansNums(fans <= 0 ? Random::Range(100, 201) : fans + Random::Range(3, 6));
    model->SetLikesNums(likes <= 0 ? Random::Range(1000, 2001) : likes + Random::Range(10, 21));
    Get<Text>("FansNumTxt")->text = std::to_string(model->FansNums());
    Get<Text>("LikesTxt")->text = std::to_string(model->LikesNums());
}

void PhotosUI::ShowTab(bool isFamily) {
    const auto show = [&](const char* tab, const char* list, bool isShown) {
        const float size = isShown ? 1 : 0.89f;
        Get(tab)->SetLocalScale({size, size, size});
        Get(tab)->ChildAt("Front")->SetActive(isShown);
        Get(list)->SetActive(isShown);
    };
    show("BtnFamily", "ChildrenScrollView", isFamily);
    show("BtnLevel", "NormalScrollView", !isFamily);
    const auto page = Get(isFamily ? "ChildrenContent" : "Content");
    const bool hasPhotos =
        std::ranges::any_of(Photo_Item_List, [&](auto& cell) { return cell->gameObject->Parent() == page; });
    PointAtPhoto(hasPhotos && detailPhotoName.empty());
}

// Who has none, or has looked at one, is shown the way home.
void PhotosUI::PointAtPhoto(bool isWanted) {
    Get("Hint")->SetActive(isWanted);
    Get("HomeHint")->SetActive(!isWanted);
}

void PhotosUI::ShowFamily() {
    if (!std::exchange(childrenListBuilt, true))
        BuildList(PhotoControl::I()->GetChildrenPhotoList(), "ChildrenContent");
    ShowTab(true);
}

void PhotosUI::GoHome() {
    SendTrigger(NOTFICTION::PHOTO_UI_BACK);
    CloseSelf();
}

// One photo, large

void PhotosUI::OnOpenPhotoDetailed(const Args& arguments) {
    if (arguments.size() == 0) return;
    detailPhotoName = arguments.Get<std::string>(1);
    ShowLarge(Get<Image>("detailed_photo"), arguments.Get<Ptr<Sprite>>(0), detailPhotoName);
    Get("Mask_Btn")->SetActive(true);
    IgnoreDoubleTap(Get("Mask_Btn")); // it must not close it
    PointAtPhoto(false);
}

std::string PhotosUI::DetailPath() const { return PhotoConst::PhotoPath() + detailPhotoName; }
void PhotosUI::Share() { VexSDK::AppUserManager::ShowShareApp(2, "", "", DetailPath()); }
void PhotosUI::Save() { GameControl::I()->Copy2SystemDCIM(DetailPath()); }

void PhotosUI::Dispose() {
    UIExtension::Dispose(Photo_Item_List);
    MsgDispatcher::RemoveEventListener(GameEvent::OPENPHOTO_DETAILED, On<&PhotosUI::OnOpenPhotoDetailed>(this));
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
