#include "debugger_test.h"

#include <thread>

namespace CommonGameModule::Debugger {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::StartsWith;

class Console : public DebuggerTest {
protected:
    void SetUp() override {
        DebuggerTest::SetUp();
        host = Start();
        console = host->GetDebuggerWindow("游戏日志").As<ConsoleWindow>();
        console->ClearLogs();
    }
    Texts Lines(int count = 1000) const {
        ConsoleWindow::Lines lines;
        console->GetRecentLogs(&lines, count);
        Texts texts;
        for (auto* line : lines) texts.push_back(line->LogMessage);
        return texts;
    }
    static ReferencePoolInfo Pool() {
        for (auto& info : ReferencePool::GetAllReferencePoolInfos()) {
            if (info.Type.ends_with("LogNode")) return info;
        }
        return {};
    }
    Ref<DebuggerSystem> host;
    Ptr<ConsoleWindow> console;
};

TEST_F(Console, KeepsTheLastLinesOfTheMainThreadAndGivesTheOthersBack) {
    console->MaxLine = 3;
    for (auto* text : {"one", "two", "three", "four"}) Log::Info(text);
    std::thread([] { Log::Info("elsewhere"); }).join();
    EXPECT_THAT(Lines(), ElementsAre("two", "three", "four"));
    EXPECT_THAT(Lines(2), ElementsAre("three", "four"));
    EXPECT_EQ(Pool().UsingReferenceCount, 3);
    console->ClearLogs();
    EXPECT_EQ(Pool().UsingReferenceCount, 0);
}

TEST_F(Console, CountsAndColoursByLevel) {
    Log::Info("fine");
    Log::Warning("odd");
    Log::Error("wrong");
    Log::Exception("shop", std::runtime_error("broken"));
    console->RefreshCount();
    EXPECT_THAT(
        (std::array{console->InfoCount(), console->WarningCount(), console->ErrorCount(), console->FatalCount()}),
        testing::Each(1));
    ConsoleWindow::Lines lines;
    console->GetRecentLogs(&lines);
    ASSERT_EQ(lines.size(), 4u);
    const std::string time = "[12:00:00.016][" + std::to_string(Time::Frame()) + "] ";
    EXPECT_EQ(console->GetLogString(*lines[0]), time + "fine");
    EXPECT_EQ(console->GetLogString(*lines[1]), "<color=#ffeb04ff>" + time + "odd</color>");
    EXPECT_EQ(console->GetLogString(*lines[2]), "<color=#ff0000ff>" + time + "wrong</color>");
    EXPECT_EQ(console->GetLogString(*lines[3]), "<color=#b23333ff>" + time + "shop: broken</color>");
}

TEST_F(Console, RefusesListsThatAreNoneWithoutTouchingThem) {
    ConsoleWindow::Lines lines{nullptr};
    console->GetRecentLogs(nullptr);
    console->GetRecentLogs(&lines, 0);
    EXPECT_EQ(CountLogged("Results is invalid."), 1);
    EXPECT_EQ(CountLogged("Count is invalid."), 1);
    EXPECT_EQ(lines.size(), 1u);
}

[[gnu::noinline]] void ComplainLoudly() {
    Log::Error("here");
    asm(""); // no tail call
}

TEST_F(Console, TellsWhoWroteALineAndLetsGoOfItWithTheLine) {
    ComplainLoudly();
    ConsoleWindow::Lines lines;
    console->GetRecentLogs(&lines);
    EXPECT_THAT(lines.back()->StackTrack(), StartsWith("CommonGameModule::Debugger::ComplainLoudly\n"));
    console->Select(lines.back());
    console->MaxLine = 1;
    Log::Info("next");
    EXPECT_EQ(console->Selected(), nullptr);
}

// The list begins below the title, the tabs and the console's own buttons.
TEST_F(Console, ALineIsSelectedByATapAndCopiedWithItsWriter) {
    host->ShowFullWindow = true;
    console->LockScroll = false;
    ComplainLoudly();
    Frames(2);
    Tap({200, 195});
    ASSERT_TRUE(console->Selected());
    EXPECT_EQ(console->Selected()->LogMessage, "here");
    Frames(1);
    Drag({200, 195}, {200, 300});
    EXPECT_TRUE(console->Selected()) << "dragging presses no row";
    Tap({200, 195});
    EXPECT_FALSE(console->Selected());
}

TEST_F(Console, SwitchesAreThereAgainAfterARestart) {
    console->InfoFilter = console->LockScroll = false;
    Frames(1);
    SceneObject::Destroy(host->sceneObject);
    Frames(1);
    Preferences::Reload();
    const auto next = Start()->GetDebuggerWindow("游戏日志").As<ConsoleWindow>();
    EXPECT_FALSE(next->InfoFilter || next->LockScroll);
    EXPECT_TRUE(next->WarningFilter && next->ErrorFilter && next->FatalFilter);
}

} // namespace
} // namespace CommonGameModule::Debugger
