#include "engine/pointer_fixture.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/makeup/scratch/face_peel.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {

using GameFrame::GameFrameEntry;

class FacePeelTest : public PointerTest {
protected:
    void SetUp() override {
        PointerTest::SetUp();
        const auto screens = GameFrameEntry::GetModule<GameFrame::UIModule>();
        screens->canvas = canvas;
        screens->UICamera = PointerCamera(*canvas);
        mask = SceneObject::Create("mask", canvas);
        mask->UseRect();
        mask->SetActive(false);
        const auto peel = mask->AddComponent<FacePeel>();
        for (auto* side : {&peel->back, &peel->front}) {
            const auto page = SceneObject::Create("page", mask);
            page->UseRect();
            page->SetSizeDelta({300, 300});
            *side = page->AddComponent<PeeledImage>();
        }
        peel->back->raycast = false;
        front = peel->front;
    }
    void TearDown() override {
        GameFrame::MsgDispatcher::ClearEvent();
        PointerTest::TearDown();
        GameFrameEntry::Shutdown();
    }
    bool IsPulled() const { return front->fold > -1e5f; }

    Ref<SceneObject> mask;
    Ref<PeeledImage> front;
};

TEST_F(FacePeelTest, AFingerFromBesideItPullsItButNotTheStrokeThatPaintedIt) {
    const Vec2 middle = PointerCamera(*canvas)->WorldToScreen(mask->Position()), beside = middle + Vec2{250, 0};
    Down(middle);
    Step(5);
    mask->SetActive(true);
    Move(middle + Vec2{20, 0});
    Move(middle + Vec2{50, 0});
    EXPECT_FALSE(IsPulled());
    Up(middle);

    Down(beside);
    Move(middle + Vec2{100, 0});
    Move(middle + Vec2{60, 0});
    EXPECT_TRUE(IsPulled());
}

TEST_F(FacePeelTest, TheHandThatHoldsTheTabletDoesntHoldTheMask) {
    mask->SetActive(true);
    const Vec2 middle = PointerCamera(*canvas)->WorldToScreen(mask->Position());
    Down(middle - Vec2{140, 0}, 1);
    Down(middle);
    Move(middle + Vec2{50, 0});
    EXPECT_TRUE(IsPulled());
}

TEST_F(FacePeelTest, ThreeTapsTakeItOff) {
    int finished = 0;
    GameFrame::MsgDispatcher::AddEventListener(GameEvent::Finish_SpriteCard_Drag,
                                               [&](const GameFrame::Args&) { ++finished; });
    mask->SetActive(true);
    const Vec2 cheek = PointerCamera(*canvas)->WorldToScreen(mask->Position()) + Vec2{60, 0};
    for (int tap = 1; tap <= 3; ++tap) {
        Down(cheek);
        Up(cheek);
        EXPECT_TRUE(IsPulled()) << "each is seen";
        Step(60);
        EXPECT_EQ(finished, tap == 3);
    }
}

} // namespace Velmira2
