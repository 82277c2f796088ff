#include "kernel/time/time_helper.h"

#include "engine/scene/routine.h"
#include "kernel/time/time_module.h"

#include <fmt/format.h>

namespace GameFrame::TimeHelper {

using namespace std::chrono;

int64_t ToTimestampLong(LocalTime time) { return (time - TimeModule::DefaultEpoch()).count(); }
int ToTimestamp(LocalTime time) { return int(ToTimestampLong(time) / 1000); }
LocalTime ToDateTime(int time) { return TimeModule::DefaultEpoch() + seconds(time); }
LocalTime ToDateTime(int64_t time) { return TimeModule::DefaultEpoch() + milliseconds(time); }

std::string ToDateTimeString(LocalTime time) {
    static constexpr const char* weekdays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                               "Thursday", "Friday", "Saturday"};
    static constexpr const char* months[] = {"January", "February", "March",     "April",   "May",      "June",
                                             "July",    "August",   "September", "October", "November", "December"};
    const auto day = floor<days>(time);
    const year_month_day date(day);
    return fmt::format("{}, {} {}, {}", weekdays[weekday(day).c_encoding()], months[unsigned(date.month()) - 1],
                       unsigned(date.day()), int(date.year()));
}

std::string ToLongTimeString(LocalTime time) {
    const hh_mm_ss clock(time - floor<days>(time));
    const int hour = int(clock.hours().count());
    return fmt::format("{} {}:{:02}:{:02} {}", ToDateTimeString(time), hour % 12 ? hour % 12 : 12,
                       clock.minutes().count(), clock.seconds().count(), hour < 12 ? "AM" : "PM");
}

std::string ToHHMMSS(int s) { return fmt::format("{}:{:02}:{:02}", s / 3600, s % 3600 / 60, s % 60); }

std::array<int, 4> ToDDHHMMSSByArray(int s) { return {s / 86400, s % 86400 / 3600, s % 3600 / 60, s % 60}; }

std::string ToDDHHMMSS(int time) {
    const auto [d, h, m, s] = ToDDHHMMSSByArray(time);
    return d > 0 ? fmt::format("{}d{:02}h{:02}m", d, h, m) : fmt::format("{:02}h{:02}m{:02}s", h, m, s);
}

std::string MSecondToString(int ms) {
    if (ms < 60000) return fmt::format("{}.{:03}", ms / 1000, ms % 1000);
    return fmt::format("{}:{:02}.{:03}", ms / 60000, ms % 60000 / 1000, ms % 1000);
}

std::string ToMMSS(const std::vector<int>& parts) {
    return parts.empty() ? "" : fmt::format("{:02}:{:02}", parts[0], parts.at(1));
}

std::string ToSecondsText(LocalTime time) {
    const year_month_day date(floor<days>(time));
    const hh_mm_ss clock(time - floor<days>(time));
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                       unsigned(date.day()), clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

std::string ToSDKNotificationformat(LocalTime time) { return ToSecondsText(time).substr(0, 16); }

std::string ToSDKNotificationData(float d, float h, float m, float s) {
    const double ahead =
        std::max(d, 0.0f) * 86400.0 + std::max(h, 0.0f) * 3600.0 + std::max(m, 0.0f) * 60.0 + std::max(s, 0.0f);
    return ToSDKNotificationformat(Time::Local() + milliseconds(int64_t(ahead * 1000)));
}

std::string ToSDKNotificationFixedData(int daysAhead, int hour, int minute, int second) {
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) {
        throw std::invalid_argument("no time of day");
    }
    const auto day = floor<days>(Time::Local()) + days(std::max(daysAhead, 0));
    return ToSDKNotificationformat(day + hours(hour) + minutes(minute) + seconds(second));
}

namespace {
Task<void> DelayTask(float time, Action action) {
    co_await Seconds(time);
    action();
}
} // namespace

void Delay(float time, Action action) { DelayTask(time, std::move(action)); }

} // namespace GameFrame::TimeHelper
