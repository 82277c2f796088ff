#include "engine/system/log.h"

#include <atomic>
#include <gtest/gtest.h>
#include <thread>

namespace Engine {
namespace {

TEST(Log, ListenerIsFreeOnceItWasStopped) {
    std::atomic<bool> isInside = false, mayLeave = false, isStopped = false;
    const int id = Log::Listen([&](auto...) {
        isInside = true;
        while (!mayLeave) std::this_thread::yield();
    });
    std::thread speaker([] { Log::Info("a line"); });
    while (!isInside) std::this_thread::yield();
    std::thread stopper([&] {
        Log::StopListening(id);
        isStopped = true;
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_FALSE(isStopped);
    mayLeave = true;
    speaker.join();
    stopper.join();

    int own = 0, calls = 0;
    own = Log::Listen([&](auto...) {
        ++calls;
        Log::StopListening(own);
        Log::Info("nobody listens");
    });
    Log::Info("a line");
    EXPECT_EQ(calls, 1);
}

TEST(Log, APlayersTerminalShowsWhatIsWrongOnly) {
    testing::internal::CaptureStderr();
    Log::PrintInfos(false);
    Log::Info("all is well");
    Log::Warning("beware");
    Log::Error("broken");
    Log::PrintInfos(true);
    Log::Info("again");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "beware\nbroken\nagain\n");
}

} // namespace
} // namespace Engine
