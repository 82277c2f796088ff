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
        // a double tap: the second one falls on what has just come up
        "tap BtnPurpleBuy",
        "step 10",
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
    const std::string first = answers[5].dump(), doubleTap = answers[10].dump(), yes = answers[13].dump();
    EXPECT_THAT(first, Not(HasSubstr("newOrderInfoByGameStatic")));
    EXPECT_THAT(doubleTap, HasSubstr("newOrderInfoByGameStatic(productID[velmira2."));
    EXPECT_THAT(doubleTap, Not(HasSubstr("buySuccessCallBackFormUserStatic")));
    EXPECT_THAT(yes, HasSubstr("buySuccessCallBackFormUserStatic"));
    EXPECT_EQ(answers.back()["text"], "Yours");
}

} // namespace
