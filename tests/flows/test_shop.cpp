// The shop, as quick fingers find it.

#include "flow.h"

namespace {

using testing::HasSubstr;
using testing::Not;

TEST_F(Flow, InTheShopOnlyAYesOfItsOwnBuys) {
    const std::vector<std::string> commands = {
        "wait BtnShop",
        "step 30",
        "tap BtnShop",
        "wait BtnPurpleBuy",
        "step 30",
        "calls",
        // a child hammers on the price: the next taps fall on what has just come up
        "tap BtnPurpleBuy",
        "step 10",
        "tap BtnYes",
        "step 12",
        "tap BtnYes",
        "step 12",
        "tap BtnYes",
        "step 40",
        "calls",
        "tap BtnYes",
        "step 60",
        "calls",
        "find TxtTips",
    };
    const auto answers = Play(commands);
    ASSERT_EQ(answers.size(), commands.size());
    const std::string first = answers[5].dump(), hammered = answers[14].dump(), yes = answers[17].dump();
    EXPECT_THAT(first, Not(HasSubstr("newOrderInfoByGameStatic")));
    EXPECT_THAT(hammered, HasSubstr("newOrderInfoByGameStatic(productID[velmira2."));
    EXPECT_THAT(hammered, Not(HasSubstr("buySuccessCallBackFormUserStatic")));
    EXPECT_THAT(yes, HasSubstr("buySuccessCallBackFormUserStatic"));
    EXPECT_EQ(answers.back()["text"], "Yours");
}

// Its cross lies on home's bag.
TEST_F(Flow, ADoubleTapOnTheCrossLeavesTheShop) {
    Play({"wait BtnShop", "tap BtnShop", "wait BtnPurpleBuy", "step 60", "tap 244,414", "step 12", "tap 244,414",
          "step 60", "gone ShopUI", "quit"});
}

TEST_F(Flow, AVideoCountsWhateverIsPressedBeforeItStarts) {
    const std::vector<std::string> commands = {
        "wait BtnShop",  "step 30",      "tap BtnShop", "wait BtnPurpleVideo", "step 30", "tap BtnPurpleVideo",
        "press 244,414", // the shop's close button
        "release",       "wait Seconds", "step 400",    "find BtnPurpleVideo",
    };
    EXPECT_EQ(Play(commands).back()["text"], "1/3");
}

} // namespace
