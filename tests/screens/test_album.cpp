// The album shows every photo that is kept; and the worlds for the next one.

#include "engine/widgets/layout_group.h"
#include "frames.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game_screen_test.h"
#include "presentation/widgets/event_listener.h"
#include "screens/album/photo_background_ui.h"
#include "screens/album/photos_ui.h"

namespace Velmira2::UI::MainMenu {
namespace {

using namespace GameFrame;

class Album : public GameScreenTest {
protected:
    static void Keep(const std::string& name, const std::string& bytes) {
        FileManager::Instance().SaveFileBytes(PhotoConst::PhotoPath() + name, bytes);
        Get<PhotosModel>()->Set_Photos_Dic(name, 1);
    }
    // The page of her photos, in a list that shows a good two cells of 400.
    Ref<SceneObject> OpenAlbum() {
        const auto list = Outlet("NormalScrollView"), page = Outlet("Content");
        list->SetSizeDelta({500, 900});
        list->AddComponent<ScrollView>()->content = page;
        page->SetPivot({0.5f, 1});
        page->SetSizeDelta({500, 2000});
        page->AddComponent<VerticalGroup>();
        const auto cell = Cell("Photo_Item", {"Photo_S", "LikeTxt", "Card", "Tape"});
        cell->SetSizeDelta({500, 400});
        const auto layout =
            Layout({list, page, cell}, {"Mask_Btn", "detailed_CloseBtn", "Home_Btn", "Share_Btn", "Save_Btn",
                                        "BtnFamily", "BtnLevel", "ChildrenScrollView", "ChildrenContent", "Hint",
                                        "HomeHint", "FansNumTxt", "LikesTxt", "detailed_photo"});
        page->SetParent(list);
        for (auto* tab : {"BtnFamily", "BtnLevel"}) SceneObject::Create("Front", layout->ChildAt(tab));
        Open<PhotosUI>(layout);
        return page;
    }
    static Ptr<Sprite> Picture(Ref<SceneObject> cell) {
        return cell->ChildAt("Photo_S")->GetComponent<Image>()->sprite;
    }
};

TEST_F(Album, BeginsWithTheNewestPhotoAndReadsThoseInSight) {
    const std::string picture = Pixels(8, 8, {255, 0, 0, 255}).ToJpg(75);
    for (auto* name : {"1.jpg", "2.jpg", "3.jpg", "4.jpg", "5.jpg"}) Keep(name, picture);
    Get<PhotosModel>()->Set_Photos_Dic("6.jpg", 1); // its file is gone
    PhotoControl::I()->OnInit();
    const auto page = OpenAlbum();
    ASSERT_EQ(page->ChildCount(), 5);
    EXPECT_TRUE(RunFramesUntil([&] { return Picture(page->Child(0)) && Picture(page->Child(2)); }));
    EXPECT_FALSE(Picture(page->Child(4)));

    std::string opened;
    MsgDispatcher::AddEventListener(GameEvent::OPENPHOTO_DETAILED,
                                    [&](const Args& arguments) { opened = arguments.Get<std::string>(1); });
    PointerEvent tap;
    page->Child(0)->ChildAt("Photo_S")->GetComponent<EventListener>()->OnPointerClick(tap);
    EXPECT_EQ(opened, "5.jpg");

    page->SetAnchoredPosition(page->AnchoredPosition() + Vec2(0, 1100));
    EXPECT_TRUE(RunFramesUntil([&] { return bool(Picture(page->Child(4))); }));
}

TEST_F(Album, TheFamiliesPageShowsEachPhotoOnceHoweverOftenItIsOpened) {
    Keep("1.jpg", "hers");
    FileManager::Instance().SaveFileBytes(PhotoConst::PhotoPath() + "2.jpg", "theirs");
    Get<PhotosModel>()->Set_Child_Photos_Dic("2.jpg", 1);
    PhotoControl::I()->OnInit();
    const auto layout = OpenAlbum()->Parent()->Parent();
    for (auto* tab : {"BtnFamily", "BtnLevel", "BtnFamily"}) layout->ChildAt(tab)->GetComponent<Button>()->Press();
    EXPECT_EQ(layout->ChildAt("ChildrenContent")->ChildCount(), 1);
}

TEST_F(Album, AFileThatIsNoPictureLeavesNoGap) {
    Keep("1.jpg", "half a photo");
    PhotoControl::I()->OnInit();
    const auto page = OpenAlbum();
    EXPECT_TRUE(RunFramesUntil([&] { return !page->Child(0)->IsActive(); }));
}

TEST_F(Album, WhoHasLookedAtAPhotoIsShownTheWayHome) {
    Keep("1.jpg", Pixels(8, 8, {255, 0, 0, 255}).ToJpg(75));
    PhotoControl::I()->OnInit();
    const auto page = OpenAlbum(), layout = page->Parent()->Parent();
    const auto isPointingHome = [&] {
        return !layout->ChildAt("Hint")->IsActive() && layout->ChildAt("HomeHint")->IsActive();
    };
    ASSERT_FALSE(isPointingHome());
    PointerEvent tap;
    page->Child(0)->ChildAt("Photo_S")->GetComponent<EventListener>()->OnPointerClick(tap);
    EXPECT_TRUE(isPointingHome());
    layout->ChildAt("BtnLevel")->GetComponent<Button>()->Press();
    EXPECT_TRUE(isPointingHome());
}

TEST_F(Album, WhoHasChosenAWorldIsShownTheWayBack) {
    const auto layout = Layout({Cell("background_Item", {"Photo_S", "Photo_Mask"})},
                               {"Content", "BtnClose", "ImgMask", "Hint", "CloseHint"});
    const auto tray = Open<PhotoBackgroundUI>(layout);
    for (auto* world : {"another one", "the present one"}) {
        layout->ChildAt("Hint")->SetActive(true);
        layout->ChildAt("CloseHint")->SetActive(false);
        tray->background_Item_List.at(4)->gameObject->ChildAt("Photo_S")->GetComponent<Button>()->Press();
        EXPECT_EQ(GameControl::I()->MakeupThemeIndex, 4);
        EXPECT_FALSE(layout->ChildAt("Hint")->IsActive()) << world;
        EXPECT_TRUE(layout->ChildAt("CloseHint")->IsActive()) << world;
    }
}

} // namespace
} // namespace Velmira2::UI::MainMenu
