// The home screen.

#include "game/base/video_button.h"
#include "game/game_test.h"
#include "game/play/game_control.h"
#include "game/progress/makeup_model.h"
#include "play/manicure/manicure_game_control.h"
#include "screen_test.h"
#include "screens/home/loading_ui.h"

namespace Velmira2::UI::MainMenu {
namespace {

using namespace GameFrame;

class Home : public GameTest, protected WithCanvas {
protected:
    void SetUp() override {
        GameTest::SetUp();
        MakeCanvas();
        GameControl::I()->OnInit();
        ManicureGameControl::I()->OnInit();
    }
    void TearDown() override {
        Screens()->CloseAllNow();
        ManicureGameControl::I()->OnDispose();
        GameControl::I()->OnDispose();
        GameTest::TearDown();
    }
    Ref<SceneObject> OpenHome() {
        const auto backdrop = SceneObject::Create("ImgBg"), unlock = Outlet("BtnUnlock");
        backdrop->AddComponent<SpriteRenderer>();
        unlock->AddComponent<Tools::UIVideoBtn>();
        const auto layout =
            Layout({backdrop, unlock}, {"BtnStart", "BtnSetting", "BtnReset", "BtnPhoto", "BtnChildren", "BtnNextModel",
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

} // namespace
} // namespace Velmira2::UI::MainMenu
