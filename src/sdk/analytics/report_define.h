#pragma once
// The ids of the events in the old form. The game's name follows one that ends in "_", after the last two the seconds.

namespace VexSDK::ReportDefine {

inline constexpr const char *playtime = "playtime", *playtimeGameModel = "playtime_";
inline constexpr const char *playpeople = "playpeople", *playpeopleGameModel = "playpeople_";

inline constexpr const char *starttimes = "starttimes", *starttimesGameModel = "starttimes_";
inline constexpr const char *levelstarttimes = "levelstarttimes_", *levelFirsstarttimes = "levelFirststarttimes_";
inline constexpr const char *overtimes = "overtimes", *overtimesGameModel = "overtimes_";
inline constexpr const char *levelovertimes = "levelovertimes_", *levelFirstovertimes = "levelFirstovertimes_";

inline constexpr const char *Videoreward = "videoreward", *VideorewardGameModel = "videoreward_";
inline constexpr const char *Videoalive = "videoalive", *VideoaliveGameModel = "videoalive_";
inline constexpr const char *VideoUnlock = "videounlock", *VideoUnlockGameModel = "videounlock_";

inline constexpr const char *FirsStartGametimes = "firstOpentimes_", *StartGametimes = "Opentimes_";

} // namespace VexSDK::ReportDefine
