#include "game/base/game_event.h"
#include "kernel/kernel_test.h"
#include "play/makeup/touch/component_press.h"

namespace Velmira2 {

using namespace GameFrame;

class PressArea : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        MsgDispatcher::AddEventListener(GameEvent::WashFaceBubble_Start, [this](const Args&) { told += "bubbles "; });
        const auto tell = [this](const char* what) { return [this, what] { told += what; }; };
        area = SceneObject::Create("area")->AddComponent<UI::MainMenu::ComponentPress>();
        area->SetPressParams(4.5f, tell("press "), tell("release "), tell("complete "), tell("done "), 1.5f);
        area->SetComponentCanPress(true);
    }
    // What is told while a finger holds it. It slides out as it lifts, as fingers do.
    std::string Hold(double seconds) {
        told.clear();
        PointerEvent event;
        area->OnPointerDown(event);
        for (int i = 0; i < std::lround(seconds * 100); ++i) RunFrame(0.01);
        area->OnPointerUp(event);
        area->OnPointerExit(event);
        return told;
    }

    Ref<UI::MainMenu::ComponentPress> area;
    std::string told;
};

TEST_F(PressArea, AddsPressesUp) {
    for (auto* expected : {"press release ", "press release ", "press bubbles release "})
        EXPECT_EQ(Hold(0.6), expected);
    EXPECT_EQ(Hold(3), "press complete done ");
    EXPECT_EQ(Hold(1), "") << "it is over";
}

TEST_F(PressArea, ATapCountsForLongerThanItLasts) {
    area->SetTapTime(1);
    const auto tap = [this](double pause) {
        Hold(0.1);
        for (int i = 0; i < std::lround(pause * 100); ++i) RunFrame(0.01);
        return told;
    };
    EXPECT_EQ(tap(0.5), "press ");
    EXPECT_EQ(tap(1), "release press bubbles release ") << "the first went on until the second came";
    EXPECT_EQ(tap(2), "press release ");
    EXPECT_EQ(tap(2), "press release ");
    EXPECT_EQ(tap(1), "press complete done ");
}

TEST_F(PressArea, HearsOneFingerOnly) {
    PointerEvent first, palm;
    palm.finger = 1;
    area->OnPointerDown(first);
    for (auto disturb : {&UI::MainMenu::ComponentPress::OnPointerDown, &UI::MainMenu::ComponentPress::OnPointerExit,
                         &UI::MainMenu::ComponentPress::OnPointerUp})
        ((*area).*disturb)(palm);
    EXPECT_EQ(told, "press ");
    area->OnPointerUp(first);
    EXPECT_EQ(told, "press release ");
}

TEST_F(PressArea, DoesntWaitForAHandThatOnlyHoldsTheTablet) {
    PointerEvent thumb;
    thumb.finger = 1;
    area->OnPointerDown(thumb);
    EXPECT_EQ(Hold(5), "bubbles complete ");
    EXPECT_EQ(Hold(0.1), "done ");
}

} // namespace Velmira2
