#include "engine/widgets/pointer.h"
#include "kernel/saving/global_data.h"
#include "services/ads_test.h"
#include "services/app_user_manager.h"

namespace VexSDK {

using testing::ElementsAre;
using testing::IsEmpty;

class Ads : public AdsTest {
protected:
    void SetUp() override {
        AdsTest::SetUp();
        Wait(5);
        host->Take();
    }

    void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) RunFrame(0.1);
    }
    void Post(const std::string& message, const std::string& text) {
        Host::Post(message, text);
        RunFrame(0.02);
    }
    // Its answers are written down with the asker's name.
    void Ask(const std::string& who) {
        ads->ShowVide(2, [this, who](const std::string& flag, bool success) {
            answers.push_back(who + " " + flag + (success ? " watched" : " failed"));
        });
    }

    std::vector<std::string> answers;
};

TEST_F(Ads, AVideoAnswersOnceToTheOneWhoAsked) {
    Ask("first");
    Wait(1);
    Ask("too soon");
    Wait(1);
    EXPECT_THAT(host->Take("showVideoStatic"), ElementsAre("showVideoStatic(2)"));
    EXPECT_TRUE(GameFrame::GlobalData::IsLookVideo);
    const std::string watched = R"({"videoFlag":"2","result":"0"})";
    Post("afterVideo", watched);
    EXPECT_FALSE(GameFrame::GlobalData::IsLookVideo);
    Post("afterVideo", watched);
    Wait(3);
    Ask("second");
    Post("afterVideo", watched); // again, before the second one is shown
    Wait(1);
    Post("afterVideo", R"({"videoFlag":"1","result":"0"})"); // to another button's
    EXPECT_TRUE(GameFrame::GlobalData::IsLookVideo);
    EXPECT_THAT(answers, ElementsAre("first 2 watched"));
    Post("afterVideo", watched);
    EXPECT_THAT(answers, ElementsAre("first 2 watched", "second 2 watched"));
    Wait(5);
    Ask("third");
    Wait(1);
    Post("afterVideo", R"({"result":"0"})"); // this host names none
    EXPECT_EQ(answers.back(), "third  watched");
}

TEST_F(Ads, AVideoThatWasNotWatchedFails) {
    for (const std::string text : {R"({"videoFlag":"2","result":"1"})", R"({"videoFlag":"2"})", "no JSON", ""}) {
        Ask("a");
        Wait(4.5);
        Post("afterVideo", text);
    }
    EXPECT_THAT(answers, ElementsAre("a 2 failed", "a 2 failed", "a  failed", "a  failed"));
}

TEST_F(Ads, AVideoThatTheHostForgotFailsWithTheNext) {
    Ask("forgotten");
    Wait(5);
    EXPECT_THAT(answers, IsEmpty());
    Ask("next");
    Wait(1);
    Post("afterVideo", R"({"videoFlag":"2","result":"0"})");
    EXPECT_THAT(answers, ElementsAre("forgotten  failed", "next 2 watched"));
}

TEST_F(Ads, AFullScreenAdComesAfterItsTimeAndStopsTheGame) {
    const auto events = SceneObject::Create("events");
    events->AddComponent<EventSystem>();
    host->answers["isInterstitialReadyStatic"] = true;
    ads->SetFirstInterstTimes(120);
    host->answers["getDurationTimeStatic"] = 60;
    ads->ShowInterstNew("Velmira2", true);
    EXPECT_THAT(host->Take("showInterstitial"), IsEmpty());

    host->answers["getDurationTimeStatic"] = 120;
    ads->ShowInterstNew("Velmira2", true);
    EXPECT_EQ(host->Take("showInterstitial").size(), 1u);
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_FALSE(events->IsActive());
    Wait(0.7);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(events->IsActive());
}

TEST_F(Ads, BoughtAwayAdsStayAway) {
    ads->SetRemoveAds_M();
    host->Take();
    CashDataUtility::SDKCashData = {};
    CashDataUtility::LoadCashData();
    ads->ShowBanner(1, true);
    ads->ShowInterstNew("Velmira2", true);
    EXPECT_THAT(host->Take("show"), IsEmpty());
    ads->SetRestoreAdsStatic_Override();
    ads->ShowBanner(1, true);
    EXPECT_THAT(host->Take("show"), ElementsAre("showBannerStatic(1, True)"));
}

TEST_F(Ads, TheServerIsUsedWhileItTakesTheLogin) {
    ILoginProcedure::accountType = AccountType::Tourist;
    auto answer = [](int code) {
        GameFrame::MsgDispatcher::SendMessage("GF_HttpServerErrorCode", {code, "text"});
        return AppUserManager::IsUseServer();
    };
    EXPECT_TRUE(answer(1005));
    EXPECT_FALSE(answer(1019));
    ILoginProcedure::accountType = AccountType::None;
    ILoginProcedure::IsLoginInvalid = false;
}

} // namespace VexSDK
