// Dresses her from outside, in windows of two shapes.

#include "flow.h"

namespace {

class DressUp : public Flow, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Windows, DressUp, testing::Values("270x480", "270x600"));

TEST_P(DressUp, IsWornTomorrowAlthoughThePhoneDiedAtTheFlash) {
    const std::string options = std::string("--data player --size ") + GetParam();
    const std::vector<std::string> outfit{
        // top and pants give way to a dress, and the shoes complete it
        "tap MakeupItem/MakeupIcon#2", "tap BodyItem/DiImg#2", "step 5",
        "tap MakeupItem/MakeupIcon#1", "tap BodyItem/DiImg#4", "step 5",
        "tap MakeupItem/MakeupIcon#2", "tap BodyItem/DiImg#5", "step 5",
        "tap MakeupItem/MakeupIcon#2",
    };
    const std::vector<std::string> backAndPhoto{
        "tap BtnBackFullBody",
        "wait BodyItem/DiImg#7",
        "find BtnHome",
        "step 40",
        "tap BtnBodyPreview",
        "wait BackgroundNextStep",
        "step 40",
        "tap SelectBackgroundItem/MakeupIcon#3",
        "tap BackgroundNextStep",
        "wait BtnShutter",
        "step 40",
        "tap BtnShutter",
        "logs",
    };
    PlayAndKill(Then(Then(IntoDressUp, outfit), Then(ToTheCamera, backAndPhoto)), options);
    std::ifstream lines(folder / "answers");
    for (std::string line; std::getline(lines, line);) {
        const Json answer = Json::parse(line);
        EXPECT_TRUE(answer["ok"]) << line;
        if (!answer.contains("logs")) continue;
        ExpectNoErrors(answer);
    }

    const auto home = Play(
        {"wait BtnStart", "step 60", "find dress/dress_2", "find shoe/shoe_2", "find cloth/cloth_2", "quit"}, options);
    EXPECT_TRUE(home[2]["shown"]);
    EXPECT_TRUE(home[3]["shown"]);
    EXPECT_FALSE(home[4]["shown"]);
}

TEST_F(Flow, ADoubleTapInTheLargerViewPutsOnWhatItChose) {
    const auto game = Play(
        Then(IntoDressUp, {"tap BodyItem/DiImg#4", "step 5", "tap BtnScrollUp", "step 40", "press 27,35", "release",
                           "step 10", "press 27,35", "release", "step 60", "find dress/dress_7", "quit"}));
    EXPECT_TRUE(game[game.size() - 2]["shown"]);
}

} // namespace
