// The home screen.

#include "game/base/video_button.h"
#include "game_screen_test.h"
#include "play/manicure/manicure_game_control.h"
#include "screens/home/loading_ui.h"

namespace Velmira2::UI::MainMenu {
namespace {

using namespace GameFrame;

class Home : public GameScreenTest {
protected:
    void SetUp() override {
        GameScreenTest::SetUp();
        ManicureGameControl::I()->OnInit();
    }
    void TearDown() override {
        ManicureGameControl::I()->OnDispose();
        GameScreenTest::TearDown();
    }
    Ref<SceneObject> OpenHome() {
        const auto unlock = Outlet("BtnUnlock");
        unlock->AddComponent<Tools::UIVideoBtn>();
        const auto layout =
            Layout({unlock}, {"BtnStart", "BtnSetting", "BtnReset", "BtnPhoto", "BtnChildren", "BtnNextModel",
                              "BtnLastModel", "BtnShop", "Btn_OPPO_More", "BtnChristmas"});
        Open<LoadingUI>(layout);
        return layout;
    }
    static bool IsMadeUp(int modelIndex) {
        return Get<MakeupModel>()->GetMakeupModelProgress(modelIndex)->isCompleteMakeup;
    }
};

TEST_F(Home, SheWhoWasAskedAboutIsResetWhoeverStandsInTheMiddleThen) {
    for (const int modelIndex : {1, 2}) Get<MakeupModel>()->FinishMakeup(modelIndex, CharacterMakeupProgress::Makeup);
    GameControl::I()->ModelIndex = 2;
    OpenHome()->ChildAt("BtnReset")->GetComponent<Button>()->Press();
    GameControl::I()->ModelIndex = 1;
    Screens()->GetUI("CommonTipsUI")->GetArg<Action>(1)(); // yes
    EXPECT_TRUE(IsMadeUp(1));
    EXPECT_FALSE(IsMadeUp(2));
}

TEST_F(Home, TheFamilyComesWithoutCurtains) {
    OpenHome()->ChildAt("BtnChildren")->GetComponent<Button>()->Press();
    EXPECT_TRUE(Screens()->GetUI("FamilyChoiceUI"));
    EXPECT_FALSE(Screens()->GetUI("CutscenesUI"));
}

} // namespace
} // namespace Velmira2::UI::MainMenu
