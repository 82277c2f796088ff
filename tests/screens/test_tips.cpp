#include "engine/text/text.h"
#include "screen_test.h"
#include "screens/common/tip_text_ui.h"

namespace Velmira2 {

using testing::ElementsAre;
using UI::MainMenu::TipTextUI;

class Tips : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        auto tip = SceneObject::Create("objTip");
        tip->UseRect();
        tip->SetSizeDelta({900, 100});
        tip->SetAnchoredPosition({0, 300});
        tip->AddComponent<Image>();
        tip->SetActive(false);
        SceneObject::Create("label", tip)->AddComponent<Text>();
        layout = Layout({tip});
        screen = Open<TipTextUI>(layout, {TipAnima::TipAnima_Alpha, TipAnima::TipAnima_Alpha});
    }
    // Text and height above the template of those on screen, the oldest first
    GameFrame::Texts Shown() const {
        GameFrame::Texts tips;
        for (int i = 0; i < layout->ChildCount(); ++i) {
            const auto tip = layout->Child(i);
            if (!tip || !tip->IsActive()) continue;
            tips.push_back(tip->Child(0)->GetComponent<Text>()->text + " " +
                           std::to_string(std::lround(tip->AnchoredPosition().y - 300)));
        }
        return tips;
    }
    Ref<SceneObject> layout;
    Ptr<Opened<TipTextUI>> screen;
};

TEST_F(Tips, OneStaysWhereItIsForItsTime) {
    screen->PushTip("saved");
    Play(2.8);
    EXPECT_THAT(Shown(), ElementsAre("saved 0"));
    Play(0.15);
    EXPECT_THAT(Shown(), ElementsAre());
}

TEST_F(Tips, ANewOneLiftsTheOthersAndTheFourthSendsTheFirstAway) {
    for (auto key : {"a", "b", "c"}) screen->PushTip(key);
    Play(0.35);
    EXPECT_THAT(Shown(), ElementsAre("a 200", "b 100", "c 0"));
    screen->PushTip("d");
    Play(0.05);
    EXPECT_EQ(Shown().size(), 4u);
    Play(0.3);
    EXPECT_THAT(Shown(), ElementsAre("b 200", "c 100", "d 0"));
    Play(4); // the first one's own end finds it gone
    EXPECT_THAT(Shown(), ElementsAre());
    EXPECT_EQ(CountLogged("absent object"), 0);
}

TEST_F(Tips, TheSameMayStandTwiceAndEachThatIsTooManySendsAnotherAway) {
    for (auto key : {"a", "b", "b"}) screen->PushTip(key);
    Play(0.35);
    EXPECT_THAT(Shown(), ElementsAre("a 200", "b 100", "b 0"));
    screen->PushTip("d");
    Play(0.05); // the first is still leaving
    screen->PushTip("e");
    Play(0.35);
    EXPECT_THAT(Shown(), ElementsAre("b 200", "d 100", "e 0"));
}

} // namespace Velmira2
