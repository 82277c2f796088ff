#include "sdk/analytics/report_helper.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/core/cash_data.h"
#include "sdk/sdk_test.h"

namespace VexSDK {

using namespace JsonProperties;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(AnalyticsRecord, WritesWhatHasAValueWithTheGameLast) {
    game_pause record;
    EXPECT_EQ(record.ToJson(), "");
    record.game_name = "G";
    record.mode_level = 0;
    record._duration = -5;
    record.activity_name = "a \"quoted\" \\ text\n";
    record.mode_name = "";
    EXPECT_EQ(record.ToJson(),
              R"({"mode_level":0,"activity_name":"a \"quoted\" \\ text\n","_duration":-5,"game_name":"G"})");
    record.ClearProperties();
    EXPECT_EQ(record.ToJson(), R"({"game_name":"G"})");
}

TEST(AnalyticsRecord, OfAnyKindAsTexts) {
    game_pause record;
    EXPECT_EQ(ReportHelper::ToNewReportJsonProperties(record), "{}");
    record.mode_level = 3;
    EXPECT_EQ(ReportHelper::ToNewReportJsonProperties(record), R"({"mode_level":"3"})");
    EXPECT_EQ(ReportHelper::ToNewReportJsonProperties(GuideCashData{7, 0}), R"({"guideId":"7","count":"0"})");
}

class Analytics : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        AppSetting::SetMineGameName("G");
        AppSetting::mineGameModelName = "None";
        ReportManager::useReportType = UseReportType::ALL;
        CashDataUtility::SDKGlobalCashData = {};
        reports = SceneObject::Create("reports")->AddComponent<ReportManager>();
    }

    void Play(int seconds) {
        for (int i = 0; i < seconds * 2; ++i) RunFrame(0.5);
    }
    void EnterLevels() {
        reports->StartGameModel("LevelModel");
        host->Take();
    }
    Ptr<game_start> Level(int level) {
        auto record = reports->GetNewReportJsonData<game_start>(true, false);
        record->mode_level = level;
        return record;
    }
    void Start(int level) {
        reports->NewReportGameStart(Level(level), 0);
        host->Take();
    }
    void Progress() { reports->Report("game_progress", {}); }

    Ref<ReportManager> reports;
};

TEST_F(Analytics, StartOfALevelInBothForms) {
    EnterLevels();
    reports->NewReportGameStart(Level(3), 7);
    EXPECT_THAT(host->Take(),
                ElementsAre("onEvent(starttimes, G)", "onEvent(starttimes_G, LevelModel)",
                            "onEvent(levelstarttimes_G, 3)", "onEventOnlyOnce(levelFirststarttimes_G, 3, 1)",
                            R"(onNewEvent(game_start, {"mode_level":3,"mode_name":"LevelModel","game_name":"G"}))"));

    // Without a record's level the caller's counts.
    reports->NewReportGameStart(reports->GetNewReportJsonData<game_start>(true, false), 7);
    EXPECT_THAT(host->Take("onEvent(level"), ElementsAre("onEvent(levelstarttimes_G, 7)"));

    ReportManager::useReportType = UseReportType::OldReport;
    reports->NewReportGameStart(nullptr, 8);
    EXPECT_THAT(host->Take("onNewEvent"), IsEmpty());
}

TEST_F(Analytics, PlayTimeIsReportedInStepsBeforeTheEventThatEndsThem) {
    EnterLevels();
    Start(2);
    Play(40);
    reports->Report("game_complete", {{"mode_level", 2}});
    EXPECT_THAT(
        host->Take("onNewEvent"),
        ElementsAre(
            R"(onNewEvent(mode_gaming, {"mode_name":"LevelModel","_duration":30,"game_name":"G"}))",
            R"(onNewEvent(level_gaming, {"mode_level":2,"mode_name":"LevelModel","_duration":30,"game_name":"G"}))",
            R"(onNewEvent(level_gaming, {"mode_level":2,"mode_name":"LevelModel","_duration":10,"game_name":"G"}))",
            R"(onNewEvent(game_complete, {"mode_level":2,"mode_name":"LevelModel","_duration":40,"game_name":"G"}))"));
}

TEST_F(Analytics, ReportsOutOfOrderSendTheirReasonInstead) {
    auto refusals = [this] { return host->Take("onNewEvent(login_nethttperror"); };
    Progress();
    EXPECT_THAT(
        refusals(),
        ElementsAre(
            R"(onNewEvent(login_nethttperror, {"login_uid":"上报不合规：关卡未开始LvNoStart","game_name":"G"}))"));
    Start(1);
    Progress();
    EXPECT_THAT(refusals(), IsEmpty());
    reports->Report("game_revive", {});
    EXPECT_EQ(refusals().size(), 1u);
    reports->Report("game_fail", {});
    reports->Report("game_revive", {});
    Progress();
    EXPECT_THAT(refusals(), IsEmpty());
}

TEST_F(Analytics, ALevelRestsWhileTheApplicationDoes) {
    EnterLevels();
    Start(1);
    Play(5);
    auto send = [](const char* event, bool value) { GameFrame::MsgDispatcher::SendMessage(event, {value}); };
    auto events = [this] {
        auto calls = host->Take("onNewEvent(");
        for (auto& call : calls) call = call.substr(11, call.find(',') - 11);
        return calls;
    };
    send("GF_GameFocus", false);
    send("GF_NewGamePause", true);
    EXPECT_THAT(events(), ElementsAre("game_background", "mode_gaming", "level_gaming", "game_pause"));
    Play(60);
    send("GF_GameFocus", true);
    send("GF_NewGamePause", false);
    EXPECT_THAT(events(), ElementsAre("game_foreground", "game_continue"));
    EXPECT_EQ(reports->lvTimes(), 5);

    // A pause of the game's own outlasts them.
    reports->Report("game_pause", {});
    send("GF_NewGamePause", true);
    send("GF_NewGamePause", false);
    EXPECT_THAT(events(), ElementsAre("game_pause"));
}

TEST_F(Analytics, StartTellsOfTheGameBefore) {
    reports->StartMineGame();
    AppSetting::SetMineGameName("H");
    host->Take();
    reports->StartMineGame();
    EXPECT_THAT(host->Take("onNewEvent"),
                ElementsAre(R"(onNewEventOnlyOnce(start_first, {"game_total":2,"game_name":"H"}))",
                            R"(onNewEvent(start, {"game_name_last":"G","game_name":"H"}))"));
}

TEST_F(Analytics, APlatformWithoutMemoryIsToldOnce) {
    CashDataUtility::SDKCashData = {};
    for (int i = 0; i < 2; ++i) reports->ReportOnce("first", "{}");
    EXPECT_THAT(host->Take(), ElementsAre("onNewEvent(first, {})"));
}

TEST_F(Analytics, EventsByName) {
    EnterLevels();
    ReportManager::mode_Level = 4;
    reports->Report("activity_start", {{"mode_name", "mine"}, {"activity_name", "Christmas"}});
    reports->Report("activity_success", {{"game_name", "Child"}, {"mode_level", 2}});
    reports->Report("video_show", {{"video_name", "hair"}});
    reports->ReportGMLogOpen();
    EXPECT_THAT(
        host->Take(),
        ElementsAre(
            R"(onNewEvent(activity_start, {"mode_name":"LevelModel","activity_name":"Christmas","game_name":"G"}))",
            R"(onNewEvent(activity_success, {"mode_level":2,"mode_name":"LevelModel","game_name":"Child"}))",
            R"(onNewEvent(video_show, {"mode_level":4,"mode_name":"LevelModel","video_name":"hair","game_name":"G"}))",
            R"(onNewEvent(activity_start, {"activity_name":"gmtool_showlog","game_name":"G"}))"));
    reports->Report("game_foreground", {}); // the level's own tracker tells it
    reports->Report("no_such_event", {});
    EXPECT_THAT(host->Take(), IsEmpty());
    EXPECT_EQ(CountLogged("no_such_event"), 1);
}

struct af_login : AFReportBaseData {
    std::string way;
    RECORD_OF(af_login, AFReportBaseData, way)
};

TEST_F(Analytics, AttributionIsAlwaysMarkedAndAlwaysSent) {
    ReportManager::useReportType = UseReportType::OldReport;
    af_login record;
    record.att = false;
    record.way = "guest";
    reports->ReportAttEvent(record);
    EXPECT_THAT(host->Take(), ElementsAre(R"(onNewEvent(af_login, {"att":true,"way":"guest"}))"));
}

TEST_F(Analytics, NetReportsKeepTheirDistance) {
    auto report = [this](const std::string& url) {
        reports->ReportGameNetInfo(0, url, "1", 200, "", 15);
        return host->Take().size();
    };
    EXPECT_EQ(report("file:///a"), 0u);
    EXPECT_EQ(report("https://a"), 1u);
    Play(9);
    EXPECT_EQ(report("https://a"), 0u);
    Play(1);
    EXPECT_EQ(report("https://a"), 1u);
}

} // namespace VexSDK
