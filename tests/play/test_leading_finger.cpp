#include "engine/pointer_fixture.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/leading_finger.h"
#include "play/makeup/cells/cloth_control.h"
#include "play/makeup/cells/sticker_control.h"
#include "play/makeup/hair/hair_wash.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {

using GameFrame::GameFrameEntry;

class LeadingFingerTest : public PointerTest {
protected:
    void SetUp() override {
        PointerTest::SetUp();
        GameFrameEntry::GetModule<GameFrame::UIModule>()->canvas = canvas;
        Picture("list", canvas, {500, 100}, {1000, 200})->AddComponent<ScrollView>();
    }
    void TearDown() override {
        PointerTest::TearDown();
        GameFrameEntry::Shutdown();
    }
};

TEST_F(LeadingFingerTest, IsTheFirstOnThePictureUntilItLifts) {
    std::string told;
    const Delegate<float, float> began = [&](float, float) { told += "began "; },
                                 ended = [&](float x, float) { told += "ended " + std::to_string(int(x)); };
    LeadingFinger::onBegin.Add(began);
    LeadingFinger::onEnd.Add(ended);
    Down({400, 400}, 1);
    Down({600, 400}, 2);
    Move({650, 450}, 2);
    EXPECT_EQ(LeadingFinger::Position(), Vec2(400, 400));
    Move({410, 100}, 1);
    EXPECT_EQ(LeadingFinger::Position(), Vec2(410, 100)) << "it may go over the list";
    Up({420, 400}, 1);
    Move({600, 500}, 2);
    EXPECT_EQ(LeadingFinger::Position(), std::nullopt) << "the other one has never led";
    EXPECT_EQ(told, "began ended 420");
    LeadingFinger::onBegin.Remove(began);
    LeadingFinger::onEnd.Remove(ended);
}

TEST_F(LeadingFingerTest, GivesWayToANewerOneOnlyWhileItLiesStill) {
    Down({400, 400}, 1);
    Step(150);
    Move({450, 400}, 1);
    Down({600, 400}, 2);
    EXPECT_EQ(LeadingFinger::Position(), Vec2(450, 400));
    Up({600, 400}, 2);
    Step(150);
    Down({600, 400}, 2);
    EXPECT_EQ(LeadingFinger::Position(), Vec2(600, 400));
    Move({500, 400}, 1);
    EXPECT_EQ(LeadingFinger::Position(), Vec2(600, 400));
}

TEST_F(LeadingFingerTest, IsToldAsideWhileAToolIsHeldDifferently) {
    Down({400, 400});
    LeadingFinger::Shift({10, -20});
    Move({500, 400});
    EXPECT_EQ(LeadingFinger::Position(), Vec2(510, 380));
    Up({500, 400});
    Down({300, 400});
    EXPECT_EQ(LeadingFinger::Position(), Vec2(300, 400));
}

TEST_F(LeadingFingerTest, ComesDownNeitherOnAWidgetNorAtTheTopButMayComeFromThere) {
    Down({500, 100});
    Move({500, 400});
    EXPECT_EQ(LeadingFinger::Position(), std::nullopt) << "it scrolls the list";
    Up({500, 400});
    Down({500, 720});
    Move({500, 701});
    EXPECT_EQ(LeadingFinger::Position(), std::nullopt) << "there are the buttons";
    Move({500, 699});
    EXPECT_EQ(LeadingFinger::Position(), Vec2(500, 699));
    Up({500, 699});
    Down({500, 720});
    Up({500, 400});
    EXPECT_EQ(LeadingFinger::Position(), std::nullopt);
}

class HairUnderFingers : public LeadingFingerTest {
protected:
    void SetUp() override {
        LeadingFingerTest::SetUp();
        GameFrameEntry::GetModule<GameFrame::UIModule>()->UICamera = Camera::Main();
        const auto hair = Picture("hair", canvas, {500, 500}, {300, 300})->AddComponent<WashHairTrigger>();
        hair->SetPressParams(nullptr, [this] { ++washed; });
        hair->SetComponentCanPress(true);
    }
    int washed = 0;
};

TEST_F(HairUnderFingers, IsWashedAtItsEdgeFromBeside) {
    for (const Vec2 beside : {Vec2{50, 300}, {50, 500}, {50, 690}, {950, 300}, {950, 500}}) {
        Down(beside);
        Step(2);
        Up(beside);
    }
    Step(130);
    EXPECT_EQ(washed, 0) << "five places only";
    Down({950, 690});
    Step(130);
    EXPECT_EQ(washed, 1);
}

TEST_F(HairUnderFingers, IsWashedWhileTheOtherHandHoldsTheTablet) {
    Down({5, 690}, 1);
    Down({400, 600});
    for (const Vec2 place : {Vec2{500, 600}, {600, 600}, {600, 500}, {500, 500}, {400, 500}}) {
        Move(place);
        Step(2);
    }
    Step(130);
    EXPECT_EQ(washed, 1);
}

TEST_F(HairUnderFingers, IsWashedByOneThatStays) {
    Down({500, 600});
    Step(13 * 60);
    EXPECT_EQ(washed, 1);
}

TEST_F(LeadingFingerTest, DragsAGarmentToItsPlaceButDoesntMoveItByATap) {
    GameFrameEntry::GetModule<GameFrame::UIModule>()->UICamera = Camera::Main();
    const auto area = Box("area", canvas, {700, 500}, {100, 100}),
               garment = Box("garment", canvas, {200, 500}, {50, 50});
    const auto control = garment->AddComponent<ClothControl>();
    control->SetAreaPos(area->GetRect(), {1, 1, 1}, area, false, 0);
    const Vec3 rest = garment->LocalPosition(), home{5, -6, 0};
    control->SelectMe();
    Down({205, 505});
    Move({210, 505});
    EXPECT_EQ(garment->LocalPosition(), rest);
    Move({400, 500});
    EXPECT_NEAR(garment->LocalPosition().x, -100, 0.1f);
    Move({690, 510});
    Step();
    EXPECT_EQ(garment->LocalPosition(), home);
    Move({400, 500});
    EXPECT_EQ(garment->LocalPosition(), home) << "it is on";
}

TEST_F(LeadingFingerTest, LeavesAStickerWhereItIsThatCameWhileItHeldTheTablet) {
    GameFrameEntry::GetModule<GameFrame::UIModule>()->UICamera = Camera::Main();
    const auto face = Box("face", canvas, {500, 500}, {400, 400}),
               sticker = Box("sticker", canvas, {550, 500}, {50, 50});
    Down({5, 500});
    const auto control = sticker->AddComponent<StickerControl>();
    control->SetRectParams(face->GetRect(), {1, 1, 1}, face, 1);
    control->SelectMe();
    const Vec3 rest = sticker->LocalPosition();
    Move({40, 500}); // it never lies quite still
    EXPECT_EQ(sticker->LocalPosition(), rest);
}

} // namespace Velmira2
