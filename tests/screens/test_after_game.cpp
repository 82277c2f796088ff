// Where the result's Next leads.

#include "engine/widgets/input.h"
#include "game_screen_test.h"
#include "kernel/saving/user_data_prefs.h"
#include "screens/result/character_unlock_ui.h"
#include "screens/result/game_over_ui.h"
#include "screens/result/go_home_ui.h"
#include "screens/result/next_game.h"

namespace Velmira2::UI::MainMenu {
namespace {

using namespace GameFrame;

class AfterGame : public GameScreenTest {
protected:
    static void SetUnlockType(int type) { Tables().dicABTest[1].CharaterUnlockType.assign(3, type); }

    // The screens that stand after a press on Next, by a finger that may have tapped all the time.
    std::vector<std::string> Next(double after = 1, double tapsEvery = 0) {
        const auto layout = Layout({}, {"ImgAvatar", "CharacterHead", "LikesNums", "Emoji", "Match_Effect_caidai",
                                        "BtnNext", "Share_Btn", "Save_Btn", "BtnUpload", "ImgPop"});
        const auto result = Open<GameOverUI>(layout);
        for (; tapsEvery > 0 && after > tapsEvery; after -= tapsEvery) {
            Input::FingerDown(0, {});
            Input::FingerUp(0, {});
            Play(tapsEvery);
        }
        Play(after);
        layout->ChildAt("BtnNext")->GetComponent<Button>()->Press();
        std::vector<std::string> open;
        for (auto& [name, screen] : Screens()->UIList()) {
            if (screen != result) open.push_back(name);
        }
        if (const auto unlock = Screens()->GetUI("CharacterUnlockUI")) announced = unlock->GetArg<std::string>(1);
        return open;
    }

    std::string announced;
};

TEST_F(AfterGame, NextShowsTheNewGuestWhenTheRuleSaysSo) {
    const std::vector<std::string> guest{"CharacterUnlockUI"}, onwards{"CutscenesUI"};
    const struct {
        int type;
        bool isFinished, isNextKnown;
        std::vector<std::string> open;
        std::string announced;
    } cases[] = {
        {0, true, false, guest, "unlock"}, {0, false, false, onwards, ""}, {0, true, true, onwards, ""},
        {1, true, false, guest, "unlock"}, {1, false, false, guest, ""},   {1, true, true, onwards, ""},
        {2, true, false, onwards, ""},     {7, true, false, onwards, ""},
    };
    for (auto& test : cases) {
        SCOPED_TRACE(testing::Message() << "type " << test.type << ", finished " << test.isFinished << ", known "
                                        << test.isNextKnown);
        TearDown();
        SetUp();
        SetUnlockType(test.type);
        const auto model = Get<MakeupModel>();
        if (test.isFinished)
            for (auto kind :
                 {CharacterMakeupProgress::Makeup, CharacterMakeupProgress::Manicure, CharacterMakeupProgress::Dressup})
                model->FinishMakeup(1, kind);
        if (test.isNextKnown) model->FinishMakeup(2, CharacterMakeupProgress::Makeup);
        GameControl::I()->ModelIndex = 1;
        announced.clear();
        EXPECT_EQ(Next(), test.open);
        EXPECT_EQ(announced, test.announced);
    }
}

TEST_F(AfterGame, WhoIsNotInvitedYetIsNotAnnounced) {
    SetUnlockType(0);
    Tables().dicCharacterModel[2].ActivateStatus = false;
    Get<MakeupModel>()->FinishMakeup(1, CharacterMakeupProgress::Makeup);
    EXPECT_EQ(Next(), std::vector<std::string>{"CutscenesUI"});
}

TEST_F(AfterGame, WhoLeavesForTheGiftTreeMeetsTheNewGuestOnce) {
    for (const bool isHomeFirst : {true, false}) {
        TearDown();
        SetUp();
        SetUnlockType(0);
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
        const auto game = GameControl::I();
        game->ModelIndex = 1;
        Get<MakeupModel>()->FinishMakeup(1, CharacterMakeupProgress::Dressup);
        LeaveNewsForHome();
        EXPECT_EQ(game->NewGuest(), 2);
        if (isHomeFirst) game->GreetNewGuest();
        EXPECT_EQ(Next(), std::vector<std::string>{isHomeFirst ? "CutscenesUI" : "CharacterUnlockUI"});
    }
}

TEST_F(AfterGame, NextWaitsUntilThePhotoMayHaveBeenSeen) {
    const struct {
        StepType played;
        double after, tapsEvery;
        bool leads;
    } cases[] = {
        {StepType::Makeup, 0.25, 0, false},    {StepType::Makeup, 0.35, 0, true},
        {StepType::Dressup, 1, 0.2, false},    {StepType::Dressup, 4, 0.2, true},
        {StepType::Manicure, 0.05, 0, true},   {StepType::Manicure, 1, 0.45, false},
        {StepType::Dressup, 0.95, 0.9, false},
    };
    for (auto& test : cases) {
        SCOPED_TRACE(testing::Message() << int(test.played) << " after " << test.after);
        TearDown();
        SetUp();
        SetUnlockType(0);
        GameControl::I()->PlayStepNumber = test.played;
        Play(1.05); // from the shutter to the result
        EXPECT_EQ(!Next(test.after, test.tapsEvery).empty(), test.leads);
    }
}

TEST_F(AfterGame, EachGameLeadsToTheNextThatIsStillToBePlayed) {
    using enum CharacterMakeupProgress;
    const struct {
        StepType played;
        std::optional<CharacterMakeupProgress> finished;
        StepType next; // the same: to the choice of a game
    } cases[] = {
        {StepType::Makeup, {}, StepType::Dressup},    {StepType::Makeup, Dressup, StepType::Makeup},
        {StepType::Dressup, {}, StepType::Manicure},  {StepType::Dressup, Manicure, StepType::Dressup},
        {StepType::Manicure, {}, StepType::Manicure},
    };
    for (auto& test : cases) {
        SCOPED_TRACE(testing::Message() << int(test.played) << " to " << int(test.next));
        TearDown();
        SetUp();
        SetUnlockType(0);
        const auto game = GameControl::I();
        game->ModelIndex = 1;
        game->PlayStepNumber = test.played;
        if (test.finished) Get<MakeupModel>()->FinishMakeup(1, *test.finished);
        GoOnAfterGame();
        EXPECT_EQ(game->PlayStepNumber, test.next);
    }
}

TEST_F(AfterGame, TheWayHomeIsAskedFor) {
    SetUnlockType(0);
    for (const std::string button : {"BtnContinue", "BtnBack"}) {
        const auto layout = Layout({}, {"ImgMask", "BtnClose", "BtnContinue", "BtnBack"});
        Open<GoHomeUI>(layout);
        layout->ChildAt(button)->GetComponent<Button>()->Press();
        EXPECT_EQ(bool(Screens()->GetUI("CutscenesUI")), button == "BtnBack");
        EXPECT_EQ(CountLogged("上报关卡失败"), button == "BtnBack");
    }
}

} // namespace
} // namespace Velmira2::UI::MainMenu
