#include "screens/album/photos_ui.h"

#include "engine/base/random.h"
#include "engine/motion/tween.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "services/app_user_manager.h"

#include <ranges>

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(PhotosUI)
DEFINE_TYPE(Photo_Item)

// A photo in the list

void Photo_Item::InitializeLater() {
    Get<Button>("Photo_S")->onClick.Add([this] { OnClick(); });
}

void Photo_Item::SetData(Ptr<Sprite> photo, const std::string& file) {
    picture = photo;
    name = file;
    Get<Image>("Photo_S")->sprite = photo;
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
    card->SetLocalScale({0, 0, 0});
    Tweens::Scale(card, 1, 0.3f).SetEase(Ease::OutBack).SetDelay(0.1f + 0.06f * float(std::min(place, 8)));
}

void Photo_Item::OnClick() {
    PlayClickSound();
    MsgDispatcher::SendMessage(GameEvent::OPENPHOTO_DETAILED, {picture, name});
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
    if (GameControl::I()->GetChildMixClothOpenType() == 0) Get("BtnFamily")->SetActive(false);
    MsgDispatcher::AddEventListener(GameEvent::OPENPHOTO_DETAILED, On<&PhotosUI::OnOpenPhotoDetailed>(this));
}

// Records whose picture is gone are passed over.
void PhotosUI::BuildList(const std::vector<PhotosInfo>& photos, const std::string& parent) {
    const auto& pictures = PhotoControl::I()->_spriteDic;
    int place = 0;
    for (const auto& photo : std::views::reverse(photos)) {
        const auto picture = pictures.find(photo.name);
        if (picture == pictures.end()) continue;
        const auto cell = New<Photo_Item>();
        cell->Instantiate(Get("Photo_Item"), Get(parent));
        cell->SetData(picture->second, photo.name);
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
    Get("Hint")->SetActive(hasPhotos);
    Get("HomeHint")->SetActive(!hasPhotos);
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
    const auto view = Get<Image>("detailed_photo");
    view->sprite = arguments.Get<Ptr<Sprite>>(0);
    detailPhotoName = arguments.Get<std::string>(1);
    Get("Mask_Btn")->SetActive(true);
    // The cell's picture is half as large: the file's own one takes its place unless another was tapped meanwhile.
    PhotoControl::I()->LoadWholePhoto(detailPhotoName,
                                      [self = Ptr<PhotosUI>(this), view, name = detailPhotoName](Ptr<Sprite> whole) {
                                          if (whole && view && self->detailPhotoName == name) view->sprite = whole;
                                      });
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
