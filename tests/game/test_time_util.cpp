#include "game/base/multi_key_dictionary.h"
#include "game/base/time_util.h"
#include "kernel/kernel_test.h"

namespace Tovanel {
namespace {

using GameFrame::MsgDispatcher;

class ServerClock : public GameFrame::KernelTest {};

TEST_F(ServerClock, RunsOnFromTheAnswer) {
    int64_t answer = 0;
    TimeUtil::RequestServerTime([&](int64_t time) { answer = time; });
    TimeUtil::Update(2);
    EXPECT_EQ(TimeUtil::severTime, 0);
    MsgDispatcher::SendMessage(GameFrame::GlobalEventType::ReceiveServerTime, {std::string("soon")});
    EXPECT_EQ(answer, 0);
    MsgDispatcher::SendMessage(GameFrame::GlobalEventType::ReceiveServerTime, {std::string("1707048000999")});
    EXPECT_EQ(answer, 1707048000); // Sunday, February 4, 2024, 12:00
    TimeUtil::Update(3.5f);
    EXPECT_EQ(TimeUtil::severTime, 1707048003);
    EXPECT_EQ(TimeUtil::GetTimeLeft(1707048003 + 3725), "1:2:05");
    EXPECT_EQ(TimeUtil::CaculateWeekDay(0), 0);
    EXPECT_EQ(TimeUtil::GetWeekOfYear(0), 5);
    EXPECT_EQ(TimeUtil::GetWeekOfYear(1707048000 + 86400), 6);
    EXPECT_EQ(TimeUtil::TheWeeklyCountDown(), "0d11h59min+true|7");
}

TEST_F(ServerClock, TextsCountDown) {
    EXPECT_EQ(TimeUtil::GetNormolTimeFormat(59), "00:59");
    EXPECT_EQ(TimeUtil::GetNormolTimeFormat(3661), "01:01:01");
    EXPECT_EQ(TimeUtil::ToDayCountDown(Engine::Time::Local() + std::chrono::hours(100)), "100:00:00");
    EXPECT_EQ(TimeUtil::ToDayCountDown(Engine::Time::Local() + std::chrono::days(25)), "");
    EXPECT_EQ(TimeUtil::ToSomeHourCountDown(8), "04:00:00|A"); // at 12:00
    EXPECT_EQ(TimeUtil::ToSomeHourCountDown(24), "12:00:00|B");
    EXPECT_FALSE(TimeUtil::CheckTwo_Time_InThe_Area(5, 8, 3));
    EXPECT_TRUE(TimeUtil::CheckTwo_Time_InThe_Area(9, 5, 3));
}

TEST(MultiKeyDictionary, MakesInnerOnes) {
    Velmira2::MultiKeyDictionary<int, std::string, int> places;
    EXPECT_FALSE(places.ContainsKey(1, "a"));
    places[1]["a"] = 3;
    EXPECT_TRUE(places.ContainsKey(1, "a"));
    EXPECT_FALSE(places.ContainsKey(1, "b"));
}

} // namespace
} // namespace Tovanel
