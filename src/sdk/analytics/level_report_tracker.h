#pragma once
// Follows one level from its start to its end, so that its reports come in an order that makes sense and carry the time
// of play. A report out of order isn't sent; the reason is, as "login_nethttperror".

#include "sdk/core/timer.h"

#include <string>

namespace VexSDK {

class ReportManager;
namespace NewReport::JsonProperties {
class NewReportJsonPropertiesBase;
}

enum class LvReportState {
    LvNoStart,
    LvCanRevive, // failed
    LvQuit,
    TempNone = 100, // from here on a level is under way
    LvRunning,
    LvPause,
};

class LevelReportTracker {
public:
    using Record = NewReport::JsonProperties::NewReportJsonPropertiesBase;
    explicit LevelReportTracker(ReportManager& manager);

    bool m_IsGamePause = false; // the game itself paused the level: the application's pauses don't count

    void Start(Record& record, int level);
    void Progress(Record& record);
    void Foul(Record& record);
    void Fail(Record& record);
    void Revive(Record& record);
    void Complete(Record& record);
    void GameDraw(Record& record);
    void Pause(Record& record);
    void Continue(Record& record);
    void Skip(Record& record);
    void Quit();
    void Stop();

    // The application's own
    void GamePause(bool IsPause);
    void GameFocus(bool IsFocus);
    void Update();

    int TotalTime() const { return m_LevelTimer.TotalTime(); } // seconds of play since the level's start

private:
    bool CheckRunning(const char* log);
    void ReportViolation(const std::string& reason);
    void End(Record& record, LvReportState next);
    void Send(Record& record, int seconds);
    void PauseItself(bool isPaused);

    ReportManager& manager;
    LvReportState m_LvReportState = LvReportState::LvNoStart;
    int m_LevelId = 0;
    Timer m_LevelTimer;
};

} // namespace VexSDK
