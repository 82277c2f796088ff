#include "sdk/analytics/level_report_tracker.h"

#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "sdk/analytics/report_manager.h"

namespace VexSDK {

using namespace NewReport::JsonProperties;
using GameFrame::AppSetting;
using GameFrame::CLog;
using enum LvReportState;

LevelReportTracker::LevelReportTracker(ReportManager& manager)
    : manager(manager), m_LevelTimer([this](int seconds, int) {
          auto record = this->manager.GetNewReportJsonData<level_gaming>(false, false);
          record->mode_level = m_LevelId;
          Send(*record, seconds);
      }) {}

void LevelReportTracker::Start(Record& record, int level) {
    CLog::ReportLog("上报关卡开始");
    m_IsGamePause = false;
    if (m_LvReportState == LvRunning) m_LevelTimer.Pause(); // reports what is left of the level before
    m_LevelId = level;
    m_LevelTimer.Start();
    m_LvReportState = LvRunning;
    record.Set("mode_name", AppSetting::mineGameModelName);
    manager.OnNewEvent(record);
}

void LevelReportTracker::Progress(Record& record) {
    if (CheckRunning("上报关卡进度")) Send(record, TotalTime());
}

void LevelReportTracker::Foul(Record& record) {
    if (CheckRunning("上报关卡Foul")) Send(record, TotalTime());
}

void LevelReportTracker::Fail(Record& record) {
    if (CheckRunning("上报关卡失败")) End(record, LvCanRevive);
}

void LevelReportTracker::Complete(Record& record) {
    if (CheckRunning("上报关卡完成")) End(record, LvNoStart);
}

void LevelReportTracker::GameDraw(Record& record) {
    if (CheckRunning("上报关卡平局")) End(record, LvNoStart);
}

void LevelReportTracker::Pause(Record& record) {
    if (CheckRunning("上报关卡暂停"))
        End(record, LvPause);
    else
        m_IsGamePause = false;
}

void LevelReportTracker::Revive(Record& record) {
    CLog::ReportLog("上报关卡复活");
    if (m_LvReportState != LvCanRevive) return ReportViolation("上报不合规：复活必须在失败上报后面");
    m_LevelTimer.Continue();
    m_LvReportState = LvRunning;
    m_IsGamePause = false;
    Send(record, TotalTime());
}

void LevelReportTracker::Continue(Record& record) {
    CLog::ReportLog("上报关卡继续");
    if (m_LvReportState != LvQuit && m_LvReportState != LvPause) {
        return ReportViolation("上报不合规：继续上报 状态不对[" + EnumText(m_LvReportState) + "]");
    }
    m_LevelTimer.Continue();
    m_LvReportState = LvRunning;
    Send(record, TotalTime());
}

void LevelReportTracker::Skip(Record& record) {
    if (m_LvReportState == LvRunning) {
        m_IsGamePause = false;
        return End(record, LvNoStart);
    }
    record.Set("_duration", 0);
    manager.OnNewEvent(record);
}

void LevelReportTracker::Quit() {
    if (m_LvReportState != LvRunning && m_LvReportState != LvPause) return;
    CLog::ReportLog("上报关卡离开");
    if (m_LvReportState == LvRunning) PauseItself(true);
    m_LvReportState = LvQuit;
}

void LevelReportTracker::Stop() {
    m_LevelTimer.Stop();
    m_LvReportState = LvNoStart;
}

void LevelReportTracker::GamePause(bool IsPause) {
    if (m_LvReportState >= TempNone) PauseItself(IsPause);
}

void LevelReportTracker::GameFocus(bool IsFocus) {
    if (m_LvReportState < TempNone) return;
    if (IsFocus) CLog::ReportLog("m_LvReportState=" + EnumText(m_LvReportState));
    CLog::ReportLog(IsFocus ? "上报关卡前台" : "上报关卡后台");
    Ptr<Record> record;
    if (IsFocus)
        record = manager.GetNewReportJsonData<game_foreground>(false, false);
    else
        record = manager.GetNewReportJsonData<game_background>(false, false);
    record->Set("mode_level", m_LevelId);
    Send(*record, TotalTime());
}

void LevelReportTracker::Update() {
    if (m_LvReportState == LvRunning) m_LevelTimer.Update();
}

bool LevelReportTracker::CheckRunning(const char* log) {
    CLog::ReportLog(log);
    if (m_LvReportState == LvRunning) return true;
    ReportViolation("上报不合规：关卡未开始" + EnumText(m_LvReportState));
    return false;
}

void LevelReportTracker::ReportViolation(const std::string& reason) {
    auto record = manager.GetNewReportJsonData<login_nethttperror>(true, false);
    record->login_uid = reason;
    manager.OnNewEvent(*record);
}

// The clock's last step is reported before the level's event.
void LevelReportTracker::End(Record& record, LvReportState next) {
    m_LevelTimer.Pause();
    m_LvReportState = next;
    Send(record, TotalTime());
}

void LevelReportTracker::Send(Record& record, int seconds) {
    record.Set("mode_name", AppSetting::mineGameModelName);
    record.Set("_duration", seconds);
    manager.OnNewEvent(record);
}

// What an earlier caller put into the record goes out again.
void LevelReportTracker::PauseItself(bool isPaused) {
    if (isPaused) {
        auto record = manager.GetNewReportJsonData<game_pause>(false, false);
        record->mode_level = m_LevelId;
        Pause(*record);
    } else {
        auto record = manager.GetNewReportJsonData<game_continue>(false, false);
        record->mode_level = m_LevelId;
        Continue(*record);
    }
}

} // namespace VexSDK
