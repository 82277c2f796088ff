#pragma once
// Time stamps, duration texts and notification dates. Stamps count from the time module's epoch.

#include "engine/base/value.h"
#include "engine/system/time.h"

#include <array>

namespace GameFrame::TimeHelper {

int64_t ToTimestampLong(LocalTime time); // milliseconds
int ToTimestamp(LocalTime time);         // seconds
LocalTime ToDateTime(int seconds);
LocalTime ToDateTime(int64_t milliseconds);
std::string ToDateTimeString(LocalTime time); // Saturday, February 3, 2024
std::string ToLongTimeString(LocalTime time); // with the time of day
template <class Stamp> std::string ToDateTimeString(Stamp stamp) { return ToDateTimeString(ToDateTime(stamp)); }
template <class Stamp> std::string ToLongTimeString(Stamp stamp) { return ToLongTimeString(ToDateTime(stamp)); }

std::string ToHHMMSS(int seconds);   // 1:02:05
std::string ToDDHHMMSS(int seconds); // 01h02m05s, 1d01h01m
std::array<int, 4> ToDDHHMMSSByArray(int seconds);
std::string MSecondToString(int milliseconds); // 5.123, 1:05.123
std::string ToMMSS(const std::vector<int>& parts);

std::string ToSecondsText(LocalTime time);                                                // 2024-12-31 20:05:09
std::string ToSDKNotificationformat(LocalTime time);                                      // 2024-12-31 20:05
std::string ToSDKNotificationData(float days, float hours, float minutes, float seconds); // below 0: left out
std::string ToSDKNotificationFixedData(int daysAhead, int hour, int minute, int second);

// Calls the action once after that much scaled time.
void Delay(float seconds, Action action);

} // namespace GameFrame::TimeHelper
