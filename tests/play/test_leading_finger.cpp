#include "engine/pointer_fixture.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/leading_finger.h"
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

TEST_F(LeadingFingerTest, ComesDownNeitherOnAWidgetNorAtTheTop) {
    for (const Vec2 elsewhere : {Vec2{500, 100}, Vec2{500, 701}}) {
        Down(elsewhere);
        Move({500, 400});
        EXPECT_EQ(LeadingFinger::Position(), std::nullopt) << elsewhere.y;
        Up({500, 400});
    }
    Down({500, 699});
    EXPECT_TRUE(LeadingFinger::Position());
}

} // namespace Velmira2
