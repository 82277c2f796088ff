#pragma once
// The game server's clock, and texts that count down. Stamps are Unix seconds.

#include "engine/system/time.h"

#include <functional>
#include <string>

namespace Tovanel {

using Engine::LocalTime;

class TimeUtil {
public:
    static inline int64_t severTime = 0; // the server's time; 0 until it is known
    static inline int TheDay = 0;        // days left at the last weekly countdown

    static void RequestServerTime(std::function<void(int64_t)> callback);
    static void Update(float engineTime); // moves the clock on; without an answer it takes the device's after 4 seconds

    static std::string GetNormolTimeFormat(int seconds); // 01:02:05, 02:05
    static std::string ToDayCountDown(LocalTime target); // at most 24 days ahead
    static std::string ToDayCountDown();                 // until midnight
    static std::string TheWeeklyCountDown();             // until Monday: the text, "|" and the days
    // Within a period of twice as many hours: "|B" in its first half, "|A" in its second.
    static std::string ToSomeHourCountDown(int hours);
    static std::string GetTimeLeft(int64_t target);

    static LocalTime ToDateTime(int64_t time);
    static LocalTime TimeStampToDataTime(int64_t time); // with the zone's offset of 1970
    static int GetCurDayNum();                          // of the month
    // 0 stands for the server's time, or the device's while that is unknown.
    static int CaculateWeekDay(int64_t time); // 0: Sunday
    static int GetWeekOfYear(int64_t time);   // weeks begin on Monday, the first on January 1
    static int TicksDayDiff(int64_t time, int64_t earlier);
    // True outside it
    static bool CheckTwo_Time_InThe_Area(int a, int b, int limit) { return std::abs(a - b) > limit; }
};

} // namespace Tovanel
