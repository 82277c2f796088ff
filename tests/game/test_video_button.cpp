#include "engine/frame.h"
#include "game/video_button.h"
#include "game_test.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;
using GameFrame::Tools::UIVideoBtn;

class VideoButtons : public GameTest {
protected:
    struct Bridge : Host {
        bool isVideoReady = true;
        std::vector<std::string> reports;
        bool GetSDKOpenFunctionState(SDKOpenFunction function, bool) override {
            return function != SDKOpenFunction::VideoIsReady || isVideoReady;
        }
        void Report(const std::string& event, const ReportProperties&) override { reports.push_back(event); }
        void ReportEvent(const std::string& key, const std::string& label, int) override {
            reports.push_back(key + "=" + label);
        }
    };
    struct Ads : AccountServices {
        std::function<void(bool)> completed;
        bool IsVideoReady() override { return true; }
        void ShowVide(int, std::function<void(bool)> action) override { completed = std::move(action); }
    };

    void SetUp() override {
        GameTest::SetUp();
        before = &Services::Account();
        Services::Install<AccountServices>(&ads);
        Services::Install<SdkServices>(&bridge);
        texts["VideoBtnConfig"] = R"({"Datas":[{"id":0,"showType":2,"AudioId":-1,"ReportLable":"gift"},
            {"id":1,"showType":2,"AudioId":-1},{"id":2,"showType":0,"AudioId":-1}]})";
        VideoBtnManager::InvalidateVideoBtnData();
    }
    void TearDown() override {
        Services::Install(before);
        VideoBtnManager::InvalidateVideoBtnData();
        GameTest::TearDown();
    }

    Ref<UIVideoBtn> Create(int id) {
        auto button = SceneObject::Create("video")->AddComponent<UIVideoBtn>();
        if (id != 0) button->ResetVideoBtnData(id);
        button->SetButtonState(BtnState::Active);
        button->AddVideoPlayCallBack([this](bool isWatched) { results.push_back(isWatched); });
        bridge.reports.clear();
        return button;
    }
    static void Tap(Ref<UIVideoBtn> button) {
        PointerEvent event;
        button->OnPointerClick(event);
    }

    Bridge bridge;
    Ads ads;
    AccountServices* before = nullptr;
    std::vector<bool> results;
};

TEST_F(VideoButtons, OneVideoInFiveSecondsForAllAndTheRewardOnceItWasWatched) {
    RunFrame(10); // the last test's video is over
    auto first = Create(1), second = Create(0);
    Tap(first);
    EXPECT_EQ(bridge.reports, (std::vector<std::string>{"video_click", "video_play"}));
    RunFrame(3);
    Tap(second);
    EXPECT_EQ(bridge.reports.size(), 2u);
    EXPECT_EQ(CountLogged("目前正处于视频播放CD中:2"), 1);

    ads.completed(true);
    EXPECT_EQ(results, std::vector{true});
    bridge.reports.clear();
    RunFrame(3);
    Tap(second);
    SceneObject::DestroyNow(second->sceneObject);
    ads.completed(true); // reported, although nobody is there to be rewarded
    EXPECT_EQ(bridge.reports, (std::vector<std::string>{"video_click", "video_play", "video_success",
                                                        "videoreward=Velmira2", "videoreward_Velmira2=gift"}));
    EXPECT_EQ(results.size(), 1u);
}

TEST_F(VideoButtons, ShowThemselvesOnlyWithARowAndAVideo) {
    EXPECT_FALSE(Create(99)->sceneObject->IsActive());
    auto button = Create(2);
    bridge.isVideoReady = false;
    EXPECT_FALSE(button->CheckCanShowVideo());
    EXPECT_FALSE(button->sceneObject->IsActive());
    EXPECT_EQ(button->ButtonState(), BtnState::ActiveNotClick);
    bridge.isVideoReady = true;
    EXPECT_TRUE(button->CheckCanShowVideo());
    EXPECT_TRUE(button->sceneObject->IsActive());
}

} // namespace
} // namespace Velmira2
