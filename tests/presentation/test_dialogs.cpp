#include "engine/widgets/widgets.h"
#include "presentation/screens/confirm_tips.h"
#include "presentation/screens/red_dot_module.h"
#include "presentation/screens/transition_anima.h"
#include "presentation/screens/ui_module.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Dialogs : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        std::string layout = "<node name='ConfirmUI'><UIOutlet>", nodes;
        int id = 0;
        for (std::string name : {"btnTrue", "btnFalse", "btnReconnect", "content"}) {
            const std::string text = "<Text/>";
            layout += "<OutletInfos Name='" + name + "' Object='#" + std::to_string(++id) + "'/>";
            nodes += "<node name='" + name + "' id='" + std::to_string(id) + "'>" +
                     (name == "content" ? text : "<Button/><node name='Label'>" + text + "</node>") + "</node>";
        }
        std::ofstream(content / "builtin.zip", std::ios::binary)
            << Zip({{"UI/ConfirmUI.prefab", layout + "</UIOutlet>" + nodes + "</node>"}});
        story = SceneObject::Create("UIStory", SceneObject::Create("UIRoot"));
        GameFrameEntry::GetModule<UIModule>()->UIRoot = story->Parent();
    }

    // The captions that a player could press.
    Texts Offered() const {
        Texts captions;
        for (auto& button : story->GetComponentsBelow<Button>()) {
            captions.push_back(button->sceneObject->GetComponentBelow<Text>()->text);
        }
        return captions;
    }
    void Press(const std::string& caption) {
        for (auto& button : story->GetComponentsBelow<Button>()) {
            if (button->sceneObject->GetComponentBelow<Text>()->text == caption) return button->Press();
        }
        FAIL() << "nobody offers " << caption;
    }

    Ref<SceneObject> story;
};

TEST_F(Dialogs, AnAnswerClosesTheBoxAndMayAskAgain) {
    Texts answers;
    ConfirmTips::ShowConfirm(
        "Go on?",
        [&] {
            answers.push_back("yes");
            ConfirmTips::ShowConfirm("Really?", "Sure", [&] { answers.push_back("sure"); });
        },
        nullptr);
    EXPECT_EQ(Offered().size(), 2u);
    Press(Offered()[0]);
    EXPECT_THAT(Offered(), ElementsAre("Sure"));
    Press("Sure");
    EXPECT_THAT(Offered(), IsEmpty());
    EXPECT_THAT(answers, ElementsAre("yes", "sure"));
}

TEST_F(Dialogs, TheCoverFollowsWhatWasAskedLast) {
    auto cover = TransitionAnima::I();
    auto image = cover->sceneObject->GetComponentBelow<Image>();
    Time::SetScale(0);
    int done = 0;
    cover->Show([&] { ++done; });
    for (int i = 0; i < 3; ++i) RunFrame(0.1);
    cover->Hide([&] { ++done; });
    cover->Hide([&] { ++done; }); // it is on its way already
    EXPECT_EQ(done, 1);
    for (int i = 0; i < 6; ++i) RunFrame(0.1);
    EXPECT_EQ(done, 3);
    EXPECT_TRUE(image->IsEnabled() && image->raycast);
    EXPECT_FLOAT_EQ(image->color.a, 1);
    cover->Show();
    for (int i = 0; i < 6; ++i) RunFrame(0.1);
    EXPECT_FALSE(image->IsEnabled());
}

// Red dots

bool hasMail = false;
struct MailTrigger : RedDotTriggerBase {
    TYPE(MailTrigger, RedDotTriggerBase)
    static std::vector<std::any> Attributes() { return {RedDotTrigger{"Velmira2", 2}}; }
    bool ShowRedDot(const RedDotArgsBase*) override { return hasMail; }
};
struct MailDot : RedDotItemBase {
    TYPE(MailDot, RedDotItemBase)
    std::vector<bool> refreshed;
    void SaveRedDotTyoes() override { redDotTypes = {1, 2}; }
    void RefreshRedDot(bool show) override { refreshed.push_back(show); }
};

TEST_F(Dialogs, ARedDotChangesWithItsData) {
    hasMail = false;
    auto module = GameFrameEntry::GetModule<RedDotModule>();
    GameFrameEntry::Initialize(module);
    module->OnModuleStart();
    auto dot = SceneObject::Create("dot")->AddComponent<MailDot>();
    RunFrame(0.1);
    hasMail = true;
    module->NotifyAll(1);
    module->NotifyAll(2);
    EXPECT_THAT(dot->refreshed, ElementsAre(false, true));
    SceneObject::Destroy(dot->sceneObject);
    hasMail = false;
    module->NotifyAll(2);
}

} // namespace
} // namespace GameFrame
