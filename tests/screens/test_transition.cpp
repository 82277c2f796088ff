#include "game/base/game_screens.h"
#include "screen_test.h"
#include "screens/common/cutscenes_ui.h"

namespace Velmira2 {

using UI::MainMenu::CutscenesUI;

class Transition : public ScreenTest {
protected:
    Ref<SceneObject> Curtains() {
        auto effect = SceneObject::Create("fx_sceneLoading");
        animator = effect->AddComponent<Animator>();
        return Layout({effect});
    }
    bool IsOpen(const Ptr<Opened<CutscenesUI>>& screen) const { return !screen->IsDisposed(); }
    Ref<Animator> animator;
};

TEST_F(Transition, ChangesTheScreensWhileClosedAndGoesWhenOpenAgain) {
    for (float hold : {0.0f /* as usual */, 0.5f}) {
        std::string calls;
        Args arguments{[&] { calls += "covered "; }, [&] { calls += "finished "; }};
        if (hold > 0) arguments = {arguments[0], arguments[1], hold};
        const auto screen = Open<CutscenesUI>(Curtains(), arguments);
        const double end = 2 + (hold > 0 ? hold : 0.1);
        Play(0.77);
        EXPECT_EQ(calls, "");
        Play(0.08);
        EXPECT_EQ(calls, "covered ");
        EXPECT_EQ(animator->speed, 0);
        Play(end - 0.85 - 0.05);
        EXPECT_EQ(calls, "covered ");
        EXPECT_EQ(animator->speed, 1);
        EXPECT_TRUE(IsOpen(screen));
        Play(0.15);
        EXPECT_EQ(calls, "covered finished ");
        EXPECT_FALSE(IsOpen(screen));
        EXPECT_FALSE(animator);
    }
}

TEST_F(Transition, OpensAgainWithoutCallbacksAndAfterOneThatFailed) {
    const std::vector<Args> openings{{}, {nullptr, nullptr}, {[] { throw std::runtime_error("no such game"); }}};
    for (auto& arguments : openings) {
        const auto screen = Open<CutscenesUI>(Curtains(), arguments);
        Play(2);
        EXPECT_TRUE(IsOpen(screen));
        Play(0.2);
        EXPECT_FALSE(IsOpen(screen));
    }
    EXPECT_EQ(CountLogged("no such game"), 1);
}

TEST_F(Transition, ASecondTapWhileTheyCloseIsNothing) {
    std::string opened;
    GameScreens::Change([&] { opened += "first "; });
    GameScreens::Change([&] { opened += "second "; });
    Screens()->GetUI("CutscenesUI")->GetArg<Action>(0)(); // closed
    EXPECT_EQ(opened, "first ");
    Screens()->CloseForName("CutscenesUI"); // and open again
    Play(0.1);
    EXPECT_FALSE(Screens()->GetUI("CutscenesUI")) << "the second waits for nothing";
}

TEST_F(Transition, TipsAndTheBannersStripStay) {
    for (auto* name : {"ConfirmUI", "TipTextUI", "BannerUI"}) GameScreens::Open(name);
    GameScreens::Change([] {});
    Screens()->GetUI("CutscenesUI")->GetArg<Action>(0)(); // closed
    EXPECT_FALSE(Screens()->GetUI("ConfirmUI"));
    EXPECT_TRUE(Screens()->GetUI("TipTextUI"));
    EXPECT_TRUE(Screens()->GetUI("BannerUI"));
}

} // namespace Velmira2
