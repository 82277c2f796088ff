#include "game_screen_test.h"
#include "screens/christmas/chirstmas_reward_ui.h"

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

} // namespace
} // namespace Velmira2::UI::MainMenu
