#include "game/base/time_util.h"

#include "game/base/n_logger.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/services.h"
#include "kernel/text/string_tools.h"
#include "presentation/lang/lang_module.h"

#include <ctime>

namespace Tovanel {

using namespace std::chrono;
using namespace GameFrame;
namespace NLogger = Velmira2::NLogger;

namespace {

std::function<void(int64_t)> serverTimeWanted;
float lastAdvance = 0; // engine time

void OnServerTime(const Args& arguments) {
    NLogger::Log("ServeTimeHandle 143");
    const std::string text = TextForm(arguments[0]);
    if (!StringTools::IsNumber(text)) {
        NLogger::Log("返回了一个错误格式的时间");
        return;
    }
    NLogger::Log("返回了一个正确的格式的时间" + text);
    TimeUtil::severTime = std::strtoll(text.c_str(), nullptr, 10) / 1000;
    if (auto callback = std::exchange(serverTimeWanted, nullptr)) callback(TimeUtil::severTime);
}

void ListenOnce() {
    static const bool isListening = [] {
        NLogger::Log("TimeUtil");
        MsgDispatcher::AddEventListener(GlobalEventType::ReceiveServerTime, OnServerTime);
        return true;
    }();
    (void)isListening;
}

int64_t DeviceTime() { return Time::UtcMilliseconds() / 1000; }

int64_t OrNow(int64_t time) {
    if (time == 0) time = TimeUtil::severTime;
    return time > 0 ? time : DeviceTime();
}

seconds ZoneOffset(int64_t time) {
    const std::time_t stamp = time;
    std::tm parts{};
    localtime_r(&stamp, &parts);
    return seconds(parts.tm_gmtoff);
}

std::string Clock(int64_t time) { return fmt::format("{:02}:{:02}:{:02}", time / 3600, time / 60 % 60, time % 60); }

} // namespace

void TimeUtil::RequestServerTime(std::function<void(int64_t)> callback) {
    ListenOnce();
    NLogger::Log("RequestServerTime++++++++++++");
    serverTimeWanted = std::move(callback);
    Services::Account().RequestServerTime();
}

void TimeUtil::Update(float engineTime) {
    ListenOnce();
    if (engineTime - lastAdvance <= 1) return;
    if (severTime >= 1) {
        severTime += int64_t(engineTime - lastAdvance);
        lastAdvance = engineTime;
    } else if (engineTime > 4) {
        severTime = DeviceTime();
    }
}

std::string TimeUtil::GetNormolTimeFormat(int time) {
    const std::string text = Clock(time);
    return time < 3600 ? text.substr(text.find(':') + 1) : text;
}

std::string TimeUtil::ToDayCountDown(LocalTime target) {
    const int64_t left = (target - Time::Local()).count();
    if (std::in_range<int32_t>(left)) return Clock(left / 1000);
    NLogger::LogError("ToDayCountDown倒计时有问题");
    return "";
}

std::string TimeUtil::ToDayCountDown() { return ToDayCountDown(floor<days>(Time::Local()) + days(1)); }

std::string TimeUtil::TheWeeklyCountDown() {
    const LocalTime now = ToDateTime(severTime);
    const auto today = floor<days>(now);
    const auto left = today + days(8 - int(weekday(today).c_encoding())) - now;
    TheDay = int(floor<days>(left).count());
    const hh_mm_ss clock(left - days(TheDay));
    std::string text = Lang{"ZZdXXhYYmin"}.Value();
    const auto fill = [&](const char* place, int64_t value) {
        text = StringTools::Replace(text, place, std::to_string(value)).value_or(text);
    };
    fill("XX", clock.hours().count());
    fill("YY", clock.minutes().count());
    const bool isWholeWeek = TheDay == 7;
    fill("ZZ", isWholeWeek ? 0 : TheDay);
    return text + (isWholeWeek ? "+true|" : "|") + std::to_string(TheDay);
}

std::string TimeUtil::ToSomeHourCountDown(int hours) {
    const int64_t half = std::max(hours, 1) * int64_t(3600), position = DeviceTime() % (2 * half);
    return position > half ? Clock(2 * half - position) + "|A" : Clock(half - position) + "|B";
}

std::string TimeUtil::GetTimeLeft(int64_t target) {
    const int64_t left = target - severTime;
    return fmt::format("{}:{}:{:02}", left / 3600 % 24, left / 60 % 60, left % 60);
}

LocalTime TimeUtil::ToDateTime(int64_t time) { return LocalTime(seconds(time) + ZoneOffset(time)); }
LocalTime TimeUtil::TimeStampToDataTime(int64_t time) { return LocalTime(seconds(time) + ZoneOffset(0)); }
int TimeUtil::GetCurDayNum() { return int(unsigned(year_month_day(floor<days>(Time::Local())).day())); }

int TimeUtil::CaculateWeekDay(int64_t time) { return int(weekday(floor<days>(ToDateTime(OrNow(time)))).c_encoding()); }

int TimeUtil::GetWeekOfYear(int64_t time) {
    const auto day = floor<days>(ToDateTime(OrNow(time)));
    const local_days newYear(year_month_day(day).year() / January / 1);
    const int daysBefore = int(weekday(newYear).iso_encoding()) - 1; // of the first week, in the old year
    return (int((day - newYear).count()) + daysBefore) / 7 + 1;
}

int TimeUtil::TicksDayDiff(int64_t time, int64_t earlier) {
    NLogger::Log(std::to_string(time) + " value");
    return int((time - earlier) / 86400);
}

} // namespace Tovanel
