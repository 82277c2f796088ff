#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "engine/widgets/widgets.h"
#include "host/stand_in.h"
#include "resources/resources_test.h"
#include "sdk/core/bridge.h"

namespace VexSDK {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// What the stand-in draws itself, pressed as a player does.
class SurfacesTest : public GameFrame::ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        const std::string text = "<Text/>", button = "<Button/><node name='Caption'><Text/></node>";
        auto node = [](const std::string& name, const std::string& inner) {
            return "<node name='" + name + "'>" + inner + "</node>";
        };
        std::ofstream(content / "builtin.zip", std::ios::binary)
            << Zip({{"UI/HostAd.prefab",
                     node("HostAd", node("Label", text) + node("Seconds", text) + node("BtnClose", button))},
                    {"UI/HostQuestion.prefab",
                     node("HostQuestion", node("Question", text) + node("BtnYes", button) + node("BtnNo", button))}});
        Host::InstallStandIn();
        Host::SetReceiver([this](auto& name, auto& message) { messages.push_back(name + message); });
    }
    void TearDown() override {
        Host::Install(nullptr);
        RunFrame(0); // brings what was posted last
        Host::SetReceiver(nullptr);
        ResourcesTest::TearDown();
    }
    static void Press(const char* name) { SceneObject::Find(name)->GetComponent<Button>()->Press(); }
    static void Answer(const char* name) { // once it has been read
        RunFrame(0.6);
        Press(name);
    }
    std::vector<std::string> After(double seconds) {
        messages.clear();
        for (double t = 0; t < seconds; t += 0.1) RunFrame(0.1);
        return messages;
    }
    std::vector<std::string> messages;
};

} // namespace

TEST_F(SurfacesTest, AVideoEndsInOneAnswerWhateverThePlayerDoes) {
    Time::SetScale(0);
    AdsBridge::ShowVideoStatic(1);
    EXPECT_FALSE(AdsBridge::IsVideoReadyStatic());
    EXPECT_THAT(After(4), ElementsAre(R"(setVideoButtonStatus{"status":"1"})"));
    EXPECT_EQ(SceneObject::Find("Seconds")->GetComponent<Text>()->text, "1");
    EXPECT_THAT(After(2),
                ElementsAre(R"(afterVideo{"videoFlag":"1","result":"0"})", R"(setVideoButtonStatus{"status":"2"})"));
    EXPECT_FALSE(SceneObject::Find("HostAd"));

    AdsBridge::ShowVideoStatic(2);
    After(1);
    Press("BtnClose");
    EXPECT_THAT(After(6),
                ElementsAre(R"(afterVideo{"videoFlag":"2","result":"1"})", R"(setVideoButtonStatus{"status":"2"})"));
}

TEST_F(SurfacesTest, NothingIsBoughtWithoutAYes) {
    IapBridge::NewOrderInfoByGameStatic("prop.1", "");
    Answer("BtnNo");
    EXPECT_THAT(After(1), ElementsAre(R"(startNewOrderCallback{"orderId":""})"));
    EXPECT_FALSE(IapBridge::HasUnFinishOrderStatic("prop.1"));
    IapBridge::NewOrderInfoByGameStatic("prop.1", "");
    for (int i = 0; i < 4; ++i) { // who hammers on the price hasn't read the question
        Press("BtnYes");
        EXPECT_THAT(After(0.3), IsEmpty());
    }
    Answer("BtnYes");
    EXPECT_THAT(After(1),
                ElementsAre(testing::StartsWith("startNewOrderCallback"), testing::StartsWith("platSucceedCallback")));
    EXPECT_TRUE(IapBridge::HasUnFinishOrderStatic("prop.1"));
}

TEST_F(SurfacesTest, TheBackKeyAsksAndTakesTheQuestionBack) {
    for (const bool byKey : {true, false}) {
        ToolBridge::ShowExitDialog();
        EXPECT_TRUE(SceneObject::Find("HostQuestion"));
        byKey ? ToolBridge::ShowExitDialog() : Answer("BtnNo");
        RunFrame(0);
        EXPECT_FALSE(SceneObject::Find("HostQuestion"));
    }
}

TEST_F(SurfacesTest, AWideWindowShowsTheWholeQuestion) {
    const Vec2 window = std::exchange(Application::Get().screen, {1280, 720});
    ToolBridge::ShowExitDialog();
    RunFrame(0);
    const Rect screen = SceneObject::Find("HostScreen")->GetRect();
    EXPECT_FLOAT_EQ(screen.height, 1920);
    EXPECT_GT(screen.width, 1920);
    Application::Get().screen = window;
}

} // namespace VexSDK
