// The photos of the games: which are kept, under which names, and what a broken file does.

#include "engine/device/window.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/photo_control.h"
#include "game_test.h"
#include "kernel/events/update_manager.h"

#include "frames.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;

class Photos : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        FileManager::Instance().CheckDirection(PhotoConst::PhotoPath());
    }
    void TearDown() override {
        PhotoControl::I()->OnDispose();
        GameControl::I()->OnDispose();
        GameTest::TearDown();
    }
    static void PutFile(const std::string& name, const std::string& bytes) {
        FileManager::Instance().SaveFileBytes(PhotoConst::PhotoPath() + name, bytes);
    }
    static std::string Jpg(uint8_t red) { return Pixels(8, 8, {red, 0, 0, 255}).ToJpg(75); }
    static std::vector<std::string> Files() {
        std::vector<std::string> names;
        for (auto& file : std::filesystem::directory_iterator(PhotoConst::PhotoPath()))
            if (file.path().extension() != ".before") names.push_back(file.path().filename());
        std::ranges::sort(names);
        return names;
    }
    static std::vector<std::string> Names(const std::vector<PhotosInfo>& photos) {
        std::vector<std::string> names;
        for (auto& photo : photos) names.push_back(photo.name);
        return names;
    }
    // What a game's end does, without the wait between the two pictures.
    static void Take(bool isChild = false) {
        UpdateManager::Instance()->StartRoutine(PhotoControl::I()->ScreenShotTextureToGameOverUI(nullptr));
        UpdateManager::Instance()->StartRoutine(PhotoControl::I()->CaptureByRect(nullptr, isChild));
        RunFrame(0);
    }
};

TEST_F(Photos, TheNewestStayWhateverLiesBesideThem) {
    auto model = Get<PhotosModel>();
    std::vector<std::string> taken;
    for (int i = 0; i < 25; ++i) taken.push_back(std::to_string(5000 - i) + ".jpg"); // the clock went back each time
    for (int i : {7, 20, 3, 24, 0, 11, 1, 2, 4, 5, 6, 8, 9, 10, 12, 13, 14, 15, 16, 17, 18, 19, 21, 22, 23})
        PutFile(taken[i], i == 23 ? "no picture" : Jpg(uint8_t(i)));
    for (auto& name : taken) model->Set_Photos_Dic(name, 1);
    PutFile("9999.jpg", Jpg(1)); // without a record
    PutFile("9998.jpg.new", "half of a save");
    PutFile("notes.txt", "mine");

    PhotoControl::I()->OnInit();
    const std::vector kept(taken.begin() + 4, taken.end());
    EXPECT_EQ(Names(PhotoControl::I()->GetPhotoList()), kept);
    auto left = kept;
    left.insert(left.end(), {"9998.jpg.new", "notes.txt"});
    std::ranges::sort(left);
    EXPECT_EQ(Files(), left);
    const auto broken = PhotoControl::I()->LoadSmallPhoto(taken[23]),
               whole = PhotoControl::I()->LoadSmallPhoto(taken[24]);
    EXPECT_TRUE(RunFramesUntil([&] { return broken.IsDone() && whole.IsDone(); }));
    EXPECT_FALSE(PhotoControl::I()->_spriteDic.contains(taken[23]));
    EXPECT_EQ(PhotoControl::I()->_spriteDic[taken[24]]->rect.Size(), Vec2(4, 4));
}

TEST_F(Photos, ALongGameHoldsOnlyTheLatestThatWereShown) {
    PhotoControl::I()->OnInit();
    const auto show = [](const std::string& name) {
        const auto photo = PhotoControl::I()->LoadSmallPhoto(name);
        EXPECT_TRUE(RunFramesUntil([&] { return photo.IsDone(); }));
        return Ref<Sprite>(photo.Result().Get());
    };
    PutFile("1.jpg", Jpg(1));
    const auto first = show("1.jpg");
    Ref<Sprite> latest;
    for (int i = 2; i < 30; ++i) {
        PutFile(std::to_string(i) + ".jpg", Jpg(uint8_t(i)));
        latest = show(std::to_string(i) + ".jpg");
    }
    EXPECT_FALSE(first);
    EXPECT_TRUE(latest);
    EXPECT_TRUE(show("1.jpg")); // from its file again
}

TEST_F(Photos, TwoInOneMomentAreTwoAndLookLikeWhatWasSeen) {
    Window::Open({.isHeadless = true, .width = 180, .height = 320, .title = "test"});
    auto camera = SceneObject::Create("MakeupScreenshot")->AddComponent<Camera>();
    camera->background = {0.5f, 0.25f, 1, 1};
    GameHelper::BindingPhotoTexture();
    auto star = SceneObject::Create("star")->AddComponent<SpriteRenderer>(); // above the middle
    star->sprite = Sprite::Create(New<Texture>(Pixels(300, 300, {255, 255, 255, 255})));
    star->sceneObject->SetPosition({0, 3, 1});
    camera->size = 5;
    PhotoControl::I()->OnInit();
    Take();
    Take(true);
    const auto& all = Get<PhotosModel>()->Get_Photos_List();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_NE(all[0].name, all[1].name);
    EXPECT_EQ(Names(PhotoControl::I()->GetPhotoList()), std::vector{all[0].name});
    EXPECT_EQ(Names(PhotoControl::I()->GetChildrenPhotoList()), std::vector{all[1].name});
    EXPECT_EQ(PhotoControl::I()->NowMakeupPhotoPath(), PhotoConst::PhotoPath() + all[1].name);
    EXPECT_EQ(Files().size(), 2u);

    const Pixels& seen = PhotoControl::I()->CurSprite->texture->GetPixels();
    const Pixels kept = Pixels::Decode(*FileManager::Instance().ReadFileBytes(PhotoControl::I()->NowMakeupPhotoPath()));
    ASSERT_EQ(std::pair(kept.width, kept.height), std::pair(seen.width, seen.height));
    double difference = 0;
    for (int y = 0; y < seen.height; ++y)
        for (int x = 0; x < seen.width; ++x) difference += std::abs(seen.At(x, y).r - kept.At(x, y).r);
    EXPECT_LT(difference / (seen.width * seen.height), 3);
    EXPECT_NE(seen.At(seen.width / 2, seen.height * 4 / 5).r, seen.At(seen.width / 2, seen.height / 5).r);
}

TEST_F(Photos, WithoutACameraTheGameGoesOn) {
    PhotoControl::I()->OnInit();
    GameHelper::BindingPhotoTexture(); // there is none in this scene
    bool isFlashed = false;
    UpdateManager::Instance()->StartRoutine(PhotoControl::I()->CaptureByRect([&] { isFlashed = true; }, false));
    RunFrame(0.01);
    EXPECT_TRUE(isFlashed);
    EXPECT_EQ(PhotoControl::I()->NowMakeupPhotoPath(), ""); // nothing to save or share
    EXPECT_TRUE(Get<PhotosModel>()->Get_Photos_List().empty());
}

} // namespace
} // namespace Velmira2
