#include "kernel/events/input_manager.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

class Gestures : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        Input::Reset();
        InputManager::AddTouchBeginListener(Note("begin"));
        InputManager::AddTouchHoldListener(Note("hold"));
        InputManager::AddTouchMoveListener(Note("move"));
        InputManager::AddTouchEndListener(Note("end"));
        InputManager::AddClickListener(Note("click"));
        InputManager::AddMulTouchHoldListener(NoteFingers("rest"));
        InputManager::AddMulTouchMoveListener(NoteFingers("spread"));
        InputManager::AddMulTouchEndListener([this] { calls.push_back("all up"); });
        InputManager::AddScaleListener([this](float scale) { calls.push_back(fmt::format("scale {}", scale)); });
        InputManager::AddKeyDownListener([this](int key) { calls.push_back(std::string("down ") + char(key)); });
        InputManager::AddKeyUpListener([this](int key) { calls.push_back(std::string("up ") + char(key)); });
        InputManager::AddKeyHoldListener([this](const InputManager::Keys& keys) {
            calls.push_back("held " + std::string(keys.begin(), keys.end()));
        });
    }
    void TearDown() override {
        Input::Reset();
        Application::Get().platform = Application::Platform::Android;
        KernelTest::TearDown();
    }
    InputManager::OnTouchHandle Note(const std::string& what) {
        return [=, this](float x, float y) { calls.push_back(fmt::format("{} {},{}", what, x, y)); };
    }
    InputManager::OnMulTouchHandle NoteFingers(const std::string& what) {
        return [=, this](int count, const InputManager::Fingers& fingers) {
            calls.push_back(fmt::format("{} {}", what, count));
            for (auto& finger : fingers) calls.back() += fmt::format(" #{}", finger.id);
        };
    }
    Texts Frame() {
        RunFrame(0.001);
        return std::exchange(calls, {});
    }
    Texts calls;
};

TEST_F(Gestures, ATapClicksAndADragDoesNot) {
    Input::FingerDown(0, {10, 10});
    EXPECT_EQ(Frame(), (Texts{"begin 10,10"}));
    EXPECT_EQ(Frame(), (Texts{"hold 10,10"}));
    Input::FingerUp(0, {59, 10});
    EXPECT_EQ(Frame(), (Texts{"end 59,10", "click 59,10"}));
    EXPECT_EQ(Frame(), (Texts{"all up"}));
    EXPECT_EQ(Frame(), Texts());

    Input::FingerDown(0, {10, 10});
    Frame();
    Input::FingerMove(0, {60, 10});
    EXPECT_EQ(Frame(), (Texts{"move 60,10"}));
    Input::FingerUp(0, {60, 10});
    EXPECT_EQ(Frame(), (Texts{"end 60,10"}));
}

TEST_F(Gestures, APinchMeasuresAgainstItsOwnFingers) {
    auto pinch = [&](float from, float to) {
        Input::FingerDown(1, {0, 0});
        Input::FingerDown(2, {from, 0});
        EXPECT_EQ(Frame(), (Texts{"rest 2 #0 #1"}));
        Input::FingerMove(2, {to, 0});
        const Texts calls = Frame();
        Input::FingerUp(1, {0, 0});
        Input::FingerUp(2, {to, 0});
        EXPECT_EQ(Frame(), Texts());
        Frame();
        return calls;
    };
    EXPECT_EQ(pinch(100, 200), (Texts{"spread 2 #0 #1", "scale 2"}));
    EXPECT_EQ(pinch(500, 450), (Texts{"spread 2 #0 #1", "scale -1"}));

    for (int finger : {1, 2, 3}) Input::FingerDown(finger, {finger * 10.0f, 0});
    Frame();
    Input::FingerUp(1, {10, 0});
    EXPECT_EQ(Frame(), (Texts{"rest 2 #1 #2"}));
}

TEST_F(Gestures, OnADesktopTheClickComesFirst) {
    Application::Get().platform = Application::Platform::Windows;
    Input::FingerDown(0, {10, 10});
    EXPECT_EQ(Frame(), (Texts{"begin 10,10"}));
    Input::FingerMove(0, {12, 10});
    EXPECT_EQ(Frame(), (Texts{"move 12,10"}));
    Input::FingerUp(0, {12, 10});
    Input::Scroll(3);
    EXPECT_EQ(Frame(), (Texts{"click 12,10", "end 12,10", "scale 3"}));
}

TEST_F(Gestures, KeysAreHeldInTheirOrder) {
    Input::Key('A', true);
    Input::Key('B', true);
    Input::Key('B', true, true);
    Input::Key('A', false);
    EXPECT_EQ(Frame(), (Texts{"down A", "held A", "down B", "held AB", "held AB", "up A", "held B"}));
    InputManager::Shutdown();
    Input::Key('B', false);
    EXPECT_EQ(Frame(), Texts());
}

} // namespace
} // namespace GameFrame
