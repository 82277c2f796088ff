#include "game/base/game_event.h"
#include "game/play/interstitial_rules.h"
#include "game_test.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;

class Interstitials : public GameTest {
protected:
    // Whether it brings an ad
    bool Trigger() {
        host->Take();
        SendTrigger(NOTFICTION::SMALL_STEP_NEXT);
        SendTrigger(NOTFICTION::BIG_STEP_FINISH); // has no row
        return !host->Take("showInterstitial").empty();
    }
    // The triggers, counted from 1, at which an ad is shown; they are 20 seconds apart.
    std::vector<int> ShownAt(const std::string& condition, int triggers) {
        texts["BannerMoudleAConfig"] = R"({"Datas":[{"id":1,"condition":)" + condition + "}]}";
        Start();
        MsgDispatcher::ClearEvent();
        MoudleManager::Instance().RegistAddMessage();
        std::vector<int> at;
        for (int trigger = 1; trigger <= triggers; ++trigger) {
            if (Trigger()) at.push_back(trigger);
            RunFrame(20);
        }
        return at;
    }
};

TEST_F(Interstitials, AreDueAsTheTableSays) {
    const std::pair<const char*, std::vector<int>> rules[] = {
        {R"([{"datas":[3,2]}])", {1, 4, 7}},
        {R"([{"datas":[4,2]}])", {1, 2, 4, 5, 7}},
        {R"([{"datas":[1,3]},{"datas":[2,60]}])", {1, 4, 7}},
        {R"([{"datas":[1,2]},{"datas":[2,60]}])", {1, 4}},
        {R"([{"datas":[3,-1]}])", {1}},
        {R"([{"datas":[4,-1]}])", {1, 2, 3, 4, 5, 6, 7}},
        {R"([{"datas":[-1,0]}])", {}},
        {R"([{"datas":[5,2]}])", {}}, // the first character
        {R"([{"datas":[0,0]},{"datas":[99,1]},{"datas":[]}])", {1, 2, 3, 4, 5, 6, 7}},
        {"[]", {}},
    };
    for (auto& [condition, expected] : rules) EXPECT_EQ(ShownAt(condition, 7), expected) << condition;
}

TEST_F(Interstitials, KeepAwayAfterAVideoAndFromWhoeverBoughtThemAway) {
    host->answers["getRemoveAdsState"] = 1;
    EXPECT_TRUE(ShownAt(R"([{"datas":[0,0]}])", 3).empty());
    host->answers["getRemoveAdsState"] = 0;
    EXPECT_EQ(ShownAt(R"([{"datas":[8,30]}])", 1), std::vector{1});
    MsgDispatcher::SendMessage(GlobalEventType::AdsPlayCallBack, {false});
    EXPECT_TRUE(Trigger());
    MsgDispatcher::SendMessage(GlobalEventType::AdsPlayCallBack, {true});
    EXPECT_FALSE(Trigger());
}

} // namespace
} // namespace Velmira2
