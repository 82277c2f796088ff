#pragma once
// Reports to the host's analytics, in two forms: an id with a label (the old one), and an event with a record of
// properties (the new one). Counts the time of play, too, and knows the mode of the game.
//
//     auto record = reports.GetNewReportJsonData<activity_start>(true, false);
//     record->activity_name = "Christmas";
//     reports.NewReport_(record);

#include "kernel/saving/app_setting.h"
#include "kernel/text/platform_json.h"
#include "sdk/analytics/event_records.h"
#include "sdk/analytics/level_report_tracker.h"
#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"

#include <map>

namespace VexSDK {

namespace JsonProperties = NewReport::JsonProperties;

// By their names; the values are texts or ints.
using ReportProperties = std::vector<std::pair<std::string, Value>>;

enum class UseReportType { OldReport, NewReport, ALL };

class ReportManager : public SdkManager, public ReportBridge {
public:
    SHARED_TYPE(ReportManager, SdkManager)
    using Record = JsonProperties::NewReportJsonPropertiesBase;

    static inline Ref<ReportManager> Instance;
    static inline UseReportType useReportType = UseReportType::ALL;
    static inline int mode_Level = 0; // of the last start of a level
    static bool isUseOldReport() { return useReportType != UseReportType::NewReport; }
    static bool isUseNewReport() { return useReportType != UseReportType::OldReport; }

    // The game and its mode
    void InitReportManager(); // hears of pauses and of the game's end
    void StartMineGame();
    void StartGameModel(GameFrame::MineGameModel model);
    void StartGameModel(const std::string& name);
    void ReportGameStartTimes();
    void ReportGamePlayTime(int seconds) {} // of a game that counts for itself; the timers here have reported it

    // Old form
    void ReportEvent(const std::string& key, const std::string& label, int count);
    void OnEvenToOnlyOnce(const std::string& event_id, const std::string& label, int n = 1);
    void StartLevel(int LevelId);
    void OverLevel(int LevelId, bool IsSuccess);
    void ReportVideo(const std::string& videFlag); // watched to its end
    void TrackVideo(int type) { TrackVideoStatic(type); }

    // Levels, in both forms. LevelId, if there is one, labels the old ones when the record has no level.
    void NewReportGameStart(Ptr<JsonProperties::game_start> record, std::optional<int> LevelId);
    void NewReportGameComplete(Ptr<JsonProperties::game_complete> record, std::optional<int> LevelId);
    void NewReportGameFail(Ptr<JsonProperties::game_fail> record, std::optional<int> LevelId);
    void NewReportGameProgress(Ptr<JsonProperties::game_progress> record);
    void NewReportGameFoul(Ptr<JsonProperties::game_foul> record);
    void NewReportGameRevive(Ptr<JsonProperties::game_revive> record);
    void NewReportGameDraw(Ptr<JsonProperties::game_draw> record);
    void NewReportGamePause(Ptr<JsonProperties::game_pause> record);
    void NewReportGameContinue(Ptr<JsonProperties::game_continue> record);
    void NewReportGameSkip(Ptr<JsonProperties::game_skip> record);
    void NewReportGameQuit() { m_levelReport.Quit(); }
    int lvTimes() const { return m_levelReport.TotalTime(); }

    // New form. An event's callers share one record, unless they ask for a new one: fill it and report it at once.
    template <class T> Ptr<T> GetNewReportJsonData(bool ClearProperties, bool IsNew) {
        return GetRecord(T::TypeInfo(), ClearProperties, IsNew).template As<T>();
    }
    void NewReport_(const Ptr<Record>& record); // any event without an operation of its own, under the present mode
    void NewReportCustomize(const Ptr<Record>& record) { OnNewEvent(*record); } // as it was filled
    // For the attribution of installs, whatever the form of the others. T is derived from AFReportBaseData.
    template <class T> void ReportAttEvent(T record) {
        const bool isMarked = std::exchange(record.att, true);
        ReportAttEvent(std::string(T::TypeInfo().Name()), GameFrame::PlatformJson::Write(record), isMarked);
    }
    // By names. The event takes the way that is its own.
    void Report(const std::string& event, const ReportProperties& properties);

    void NewReportVideoUnable(const std::string& video_name) { ReportVideoEvent("video_unable", video_name); }
    void NewReportVideoNoAds(const std::string& video_name) { ReportVideoEvent("video_noAds", video_name); }
    void NewReportVideoShow(const std::string& video_name, const std::string& param1, const std::string& param2) {
        ReportVideoEvent("video_show", video_name, param1, param2);
    }
    void NewReportVideoClick(const std::string& video_name, const std::string& param1, const std::string& param2) {
        ReportVideoEvent("video_click", video_name, param1, param2);
    }
    void NewReportVideoSuccess(const std::string& video_name, const std::string& param1, const std::string& param2) {
        ReportVideoEvent("video_success", video_name, param1, param2);
    }
    void NewReportVideoFail(const std::string& video_name, const std::string& param1, const std::string& param2) {
        ReportVideoEvent("video_fail", video_name, param1, param2);
    }
    void NewReportVideoPlay(const std::string& video_name, const std::string& param1, const std::string& param2) {
        ReportVideoEvent("video_play", video_name, param1, param2);
    }
    // The modes and the duration are not reported.
    void NewReportOpenUI(const std::string& UIName, const std::string& UImode, const std::string& LastUIName,
                         const std::string& LastUIMode);
    void NewReportCloseUI(const std::string& UIName, int _duration, const std::string& UImode);
    void NewReportSkinUnlock(const Ptr<JsonProperties::skin_unlock>& record) { OnNewEvent(*record); }
    void NewReportSkinUse(const Ptr<JsonProperties::skin_use>& record) { OnNewEvent(*record); }
    void NewReportPayShow(const std::vector<Ptr<JsonProperties::pay_show>>& records);
    void NewReoirtPayClick_WebGL(const std::string& sku);
    void ReportGMToolOpen() { ReportActivity("gmtool_open"); }
    void ReportGMLogOpen() { ReportActivity("gmtool_showlog"); }
    void ReportGetDType() { ReportActivity("GetDomain_illegal"); }
    void ReportLoginUserIDChange(const std::string& preUserId, const std::string& userId);
    void Reportclient_error(int errorId, const std::string& errorMsg);
    void ReportSaveUserData(const std::string& Info);
    void ReportGameNetInfo(int netType, const std::string& url, const std::string& result, int errorCode,
                           const std::string& errorMsg, int time); // every ten seconds at most

    using ReportBridge::OnNewEvent;
    using ReportBridge::OnNewEventOnlyOnce;
    void OnNewEvent(const Record& record);
    void OnNewEventOnlyOnce(const Record& record);
    // Once only, too, on a platform that doesn't remember what it was sent
    void ReportOnce(const std::string& eventId, const std::string& jsonProperties);

    void OnCreate() override;
    void OnUpdate() override;
    void OnGameStartsAgain() override { InitReportManager(); }

private:
    Ptr<Record> GetRecord(const Type& type, bool ClearProperties, bool IsNew);
    void ReportVideoEvent(const std::string& event, const std::string& video_name, const std::string& param1 = "",
                          const std::string& param2 = "");
    void ReportActivity(const std::string& name);
    void ReportAttEvent(const std::string& key, const std::string& json, bool isMarked);
    void ReportMoment(const std::string& inGame, const std::string& inMode);
    void ReportLevel(const std::string& everyTime, const std::string& firstTime, int level);
    void ReportPlayTime(const std::string& event_id, const std::string& label, int seconds);
    void OnGameFocus(const Args& arguments);
    void OnNewGamePause(const Args& arguments);
    void OnMineGameExitLogic(const Args& arguments);

    std::map<std::string_view, Ptr<Record>> dicJsonData; // the shared records, by event
    LevelReportTracker m_levelReport{*this};
    std::optional<Timer> gameTimer, modeTimer;
    double netReportWeekTime = 0; // no report of the net before it
};

} // namespace VexSDK
