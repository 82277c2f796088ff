#include "game/base/video_button.h"
#include "game_test.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;
using GameFrame::Tools::UIVideoBtn;
using testing::ElementsAre;
using testing::StartsWith;

class VideoButtons : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        host->answers["isShowVideoStatic"] = host->answers["isVideoReadyStatic"] = true;
        texts["VideoBtnConfig"] = R"({"Datas":[{"id":0,"showType":2,"AudioId":-1,"ReportLable":"gift"},
            {"id":1,"showType":2,"AudioId":-1},{"id":2,"showType":0,"AudioId":-1}]})";
        VideoBtnManager::InvalidateVideoBtnData();
    }
    void TearDown() override {
        VideoBtnManager::InvalidateVideoBtnData();
        GameTest::TearDown();
    }

    Ref<UIVideoBtn> Create(int id) {
        auto button = SceneObject::Create("video")->AddComponent<UIVideoBtn>();
        if (id != 0) button->ResetVideoBtnData(id);
        button->SetButtonState(BtnState::Active);
        button->AddVideoPlayCallBack([this](bool isWatched) { results.push_back(isWatched); });
        host->Take();
        return button;
    }
    static void Tap(Ref<UIVideoBtn> button) {
        PointerEvent event;
        button->OnPointerClick(event);
    }
    static void FinishVideo() {
        Host::Post("afterVideo", R"({"videoFlag":"0","result":"0"})");
        RunFrame(0.02);
    }
    std::vector<bool> results;
};

TEST_F(VideoButtons, OneVideoInFiveSecondsForAllAndTheRewardOnceItWasWatched) {
    RunFrame(10); // the last test's video is over
    auto first = Create(1), second = Create(0);
    Tap(first);
    EXPECT_THAT(host->Take("on"),
                ElementsAre(StartsWith("onNewEvent(video_click"), StartsWith("onNewEvent(video_play")));
    RunFrame(3);
    host->Take();
    Tap(second);
    EXPECT_THAT(host->Take("on"), ElementsAre());
    EXPECT_EQ(CountLogged("目前正处于视频播放CD中:2"), 1);

    FinishVideo();
    EXPECT_EQ(results, std::vector{true});
    RunFrame(3);
    host->Take();
    Tap(second);
    RunFrame(1);
    SceneObject::DestroyNow(second->sceneObject);
    FinishVideo(); // reported, although nobody is there to be rewarded
    EXPECT_THAT(host->Take("on"),
                ElementsAre(StartsWith("onNewEvent(video_click"), StartsWith("onNewEvent(video_play"),
                            StartsWith("onNewEvent(video_success"), "onEvent(videoreward, Velmira2, 1)",
                            "onEvent(videoreward_Velmira2, gift, 1)"));
    EXPECT_EQ(results.size(), 1u);
}

TEST_F(VideoButtons, ShowThemselvesOnlyWithARowAndAVideo) {
    EXPECT_FALSE(Create(99)->sceneObject->IsActive());
    auto button = Create(2);
    host->answers["isVideoReadyStatic"] = false;
    EXPECT_FALSE(button->CheckCanShowVideo());
    EXPECT_FALSE(button->sceneObject->IsActive());
    EXPECT_EQ(button->ButtonState(), BtnState::ActiveNotClick);
    host->answers["isVideoReadyStatic"] = true;
    EXPECT_TRUE(button->CheckCanShowVideo());
    EXPECT_TRUE(button->sceneObject->IsActive());
}

} // namespace
} // namespace Velmira2
