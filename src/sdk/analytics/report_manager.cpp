#include "sdk/analytics/report_manager.h"

#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "presentation/sdk/video_btn_manager.h"
#include "sdk/analytics/report_define.h"
#include "sdk/core/cash_data.h"

namespace VexSDK {

using namespace JsonProperties;
using namespace GameFrame;
using namespace ReportDefine;

DEFINE_TYPE(ReportManager)

constexpr double NetReportInterval = 10;

namespace {

std::string Game() { return AppSetting::MineGameName(); }
const std::string& Mode() { return AppSetting::mineGameModelName; }
bool HasMode() { return Mode() != "None"; }

} // namespace

void ReportManager::OnCreate() {
    Instance = this;
    InitReportManager();
}

void ReportManager::OnUpdate() {
    if (gameTimer) gameTimer->Update();
    if (modeTimer) modeTimer->Update();
    m_levelReport.Update();
}

// The game clears the event bus when it ends.
void ReportManager::InitReportManager() {
    const std::pair<const char*, MsgDispatcher::EventHandler> handlers[] = {
        {GlobalEventType::MineGameExitLogic, On<&ReportManager::OnMineGameExitLogic>(this)},
        {GlobalEventType::GameFocus, On<&ReportManager::OnGameFocus>(this)},
        {GlobalEventType::NewGamePause, On<&ReportManager::OnNewGamePause>(this)},
    };
    for (auto& [event, handler] : handlers) {
        MsgDispatcher::RemoveEventListener(event, handler);
        MsgDispatcher::AddEventListener(event, handler);
    }
}

void ReportManager::OnGameFocus(const Args& arguments) { m_levelReport.GameFocus(arguments.Get<bool>(0)); }

void ReportManager::OnNewGamePause(const Args& arguments) {
    const bool isPaused = arguments.Get<bool>(0);
    for (auto* timer : {&gameTimer, &modeTimer}) {
        if (*timer) isPaused ? (*timer)->Pause() : (*timer)->Continue();
    }
    if (m_levelReport.m_IsGamePause)
        CLog::ReportLog("游戏主动暂停了关卡，暂时屏蔽通用暂停功能");
    else
        m_levelReport.GamePause(isPaused);
}

void ReportManager::OnMineGameExitLogic(const Args&) {
    if (gameTimer) gameTimer->Stop();
    if (modeTimer) modeTimer->Stop();
    m_levelReport.Stop();
}

// The game and its mode

void ReportManager::StartMineGame() {
    CashDataUtility::LoadCashData();
    if (isUseOldReport()) OnEvenToOnlyOnce(playpeople, Game());
    if (isUseNewReport()) {
        auto first = GetNewReportJsonData<start_first>(true, false);
        auto started = GetNewReportJsonData<start>(true, false);
        auto& device = CashDataUtility::SDKGlobalCashData;
        started->game_name_last = std::exchange(device.lastGameName, started->game_name);
        auto& played = device.GameIsplayed;
        if (std::find(played.begin(), played.end(), Game()) == played.end()) played.push_back(Game());
        first->game_total = int(played.size());
        OnNewEventOnlyOnce(*first);
        OnNewEvent(*started);
        CashDataUtility::SaveGlobalCashData();
    }
    gameTimer.emplace([this](int seconds, int) {
        ReportPlayTime(playtime, Game(), seconds);
        auto record = GetNewReportJsonData<gaming>(true, false);
        record->_duration = seconds;
        OnNewEvent(*record);
    });
    gameTimer->Start();
}

void ReportManager::StartGameModel(MineGameModel model) { StartGameModel(EnumText(model)); }

void ReportManager::StartGameModel(const std::string& name) {
    if (name.empty()) return CLog::Error("切换模式失败，模式名称为空字符串");
    if (!modeTimer) {
        modeTimer.emplace([this](int seconds, int) {
            auto record = GetNewReportJsonData<mode_gaming>(true, false);
            record->mode_name = Mode();
            record->_duration = seconds;
            OnNewEvent(*record);
            ReportPlayTime(playtimeGameModel + Game(), Mode(), seconds);
        });
    }
    if (HasMode()) {
        CLog::ReportLog("离开模式[" + Mode() + "]");
        modeTimer->Stop(); // its last step still belongs to the old mode
    }
    const auto known = EnumFrom<MineGameModel>(name);
    if (!known) CLog::ReportLog("不属于正常模式：[" + name + "]");
    AppSetting::mineGameModel = known.value_or(MineGameModel::Customize);
    AppSetting::mineGameModelName = name;

    if (isUseOldReport()) OnEvenToOnlyOnce(playpeopleGameModel + Game(), name);
    auto record = GetNewReportJsonData<mode_start>(true, false);
    record->mode_name = name;
    OnNewEvent(*record);
    Services::Account().SetAdsGameName(Game() + "," + Mode());
    CLog::ReportLog("开始模式[" + Mode() + "]");
    if (HasMode()) modeTimer->Start();
}

void ReportManager::ReportPlayTime(const std::string& event_id, const std::string& label, int seconds) {
    if (!isUseOldReport()) return;
    const int ms = seconds * 1000;
    label.empty() ? OnEventDuration(event_id, ms) : OnEventDuration(event_id, label, ms);
}

void ReportManager::ReportGameStartTimes() {
    if (!isUseOldReport()) return;
    const std::string seconds = std::to_string(int(Time::Real()));
    if (GlobalData::IsFirstStart() != 0) return OnEvent("OpenTime", StartGametimes + seconds);
    OnEvent("OpenTime", FirsStartGametimes + seconds);
    GlobalData::SetIsFirstStart(1);
    UserDataPrefs::OnSave();
}

// Old form

void ReportManager::ReportEvent(const std::string& key, const std::string& label, int count) {
    if (!isUseOldReport()) return;
    count == 0 ? OnEvent(key, label) : OnEvent(key, label, count);
}

void ReportManager::OnEvenToOnlyOnce(const std::string& event_id, const std::string& label, int n) {
    if (!isUseOldReport()) return;
    CLog::ReportLog(Format("上报：OnEvenToOnlyOnce:key[<b>{0}</b>]--label[{1}]--count[{2}]", event_id, label, n));
    OnEventOnlyOnce(event_id, label, n);
}

void ReportManager::ReportVideo(const std::string& videFlag) {
    if (!isUseOldReport()) return;
    const auto flag = EnumFrom<VideFlag>(videFlag);
    if (flag == VideFlag::Flag1) ReportMoment(Videoreward, VideorewardGameModel);
    if (flag == VideFlag::Flag2) ReportMoment(Videoalive, VideoaliveGameModel);
    if (flag == VideFlag::Flag3) ReportMoment(VideoUnlock, VideoUnlockGameModel);
}

void ReportManager::ReportMoment(const std::string& inGame, const std::string& inMode) {
    OnEvent(inGame, Game());
    if (HasMode()) OnEvent(inMode + Game(), Mode());
}

void ReportManager::ReportLevel(const std::string& everyTime, const std::string& firstTime, int level) {
    if (!Mode().ends_with("LevelModel")) return;
    OnEvent(everyTime + Game(), std::to_string(level));
    OnEvenToOnlyOnce(firstTime + Game(), std::to_string(level));
}

void ReportManager::StartLevel(int LevelId) {
    if (!isUseOldReport()) return;
    ReportMoment(starttimes, starttimesGameModel);
    ReportLevel(levelstarttimes, levelFirsstarttimes, LevelId);
}

void ReportManager::OverLevel(int LevelId, bool IsSuccess) {
    if (!isUseOldReport()) return;
    ReportMoment(overtimes, overtimesGameModel);
    if (IsSuccess) ReportLevel(levelovertimes, levelFirstovertimes, LevelId);
}

// Levels, in both forms

namespace {
template <class T> int LevelOf(const Ptr<T>& record, std::optional<int> LevelId) {
    const bool isRecords = record && record->mode_level && ReportManager::isUseNewReport();
    return (isRecords ? record->mode_level : LevelId).value_or(0);
}
} // namespace

void ReportManager::NewReportGameStart(Ptr<game_start> record, std::optional<int> LevelId) {
    StartLevel(LevelOf(record, LevelId));
    if (!isUseNewReport() || !record) return;
    mode_Level = record->mode_level.value_or(0);
    m_levelReport.Start(*record, mode_Level);
}

void ReportManager::NewReportGameComplete(Ptr<game_complete> record, std::optional<int> LevelId) {
    OverLevel(LevelOf(record, LevelId), true);
    if (isUseNewReport() && record) m_levelReport.Complete(*record);
}

void ReportManager::NewReportGameFail(Ptr<game_fail> record, std::optional<int> LevelId) {
    OverLevel(LevelId.value_or(0), false);
    if (isUseNewReport() && record) m_levelReport.Fail(*record);
}

void ReportManager::NewReportGameProgress(Ptr<game_progress> record) {
    if (isUseNewReport() && record) m_levelReport.Progress(*record);
}

void ReportManager::NewReportGameFoul(Ptr<game_foul> record) {
    if (isUseNewReport() && record) m_levelReport.Foul(*record);
}

void ReportManager::NewReportGameRevive(Ptr<game_revive> record) {
    if (isUseNewReport() && record) m_levelReport.Revive(*record);
}

void ReportManager::NewReportGameDraw(Ptr<game_draw> record) {
    if (isUseNewReport() && record) m_levelReport.GameDraw(*record);
}

void ReportManager::NewReportGamePause(Ptr<game_pause> record) {
    if (!isUseNewReport() || !record) return;
    m_levelReport.m_IsGamePause = true;
    m_levelReport.Pause(*record);
}

void ReportManager::NewReportGameContinue(Ptr<game_continue> record) {
    if (!isUseNewReport() || !record) return;
    m_levelReport.m_IsGamePause = false;
    m_levelReport.Continue(*record);
}

void ReportManager::NewReportGameSkip(Ptr<game_skip> record) {
    if (isUseNewReport() && record) m_levelReport.Skip(*record);
}

// New form

Ptr<ReportManager::Record> ReportManager::GetRecord(const Type& type, bool ClearProperties, bool IsNew) {
    auto& shared = dicJsonData[type.Name()];
    auto record = shared && !IsNew ? shared : Make<Record>(type);
    if (!shared) shared = record;
    record->game_name = Game();
    if (ClearProperties) record->ClearProperties();
    return record;
}

void ReportManager::OnNewEvent(const Record& record) {
    if (!isUseNewReport()) return;
    const std::string id(record.GetEventKey()), json = record.ToJson();
    CLog::ReportLog("上报：OnNewEvent:key[<b>" + id + "</b>]--JsonProperties[" + json + "]");
    OnNewEvent(id, json);
}

void ReportManager::OnNewEventOnlyOnce(const Record& record) {
    if (!isUseNewReport()) return;
    const std::string id(record.GetEventKey()), json = record.ToJson();
    CLog::ReportLog("上报：OnNewEventOnlyOnce:key[<b>" + id + "</b>]--JsonProperties[" + json + "]");
    OnNewEventOnlyOnce(id, json);
}

void ReportManager::ReportOnce(const std::string& eventId, const std::string& jsonProperties) {
    CashDataUtility::ReportOnce(eventId, [&] { OnNewEvent(eventId, jsonProperties); });
}

void ReportManager::NewReport_(const Ptr<Record>& record) {
    if (record.As<game_foreground>() || record.As<game_background>()) return; // the tracker sends them itself
    record->Set("mode_name", Mode());
    OnNewEvent(*record);
}

namespace {

using Way = std::function<void(ReportManager&, const Ptr<ReportManager::Record>&)>;

template <class T> Way Level(void (ReportManager::*operation)(Ptr<T>)) {
    return [=](ReportManager& reports, const auto& record) { (reports.*operation)(record.template As<T>()); };
}
template <class T> Way Level(void (ReportManager::*operation)(Ptr<T>, std::optional<int>)) {
    return [=](ReportManager& reports, const auto& record) { (reports.*operation)(record.template As<T>(), 0); };
}
void Video(ReportManager& reports, const Ptr<ReportManager::Record>& record) {
    record->Set("mode_level", ReportManager::mode_Level);
    reports.NewReport_(record);
}
void AsFilled(ReportManager& reports, const Ptr<ReportManager::Record>& record) { reports.OnNewEvent(*record); }

// The events that don't go by NewReport_
const std::map<std::string_view, Way>& Ways() {
    static const auto& ways = *new std::map<std::string_view, Way>{
        {"game_start", Level(&ReportManager::NewReportGameStart)},
        {"game_complete", Level(&ReportManager::NewReportGameComplete)},
        {"game_fail", Level(&ReportManager::NewReportGameFail)},
        {"game_progress", Level(&ReportManager::NewReportGameProgress)},
        {"game_foul", Level(&ReportManager::NewReportGameFoul)},
        {"game_revive", Level(&ReportManager::NewReportGameRevive)},
        {"game_draw", Level(&ReportManager::NewReportGameDraw)},
        {"game_pause", Level(&ReportManager::NewReportGamePause)},
        {"game_continue", Level(&ReportManager::NewReportGameContinue)},
        {"game_skip", Level(&ReportManager::NewReportGameSkip)},
        {"video_show", Video},
        {"video_click", Video},
        {"video_play", Video},
        {"video_success", Video},
        {"video_fail", Video},
        {"video_unable", Video},
        {"video_noAds", Video},
        {"ui_open", AsFilled},
        {"ui_close", AsFilled},
        {"skin_unlock", AsFilled},
        {"skin_use", AsFilled},
    };
    return ways;
}

} // namespace

void ReportManager::Report(const std::string& event, const ReportProperties& properties) {
    const Type* type = Type::Find("VexSDK.NewReport.JsonProperties." + event);
    if (!type) return CLog::Error("上报：没有这个事件[" + event + "]");
    auto record = GetRecord(*type, true, false);
    for (auto& [name, value] : properties) {
        if (!record->Set(name, value)) CLog::Error("上报：事件[" + event + "]没有这个属性[" + name + "]");
    }
    const auto way = Ways().find(event);
    way == Ways().end() ? NewReport_(record) : way->second(*this, record);
}

void ReportManager::ReportVideoEvent(const std::string& event, const std::string& video_name, const std::string& param1,
                                     const std::string& param2) {
    Report(event, {{"video_name", video_name}, {"video_param1", param1}, {"video_param2", param2}});
}

void ReportManager::NewReportOpenUI(const std::string& UIName, const std::string&, const std::string& LastUIName,
                                    const std::string&) {
    Report("ui_open", {{"ui_name", UIName}, {"ui_name_last", LastUIName}});
}

void ReportManager::NewReportCloseUI(const std::string& UIName, int, const std::string&) {
    Report("ui_close", {{"ui_name", UIName}});
}

void ReportManager::NewReportPayShow(const std::vector<Ptr<pay_show>>& records) {
    for (auto& record : records) OnNewEvent(*record);
}

void ReportManager::NewReoirtPayClick_WebGL(const std::string& sku) {
    Report("in_app_purchase", {{"action", "start"}, {"sku", sku}});
}

// Tells of no mode.
void ReportManager::ReportActivity(const std::string& name) {
    auto record = GetNewReportJsonData<activity_start>(true, false);
    record->activity_name = name;
    OnNewEvent(*record);
}

void ReportManager::ReportAttEvent(const std::string& key, const std::string& json, bool isMarked) {
    if (!isMarked) CLog::Warning("cyan", "AF归因上报[" + key + "],att属性设置错误");
    CLog::ReportLog("AF归因上报：key[" + key + "]--JsonProperties[" + json + "]");
    OnNewEvent(key, json);
}

void ReportManager::ReportLoginUserIDChange(const std::string& preUserId, const std::string& userId) {
    if (!preUserId.empty() && preUserId == userId) return;
    Report("login_userid_change",
           {{"login_uid", userId.empty() ? "空" : userId}, {"login_lastuid", preUserId.empty() ? "空" : preUserId}});
}

void ReportManager::Reportclient_error(int errorId, const std::string& errorMsg) {
    Report("engine_error", {{"engine_errorid", errorId}, {"engine_errormsg", errorMsg}});
}

void ReportManager::ReportSaveUserData(const std::string& Info) {
    Report("engine_save_userdata", {{"engine_data_info", Info}});
}

void ReportManager::ReportGameNetInfo(int netType, const std::string& url, const std::string& result, int errorCode,
                                      const std::string& errorMsg, int time) {
    if (url.empty()) return;
    if (url.starts_with("jar") || url.starts_with("file")) return CLog::Log("上报URL地址不合法：" + url);
    if (Time::Unscaled() < netReportWeekTime) return CLog::FrameworkLog("网络上报时间间隔不满足要求");
    netReportWeekTime = Time::Unscaled() + NetReportInterval;
    Report("login_ReportGameNetInfo", {{"result", result},
                                       {"login_errormsg", errorMsg},
                                       {"login_errorcode", errorCode},
                                       {"login_time", time},
                                       {"login_nettype", netType},
                                       {"login_url", url}});
}

} // namespace VexSDK
