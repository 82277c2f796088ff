#include "kernel/time/game_frame_host.h"
#include "kernel/time/time_module.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

class Timers : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        time = GameFrameEntry::GetModule<TimeModule>();
        GameFrameEntry::Initialize(time);
        GameFrameEntry::Start();
    }
    void Run(double seconds, double step = 0.1) {
        for (int frames = int(std::lround(seconds / step)); frames > 0; --frames) {
            Time::Advance(step);
            GameFrameEntry::Update(Time::Delta(), Time::UnscaledDelta());
        }
    }
    Texts Taken() { return std::exchange(calls, {}); }
    auto Note(const std::string& what) {
        return [=, this] { calls.push_back(what); };
    }
    auto NoteInt(const std::string& what) {
        return [=, this](int value) { calls.push_back(what + std::to_string(value)); };
    }

    Ptr<TimeModule> time;
    Texts calls;
};

TEST_F(Timers, ALoopTimerHandsOverItsPartialStepOnAPause) {
    const int id = time->AddLoopTimer(30, true, NoteInt("played "), true, true);
    time->AddLoopTimer(30, NoteInt("other "), true, true);
    Run(12.7);
    EXPECT_EQ(time->GetLoopTimerValue(id), 12);
    MsgDispatcher::SendMessage(GlobalEventType::NewGamePause, {true, GamePauseSource::AppFocus});
    MsgDispatcher::SendMessage(GlobalEventType::NewGamePause, {false, GamePauseSource::AppFocus});
    EXPECT_EQ(Taken(), (Texts{"played 12"}));
    MsgDispatcher::SendMessage(GlobalEventType::GameFocus, {false});
    Run(100);
    EXPECT_EQ(Taken(), Texts());
    MsgDispatcher::SendMessage(GlobalEventType::GameFocus, {true});
    Run(30.1);
    EXPECT_EQ(Taken(), (Texts{"other 30", "played 30"}));
    time->RemoveLoopTimer(id, NoteInt("rest "));
    EXPECT_EQ(Taken(), (Texts{"rest 0"}));
}

TEST_F(Timers, RemovedInTheFrameThatAddedThemStaySilent) {
    time->RemoveLoopTimer(time->AddLoopTimer(1, NoteInt("loop "), true, true));
    time->RemoveEngineTimer(time->AddEngineTimer(1, true, Note("once"), nullptr, Note("second")));
    time->RemoveTime(time->SetCountDown(1, NoteInt("down ")));
    Run(3);
    EXPECT_EQ(Taken(), Texts());
    EXPECT_EQ(CountLogged("RemoveLoopTimer"), 0);
}

TEST_F(Timers, AStallIsNoTime) {
    const int id = time->AddLoopTimer(30, NoteInt("step "), true, false);
    time->AddEngineTimer(1, false, Note("done"));
    Run(1.5, 1.5);
    Run(0.5);
    EXPECT_EQ(time->GetLoopTimerValue(id), 0);
    EXPECT_EQ(Taken(), Texts());
}

TEST_F(Timers, AnEngineTimerTellsEachSecondAndEndsOnce) {
    time->AddEngineTimer(3, true, Note("done"), nullptr, Note("second"));
    int removed = 0;
    removed = time->AddEngineTimer(1, true, Note("removed"), [&](float passed) {
        if (passed >= 1) time->RemoveEngineTimer(removed);
    });
    Run(10, 0.25);
    EXPECT_EQ(Taken(), (Texts{"second", "second", "second", "done"}));
}

TEST_F(Timers, CountdownsFollowTheClock) {
    const int id = time->SetCountDownByMillisecond(300, NoteInt("done "),
                                                   [&](int, int rest) { calls.push_back(std::to_string(rest)); });
    Run(1);
    EXPECT_EQ(Taken(), (Texts{"200", "100", "done " + std::to_string(id)}));

    const int now = time->GetNowTimeInt();
    const int deadline = time->SetDeadLine(now + 60, NoteInt("late "));
    MsgDispatcher::SendMessage(GlobalEventType::GameFocus, {false});
    Run(58);
    EXPECT_EQ(Taken(), Texts());
    Run(3);
    EXPECT_EQ(Taken(), (Texts{"late " + std::to_string(deadline)}));
    EXPECT_EQ(time->SetCountDown(5, nullptr), -1);
    EXPECT_EQ(time->SetEverySecond([](int, int) {}, 5), deadline + 1);
}

TEST_F(Timers, AClockSetBackHoldsUpNoSpan) {
    int ticks = 0;
    Run(1);
    time->SetEverySecond([&](int, int) { ++ticks; }, 1);
    time->SetCountDownByMillisecond(
        10000, [&](int) { calls.push_back("down"); }, [&](int, int) { ++ticks; });
    time->SetDeadLine(time->GetNowTimeInt() + 10, [&](int) { calls.push_back("by the clock"); });
    Run(5);
    const int before = std::exchange(ticks, 0);
    Time::Simulate(std::chrono::sys_days(std::chrono::year(2024) / 2 / 3) + std::chrono::hours(11));
    time->SetCountDown(1, [&](int) { calls.push_back("fresh"); });
    Run(5.2);
    EXPECT_EQ(Taken(), (Texts{"fresh", "down"}));
    EXPECT_NEAR(ticks, before, 3);
    Run(3601, 1);
    EXPECT_EQ(Taken(), (Texts{"by the clock"}));
}

TEST_F(Timers, TheServersTimeMovesTheClock) {
    const int local = time->GetNowTimeInt();
    time->SetServerTime(5000);
    EXPECT_EQ(time->GetNowTime(), 5000000);
    EXPECT_EQ(time->GetNowTimeInt(), local);
    time->SetServerTime(local);
}

} // namespace
} // namespace GameFrame
