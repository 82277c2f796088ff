#include "engine/device/agent.h"
#include "engine/widgets/input.h"
#include "engine/widgets/widgets.h"
#include "frames.h"
#include "presentation/sdk/video_btn_manager.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_test.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace VexSDK {

using namespace GameFrame;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct OtherPlatform : ISDK {
    int GetStartNum() override { return 7; }
};

class VideoButton : public Button, public IVexVideoBtn {
public:
    TYPE(VideoButton, Button)
    BtnState state = BtnState::Hide;
    void SetButtonState(BtnState to) override { state = to; }
    void VideoBtnShow(bool) override {}
};

} // namespace

TEST_F(SdkTest, ACallGoesNowhereOrToAnotherPlatformOrToTheHost) {
    host->answers["getStartNum"] = 3;
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 3);

    AppSetting::EPlatformType = EReleasePlatform::RPWebGL_DY;
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 3) << "the mode without a platform's object";
    VexSDKManager::Instance()->SetOtherPlatformSdk(std::make_shared<OtherPlatform>());
    host->Take();
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 7);
    EXPECT_TRUE(IapBridge::IsSupportPayStatic());
    EXPECT_EQ(AppInfoBridge::GetPackageName(), "");

    AppSetting::IsIgnoreSDK = true;
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 0);
    EXPECT_FALSE(IapBridge::IsSupportPayStatic());
    EXPECT_FALSE(ToolBridge::Copy2SystemDCIM("photo.png"));
    EXPECT_THAT(host->Take(), IsEmpty());
}

TEST_F(SdkTest, AHostThatFailsHasGivenNoAnswer) {
    struct Broken : Host::NativeHost {
        Host::Value Call(const std::string&, const Host::Values&) override { throw std::runtime_error("no method"); }
    };
    Host::Install(std::make_unique<Broken>());
    EXPECT_EQ(AppInfoBridge::GetStartNum(), 0);
    EXPECT_FALSE(ToolBridge::Copy2SystemDCIM("photo.png"));
    ToolBridge::ShowToast("a");
    EXPECT_EQ(CountLogged("no method"), 3);
}

TEST_F(SdkTest, AnAnswerOfAnotherKindIsTurnedIntoTheOneAskedFor) {
    const struct {
        Host::Value answer;
        int number;
        const char* text;
        bool truth;
        int errors;
    } cases[] = {{"12", 12, "12", true, 0},
                 {int64_t(1) << 40, INT_MAX, "1099511627776", true, 0},
                 {-1e20f, INT_MIN, "-1E+20", true, 0},
                 {true, 1, "", true, 1},
                 {"no", 0, "no", false, 2},
                 {Host::Texts{"1"}, 0, "", false, 3},
                 {{}, 0, "", false, 0}};
    for (auto& [answer, number, text, truth, errors] : cases) {
        host->answers = {{"getStartNum", answer}, {"getPackageName", answer}, {"isShowPolicy", answer}};
        log.clear();
        EXPECT_EQ(AppInfoBridge::GetStartNum(), number) << text;
        EXPECT_EQ(AppInfoBridge::GetPackageName(), text);
        EXPECT_EQ(ToolBridge::IsShowPolicy(), truth) << text;
        EXPECT_EQ(CountLogged("is of another kind"), errors) << text;
    }
}

TEST_F(SdkTest, CallsLeaveTheirLinesWithoutSecrets) {
    host->answers = {{"isAppInstalled", true}, {"serverLoginGetUserInfoStatic", "token-1"}};
    ToolBridge::VibrateStatic(200, 1);
    ToolBridge::IsAppInstalled(3);
    ToolBridge::GetKeyboardHeightStatic();
    ToolBridge::PlayEffect("a.ogg", false);
    AppUserBridge::ServerNoUiLoginAppStatic("5", "id-1", "password-1");
    AppUserBridge::ServerLoginGetUnionCodeStatic("5", "phone-1");
    AppUserBridge::ServerLoginGetUserInfoStatic();
    for (auto* line :
         {"调用安卓vibrateStatic: milliseconds[200]shakeLevel[1]", "调用安卓isAppInstalled:: id[3] 返回值为：[True]",
          "调用安卓getKeyboardHeightStatic::  返回值为：[0]", "调用安卓serverNoUiLoginAppStatic: atype[5]"})
        EXPECT_EQ(CountLogged(line), 1) << line;
    for (auto* never : {"playEffect", "id-1", "password-1", "phone-1", "token-1"})
        EXPECT_EQ(CountLogged(never), 0) << never;

    AppSetting::IsIgnoreSDK = true;
    ToolBridge::GetEffectsVolume();
    EXPECT_EQ(CountLogged("调用代理层getEffectsVolume: 结果为:[0]"), 1);
}

TEST_F(SdkTest, MessagesComeInOrderInALaterFrameAndUnknownOnesAreDropped) {
    Host::Post("showEngineGame", R"({"gameName":"too early"})");
    RunFrame(0);
    std::vector<std::string> games;
    VexSDKManager::Instance()->AdddStartGameAction([&](auto& name) {
        games.push_back(name);
        if (name == "A") Host::Post("showEngineGame", R"({"gameName":"C"})");
    });
    Host::Post("showEngineGame", R"({"gameName":"A"})");
    Host::Post("Shutdown");
    Host::Post("showEngineGame", "no JSON");
    EXPECT_THAT(games, IsEmpty());
    RunFrame(0);
    EXPECT_THAT(games, ElementsAre("A", ""));
    EXPECT_EQ(CountLogged("unknown message of the host: Shutdown"), 1);
    RunFrame(0);
    EXPECT_THAT(games, ElementsAre("A", "", "C"));
}

TEST_F(SdkTest, AHostThatAnswersNothingLeavesAGameThatGoesOn) {
    VexSDKManager::InitSDK();
    RunFrames(3);
    VexSDKManager::InitSDK();
    bool isReady = false, isTester = true;
    auto wait = [&]() -> Task<void> {
        isTester = co_await SDKToolManager::Instance->IsCanShowGM();
        isReady = true;
    };
    wait();
    RunFrames(11 * 60);
    EXPECT_TRUE(isReady);
    EXPECT_FALSE(isTester);
    const auto root = VexSDKManager::Instance();
    EXPECT_TRUE(root->GetSDKOpenFunctionState(SDKOpenFunction::DesignMode, false));
    EXPECT_FALSE(root->GetSDKOpenFunctionState(SDKOpenFunction::AdsVideo, false));
    EXPECT_EQ(SceneObject::Find("VexSDKManager")->GetComponents<SDKToolManager>().size(), 1);
}

TEST_F(SdkTest, ASwitchIsAskedOnceAndShowsItsButtons) {
    host->answers = {{"isShowVideoStatic", true}, {"isShowPolicy", true}};
    VexSDKManager::InitSDK();
    RunFrame(0);
    const auto root = VexSDKManager::Instance();
    auto button = [](const char* name) { return SceneObject::Create(name)->AddComponent<VideoButton>(); };
    const auto gone = button("gone"), video = button("video"), policy = button("policy"), feedback = button("feedback");
    root->BindFunctionBtn(SDKOpenFunction::AdsVideo, {gone, video});
    root->BindFunctionBtn(SDKOpenFunction::ShowPolicy, {policy});
    root->BindFunctionBtn(SDKOpenFunction::ShowFeedback, {feedback});
    EXPECT_TRUE(policy->sceneObject->IsActive());
    EXPECT_FALSE(feedback->sceneObject->IsActive());

    SceneObject::DestroyNow(gone->sceneObject);
    root->ChangeVideoBtnState(true);
    EXPECT_EQ(video->state, BtnState::Active);
    host->Take();
    policy->Press();
    EXPECT_TRUE(root->GetSDKOpenFunctionState(SDKOpenFunction::VideoIsReady, false));
    EXPECT_THAT(host->Take(), ElementsAre("gotoPrivacyPolicyStatic()"));
}

TEST_F(SdkTest, FiveTouchesAtTheEdgesWithinASecondChangeTheTestMode) {
    VexSDKManager::InitSDK();
    int changes = 0;
    MsgDispatcher::AddEventListener(GlobalEventType::AppChangeTestMode, [&](const Args&) { ++changes; });
    auto touch = [](std::initializer_list<float> heights) {
        for (const float y : heights) {
            Input::FingerDown(0, {100, y});
            RunFrames(2); // held down: it counts once
            Input::FingerUp(0, {100, y});
            RunFrames(2);
        }
    };
    const float top = Application::ScreenSize().y - 10;
    touch({top, 10, top, top, top / 2, 10});
    EXPECT_EQ(changes, 0);
    RunFrames(70);
    touch({10, 10, top, 10, 10});
    EXPECT_EQ(changes, 1);
}

TEST_F(SdkTest, ABrokenTableOfPacksDoesNotHoldUpTheStart) {
    const auto content = std::exchange(Application::Get().content, Application::Get().persistentData);
    struct Case {
        const char* json;
        GPAssetPackType type;
    };
    for (auto& [json, type] : {Case{"{broken", GPAssetPackType::Disable},
                               Case{R"([{"GameName":"G","GPAssetPackType":2},{"GameName":"G","GPAssetPackType":1}])",
                                    GPAssetPackType::FastFollow}}) {
        FileManager::Instance().SaveFile(Application::StreamingAssetsPath() + "/GADConfig", json);
        VexSDKManager::InitSDK();
        bool isOver = false;
        VexSDKManager::Instance()->StartRoutine([&]() -> Routine {
            co_await SDKToolManager::Instance->AwaitLoadGameInfo();
            isOver = true;
        });
        EXPECT_TRUE(RunFramesUntil([&] { return isOver; })) << json;
        EXPECT_EQ(SDKToolManager::Instance->GetGameAssetType("G"), type) << json;
        VexSDKManager::Instance()->Shutdown();
        RunFrame(0);
    }
    Application::Get().content = content;
}

TEST_F(SdkTest, ANewRootTakesTheClosedOnesPlaceAtOnce) {
    VexSDKManager::InitSDK();
    VexSDKManager::Instance()->Shutdown();
    EXPECT_FALSE(AppInfoManager::Instance);
    VexSDKManager::InitSDK();
    RunFrames(2);
    EXPECT_TRUE(AppInfoManager::Instance);
    bool isStarted = false;
    VexSDKManager::Instance()->AdddStartGameAction([&](auto&) { isStarted = true; });
    Host::Post("showEngineGame");
    RunFrame(0);
    EXPECT_TRUE(isStarted);
}

TEST_F(SdkTest, TheStoreIsReadOffTheChannelsName) {
    VexSDKManager::InitSDK();
    struct Case {
        const char* name;
        std::pair<int, int> market;
    };
    for (auto& [name, market] : {Case{"vivo3", {2, 3}}, Case{"xiaomi12", {3, 12}}, Case{"google_play", {5, 0}},
                                 Case{"vivooppo", {1, 0}}, Case{"OPPO", {0, 0}}, Case{"", {0, 0}}}) {
        host->answers["getAppChannel"] = name;
        EXPECT_EQ(AppInfoManager::Instance->GetAppChannel_Override(), market) << name;
    }
}

} // namespace VexSDK
