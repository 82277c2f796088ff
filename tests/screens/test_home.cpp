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
        const auto layout = Layout(
            {unlock, Cell("CharacterItem", {"CharacterLock", "ImgLock", "Locked", "BtnCharacter", "WhoIsFirst"})},
            {"BtnStart", "BtnSetting", "BtnReset", "BtnPhoto", "BtnChildren", "BtnNextModel", "BtnLastModel", "BtnShop",
             "Btn_OPPO_More", "BtnChristmas", "CharacterScrollView", "CharacterContent", "CharacterName",
             "LockEffect"});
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

TEST_F(Home, FromHerWhoHasEverythingTheGloveLeadsToWhoHasnt) {
    using Game = CharacterMakeupProgress;
    const auto finish = [](int guest) {
        for (const auto game : {Game::Makeup, Game::Dressup, Game::Manicure})
            Get<MakeupModel>()->FinishMakeup(guest, game);
    };
    for (const int guest : {1, 3}) Get<MakeupModel>()->FinishMakeup(guest, Game::Makeup);
    for (const int guest : {2, 4, 5}) finish(guest);
    const auto gloves =
        New<AnimationSet>("<clips><clip name=\"ask\"><track property=\"rotation\" keys=\"0:9\"/></clip>"
                          "<clip name=\"rest\"><track property=\"rotation\" keys=\"0:0\"/></clip></clips>");
    const auto pointedAt = [&](int guest) {
        GameControl::I()->ModelIndex = guest;
        const auto layout = OpenHome();
        const std::array buttons{"BtnStart", "BtnLastModel", "BtnNextModel"};
        for (auto* button : buttons) layout->ChildAt(button)->GetComponent<Animator>()->animations = gloves;
        Play(1);
        std::string pointed;
        for (auto* button : buttons)
            if (layout->ChildAt(button)->LocalEuler().z > 5) pointed += button;
        Screens()->CloseAllNow();
        return pointed;
    };
    EXPECT_EQ(pointedAt(1), "BtnStart");
    EXPECT_EQ(pointedAt(2), "BtnNextModel");
    EXPECT_EQ(pointedAt(5), "BtnLastModel");
    for (const int guest : {1, 2}) {
        Tables().dicCharacterModel[guest].ActivateStatus = false;
        EXPECT_EQ(pointedAt(guest), "BtnNextModel") << "she has no card";
    }
    for (const int guest : {1, 3}) finish(guest);
    EXPECT_EQ(pointedAt(5), "BtnStart");
}

TEST_F(Home, TheFamilyComesWithoutCurtains) {
    OpenHome()->ChildAt("BtnChildren")->GetComponent<Button>()->Press();
    EXPECT_TRUE(Screens()->GetUI("FamilyChoiceUI"));
    EXPECT_FALSE(Screens()->GetUI("CutscenesUI"));
}

} // namespace
} // namespace Velmira2::UI::MainMenu
