#include "engine/system/files.h"
#include "host/stand_in.h"
#include "sdk/core/bridge.h"
#include "sdk/sdk_test.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class StandInTest : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        Start("{}");
        Host::SetReceiver([this](auto& name, auto& text) { messages.push_back(name + text); });
    }
    void TearDown() override {
        Host::SetReceiver(nullptr);
        SdkTest::TearDown();
    }
    // As a new run of the program does.
    void Start(const std::string& settings) {
        ASSERT_TRUE(Files::Write(Application::Get().persistentData / "host.json", settings));
        Host::InstallStandIn();
    }
    std::vector<std::string> Messages() {
        messages.clear();
        RunFrame(0);
        return messages;
    }
    std::vector<std::string> messages;
};

} // namespace

TEST_F(StandInTest, EveryOperationIsKnown) {
#define NOTHING(type, name) type()
#define ASK(Bridge, How, Result, Name, ...)                                                                            \
    Bridge::Name(__VA_OPT__(SDK_SCAN(SDK_ONE(NOTHING, __VA_ARGS__))));                                                 \
    EXPECT_EQ(CountLogged("the host has no method"), 0) << #Name;
#define APP_INFO(...) ASK(AppInfoBridge, __VA_ARGS__)
#define ADS(...) ASK(AdsBridge, __VA_ARGS__)
#define REPORT(...) ASK(ReportBridge, __VA_ARGS__)
#define APP_USER(...) ASK(AppUserBridge, __VA_ARGS__)
#define TOOL(...) ASK(ToolBridge, __VA_ARGS__)
#define IAP(...) ASK(IapBridge, __VA_ARGS__)
#include "sdk/core/operations.inc"
    Messages(); // what was answered later
    Host::Current().Call("noSuchMethod", {});
    EXPECT_EQ(CountLogged("the host has no method noSuchMethod"), 1);
}

TEST_F(StandInTest, TheDevicesLanguageHasANumber) {
    const auto before = Application::Get().language;
    for (auto& [language, code] : std::map<std::string, int>{
             {"pt_BR.UTF-8", 13}, {"zh_TW", 2}, {"nn_NO", 15}, {"fi", 28}, {"fil_PH.UTF-8", 0}, {"C.UTF-8", 0}}) {
        Application::Get().language = language;
        EXPECT_EQ(AppInfoBridge::GetLocaleLanguageCode(), code) << language;
    }
    Application::Get().language = before;
}

TEST_F(StandInTest, SettingsChangeAnswersAndMessages) {
    Start(R"({
        // a comment
        "answers": {"getDesignModeStatic": "1", "getStartNum": [1], "getBannerSizeScale": 0.05, "getOnlineConfigParams": {"iOSpay": "1"}},
        "messages": {"afterVideo": {"result": "1"}, "checkTestModeCallback": null}
    })");
    EXPECT_EQ(AppInfoBridge::GetDesignModeStatic(), 1);
    EXPECT_EQ(CountLogged("host.json: an answer of getStartNum"), 1);
    EXPECT_FLOAT_EQ(AdsBridge::GetBannerSizeScale(1), 0.05f);
    EXPECT_EQ(AppInfoBridge::GetOnlineConfigParams("iOSpay"), "1");
    EXPECT_EQ(AppInfoBridge::GetOnlineConfigParams("EnShare"), "");
    AdsBridge::ShowVideoStatic(2);
    ToolBridge::CheckTestModeStatic();
    EXPECT_THAT(Messages(),
                ElementsAre(R"(afterVideo{"videoFlag":"2","result":"1"})", R"(setVideoButtonStatus{"status":"2"})"));

    Start("{broken");
    EXPECT_EQ(AppInfoBridge::GetDesignModeStatic(), 0);
    EXPECT_EQ(CountLogged("host.json in"), 1);
    Start(R"({"silent": true})");
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 0);
}

TEST_F(StandInTest, TellsOfANewWindowSizeOnce) {
    const Vec2 size = Application::ScreenSize();
    RunFrame(0);
    Application::Get().screen = {size.y, size.x};
    RunFrame(0);
    EXPECT_THAT(Messages(), ElementsAre("notifyScreenSizeChanged"));
    EXPECT_THAT(Messages(), ElementsAre());
    Application::Get().screen = size;
}

TEST_F(StandInTest, OnceOnlyEventsAreWrittenOnce) {
    for (int run = 0; run < 2; ++run) {
        Start("{}");
        ReportBridge::OnEvent("starttimes", "Velmira2");
        ReportBridge::OnEventOnlyOnce("levelFirst", "1", 1);
        ReportBridge::OnEventOnlyOnce("levelFirst", "2", 1); // each level has its own
        ReportBridge::OnNewEventOnlyOnce("start_first", R"({"game_total":1})");
        ReportBridge::OnNewEventOnlyOnce("start_first", R"({"game_total":2})");
    }
    const std::string events = *Files::Read(Application::Get().persistentData / "host/events.txt");
    auto count = [&](const std::string& id) {
        int found = 0;
        for (size_t at = 0; (at = events.find(id, at)) != std::string::npos; ++at) ++found;
        return found;
    };
    EXPECT_EQ(count("starttimes"), 2);
    EXPECT_EQ(count("levelFirst"), 2);
    EXPECT_EQ(count("start_first"), 1);
    EXPECT_THAT(events, HasSubstr(R"(2024-02-03 12:00:00  start_first  {"game_total":1})"));
}

TEST_F(StandInTest, ARunKnowsTheOnesBefore) {
    const std::string device = AppInfoBridge::GetDeviceId();
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 1);
    EXPECT_TRUE(AppInfoBridge::IsFirstStartVer());
    AdsBridge::SetRemoveAdsStatic();
    Time::Simulate(std::chrono::sys_days(std::chrono::year(2024) / 2 / 5));
    Start("{}");
    EXPECT_EQ(AppInfoBridge::GetDeviceId(), device);
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 2);
    EXPECT_FALSE(AppInfoBridge::IsFirstStartVer());
    EXPECT_EQ(ToolBridge::GetDaysByFirstLaunch(), 2);
    EXPECT_EQ(AdsBridge::GetRemoveAdsState(), 1);
}

// Paid, and the program ends before the game has delivered.
TEST_F(StandInTest, APaidOrderComesBackUntilItIsDelivered) {
    const std::string settings = R"({"messages": {"platSucceedCallback": null}})";
    Start(settings);
    IapBridge::NewOrderInfoByGameStatic("prop.1", "");
    ASSERT_EQ(Messages().size(), 1);
    const auto order = nlohmann::json::parse(messages[0].substr(messages[0].find('{')))["orderId"].get<std::string>();
    Time::Simulate(std::chrono::sys_days(std::chrono::year(2024) / 2 / 4));
    Start(settings);
    IapBridge::GetFailedOrdersByPlatStatic();
    EXPECT_THAT(Messages(), ElementsAre(HasSubstr(R"("orderNo":")" + order)));
    IapBridge::BuySuccessCallBackFormUserStatic(order);
    IapBridge::GetFailedOrdersByPlatStatic();
    IapBridge::StartRestoreStatic();
    EXPECT_THAT(Messages(), ElementsAre("getFailedOrdersByPlatCallback[]", HasSubstr("prop.1")));
}

} // namespace VexSDK
