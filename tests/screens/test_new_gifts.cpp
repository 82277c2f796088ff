#include "game_screen_test.h"
#include "screens/christmas/chirstmas_reward_ui.h"
#include "screens/christmas/christamas_reward_item.h"

namespace Velmira2::UI::MainMenu {
namespace {

using NewGifts = GameScreenTest;

TEST_F(NewGifts, OnceSeenDontComeAgainAfterAKill) {
    Get<ActivityModel>()->SetChristmasScore(60);
    const auto icons = Get<ActivityModel>()->TakeNewRewards();
    ASSERT_EQ(icons.size(), 1u);
    const auto layout = Layout({Cell("GetRewardItem", {"RewardImg"})},
                               {"ImgMask", "GetRewardContent", "StartEffect", "TitleBgLightImg"});
    Open<ChirstmasRewardUI>(layout, {icons});
    layout->ChildAt("ImgMask")->GetComponent<Button>()->Press();
    Start();
    EXPECT_TRUE(Get<ActivityModel>()->TakeNewRewards().empty());
}

TEST_F(NewGifts, LeadOnlyToWhoIsInvited) {
    Get<MakeupModel>()->FinishMakeup(1, CharacterMakeupProgress::Makeup);
    const auto item = New<ChristamasRewardItem>();
    item->Instantiate(Cell("gift", {"ScoreTxt", "RewardImg", "Parcel", "Guest", "Bauble", "LockBg", "BtnJump"}),
                      canvas);
    ChristmasSystemConfig gift;
    gift.ModelIndex = 2;
    gift.JumpStepNum = int(CharacterMakeupProgress::Makeup);
    item->SetData(gift, false);
    for (const bool isInvited : {false, true}) {
        Tables().dicCharacterModel[2].ActivateStatus = isInvited;
        item->Get<Button>("BtnJump")->Press();
        EXPECT_EQ(GameControl::I()->ModelIndex, isInvited ? 2 : 1);
    }
    item->Dispose();
}

} // namespace
} // namespace Velmira2::UI::MainMenu
