#include "engine/widgets/widgets.h"
#include "kernel/saving/global_data.h"
#include "sdk/appinfo/idfa_entry.h"
#include "sdk/appinfo/permission_mgr.h"
#include "sdk/core/cash_data.h"
#include "sdk/core/timer.h"
#include "sdk/core/util.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_test.h"

namespace VexSDK {

using namespace GameFrame;
using testing::ElementsAre;

TEST_F(SdkTest, AnswersReadAsTexts) {
    const Answer answer =
        Util::DataParse(R"({"code":1,"name":"a","isOpen":true,"none":null,"size":"5000000000","result":0.0})");
    EXPECT_EQ(answer.Int("code"), 1);
    EXPECT_EQ(answer["isOpen"], "True");
    EXPECT_EQ(answer["result"], "0");
    EXPECT_EQ(answer["none"] + answer["missing"], "");
    EXPECT_EQ(answer.Int("name", 2), 2);
    EXPECT_EQ(answer.Long("size"), 5000000000);
    for (auto* text : {"", "[1]", "3", "{broken"}) EXPECT_TRUE(Util::DataParse(text).isNull) << text;
    const auto list = Util::DataParses(R"([{"a":1},5,{}])");
    ASSERT_EQ(list.size(), 3);
    EXPECT_THAT((std::vector{list[0].isNull, list[1].isNull, list[2].isNull}), ElementsAre(false, true, false));

    Util::DataParse(R"({"password":"pepper","userId":"1"})", Util::Content::Personal);
    EXPECT_EQ(CountLogged("pepper"), 0);
    EXPECT_EQ(CountLogged("[password,userId]"), 1);
}

TEST_F(SdkTest, UserTextsHaveAFormOfTheirOwn) {
    const auto user = Util::ResolveUserInfo("{userId=12, nickName=a=b, x, userId=13}");
    ASSERT_TRUE(user);
    EXPECT_EQ(user->userId, "12");
    EXPECT_EQ(user->nickName, "a=b");
    EXPECT_EQ(user->email, "");
}

TEST_F(SdkTest, ABrokenListOfOwnedProductsIsKeptAside) {
    const std::string path = GamePath::Instance().UserDataPath + "Velmira2IapCommodity.txt";
    EXPECT_TRUE(Util::ReadCommodityInfo().empty());
    Util::SaveCommodityInfo({{"prop.1", "0", 2, ""}});
    ASSERT_EQ(Util::ReadCommodityInfo().size(), 1);
    EXPECT_EQ(Util::ReadCommodityInfo()[0].GameKey, "prop.1");

    const std::string whole = *FileManager::Instance().ReadFileBytes(path);
    const std::string broken = whole.substr(0, whole.size() / 2);
    FileManager::Instance().SaveFileBytes(path, broken);
    EXPECT_TRUE(Util::ReadCommodityInfo().empty());
    Util::SaveCommodityInfo({});
    int kept = 0;
    for (auto& file : std::filesystem::directory_iterator(GamePath::Instance().UserDataPath))
        kept += FileManager::Instance().ReadFileBytes(file.path()) == broken;
    EXPECT_EQ(kept, 1);
}

TEST_F(SdkTest, ATimerReportsWholeSecondsAndLeavesOutLongFrames) {
    std::vector<std::pair<int, int>> steps;
    Timer timer([&](int step, int total) { steps.emplace_back(step, total); });
    auto run = [&](double seconds, double frame = 0.2) {
        for (double t = 0; t < seconds - 1e-6; t += frame) {
            Time::Advance(frame);
            timer.Update();
        }
    };
    timer.Start();
    run(10.6);
    timer.Pause();
    run(5);
    timer.Continue();
    run(3, 1.5);
    run(30.2);
    timer.Stop();
    timer.Stop();
    EXPECT_THAT(steps, ElementsAre(std::pair(10, 10), std::pair(30, 40)));
}

TEST_F(SdkTest, AnUnreadableThresholdFallsBackToTheLastGoodOne) {
    UserDataPrefs::OnInit();
    struct Case {
        const char *parameter, *stored;
        int visits;
        float seconds;
        const char* after;
    };
    for (auto& [parameter, stored, visits, seconds, after] :
         {Case{"3_120", "", 3, 120, "3_120"}, Case{"3_abc", "2_30", 2, 30, "2_30"}, Case{"3_abc", "", 1, 0, ""},
          Case{"3", "rubbish", 1, 0, ""}, Case{"", "2_30", 1, 0, "2_30"}}) {
        host->answers["getOnlineConfigParams"] = parameter;
        GlobalData::SetNoticeTouchtime(stored);
        GlobalData::SetNoticeCount(0);
        PermissionMgr::ClearPermissions();
        PermissionMgr::DefineRequestPermission(PermissionType::Push);
        if (visits > 1) PermissionMgr::TriggerPermissionRequest(visits - 1, 1000);
        if (seconds > 0) PermissionMgr::TriggerPermissionRequest(100, seconds - 1);
        EXPECT_EQ(GlobalData::NoticeCount(), 0) << parameter;
        PermissionMgr::TriggerPermissionRequest(visits, seconds);
        EXPECT_EQ(GlobalData::NoticeCount(), 1) << parameter;
        EXPECT_EQ(GlobalData::NoticeTouchtime(), after) << parameter;
    }
    PermissionMgr::ClearPermissions();
}

TEST_F(SdkTest, TheRewardForTrackingIsGivenOnceAndForGood) {
    struct Tracking : ISDK {
        int state = 0;
        int GetATTrackStateStatic() override { return state; }
    };
    UserDataPrefs::OnInit();
    AppSetting::EPlatformType = EReleasePlatform::RPWebGL_DY;
    const auto platform = std::make_shared<Tracking>();
    VexSDKManager::Instance()->SetOtherPlatformSdk(platform);
    auto see = [&](int state) {
        platform->state = state;
        return IDFAHelper::RefreshIDFAState();
    };
    const auto panel = SceneObject::Create("panel");
    const auto entry = panel->AddComponent<IDFAMono>();
    entry->btnOpenIDFA = SceneObject::Create("open", panel)->AddComponent<Button>();
    entry->btnReceiveAward = SceneObject::Create("award", panel)->AddComponent<Button>();
    entry->objReceiveTips = SceneObject::Create("tips", panel);
    int rewards = 0;
    entry->ReceiveAwardCallBack = [&] { ++rewards; };
    RunFrames(2);
    EXPECT_TRUE(entry->btnOpenIDFA->sceneObject->IsActive());
    platform->state = 1; // the player allows it in the device's settings
    RunFrames(70);
    EXPECT_EQ(rewards, 1);
    EXPECT_TRUE(entry->objReceiveTips->IsActive());
    EXPECT_EQ(see(0), IDFAEnterState::ReceiveAward);
    EXPECT_EQ(see(2), IDFAEnterState::NoIDFA);
    GlobalData::SetIDFAReceiveAward(0);
    EXPECT_EQ(see(1), IDFAEnterState::NoReceiveAward);
    EXPECT_EQ(see(-1), IDFAEnterState::NoOpenIDFA);
}

TEST_F(SdkTest, TheDevicesIdIsMadeOnceAndBrokenFilesChangeNothing) {
    CashDataUtility::SDKCashData = {};
    CashDataUtility::SDKGlobalCashData = {};
    CashDataUtility::LoadCashData();
    const auto id = CashDataUtility::SDKGlobalCashData.dev_id;
    ASSERT_TRUE(id);
    CashDataUtility::SaveGlobalCashData();
    CashDataUtility::SDKGlobalCashData = {};
    const std::string file = GamePath::Instance().UserDataPath + "Velmira2CashData.txt";
    FileManager::Instance().SaveFile(file, "{\"RemoveAdsState\":1");
    CashDataUtility::LoadCashData();
    EXPECT_EQ(CashDataUtility::SDKGlobalCashData.dev_id, id);
    EXPECT_EQ(CashDataUtility::SDKCashData.RemoveAdsState, 0);
    EXPECT_TRUE(FileManager::Instance().IsFileExists(file + ".unreadable")); // not written over
}

} // namespace VexSDK
