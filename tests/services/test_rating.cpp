#include "kernel/saving/global_data.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_services.h"
#include "sdk/sdk_test.h"
#include "services/app_user_manager.h"

namespace VexSDK {
namespace {

using GameFrame::GlobalData;

// When the player is asked for a rating.
class Rating : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        static auto* const sdk = [] {
            auto*& installed = GameFrame::Services::Installed<GameFrame::SdkServices>();
            auto* const before = installed;
            InstallSdk();
            return std::exchange(installed, before);
        }();
        Install(sdk);
        host->answers["getNetworkingStateStatic"] = 1;
        host->answers["isShowEvaluate"] = true;
        GameFrame::UserDataPrefs::OnInit();
        VexSDKManager::InitSDK();
    }
    static bool MayAsk() { return AppUserManager::Instance->IsCanShowEvaluate(); }
};

TEST_F(Rating, IsAskedForOnceADayAndNeverAfterAnAnswer) {
    EXPECT_TRUE(MayAsk());
    GlobalData::SetLastShowEvaluateUIDay(GlobalData::Day());
    EXPECT_FALSE(MayAsk());
    host->answers["getDaysByFirstLaunch"] = 1;
    EXPECT_TRUE(MayAsk());
    GlobalData::SetIsShowEvaluate(1);
    EXPECT_FALSE(MayAsk());
}

TEST_F(Rating, IsLeftAloneWhereItMakesNoSense) {
    host->answers["getNetworkingStateStatic"] = 0;
    EXPECT_FALSE(MayAsk());
    host->answers["getNetworkingStateStatic"] = 1;
    host->answers["getOnlineConfigParams(pingjia2020)"] = std::string("0");
    EXPECT_FALSE(MayAsk());
    host->answers["getOnlineConfigParams(pingjia2020)"] = std::string("2.5");
    AppUserManager::Instance->SetFirstEvaluateTimes(600);
    host->answers["getDurationTimeStatic"] = 599;
    EXPECT_FALSE(MayAsk());
    host->answers["getDurationTimeStatic"] = 600;
    EXPECT_TRUE(MayAsk());
}

TEST_F(Rating, ARewardFollowsTheFormOnce) {
    struct Reward : Evaluate::IDriveEvaluateProcedure {
        std::vector<std::string> said;
        void OpenDirveEvaluateUI() override { said.push_back("open"); }
        void SendReward() override { said.push_back("reward"); }
        void CloseDirveEvaluateUI() override { said.push_back("close"); }
    };
    host->answers["getOrganicInstallStatic"] = 1;
    host->answers["getOnlineConfigParams(pingjia2020)"] = std::string("3.5");
    const auto reward = std::make_shared<Reward>();
    auto& user = *AppUserManager::Instance;
    user.SetDriveEvaluateProcedure(reward);
    EXPECT_TRUE(MayAsk());
    for (int taps = 0; taps < 2; ++taps) user.DriveEvaluateUserChoise(5);
    for (int i = 0; i < 60; ++i) RunFrame(0.1);
    EXPECT_THAT(reward->said, testing::ElementsAre("open", "close", "reward"));
    EXPECT_FALSE(MayAsk());
}

} // namespace
} // namespace VexSDK
