// A whole family from outside: two parents, their child, its clothes, the photo.

#include "flow.h"

namespace {

class Family : public Flow {
protected:
    // From home to the machine, which the first two mixes of a family cost 10 diamonds each. Who taps on buys none,
    // also when the other hand holds the tablet.
    const std::vector<std::string> toTheMachine{
        "wait BtnStart", "step 30",      "tap BtnChildren", "wait BtnDraw", "step 60",        "tap BtnDraw",
        "step 240",      "tap BtnNext",  "step 240",        "tap BtnNext",  "wait BtnGoMake", "step 90",
        "tap BtnGoMake", "wait BtnMake", "press 5,500 1",   "press 125,40", "release",        "step 15",
        "press 125,40",  "release",      "step 15",         "press 125,40", "release",        "step 15",
        "press 125,40",  "release",      "release 1",       "step 60"};

    // On the third day an invitation would lie above home.
    void SetUp() override {
        Flow::SetUp();
        fs::create_directories(folder / "player");
        std::ofstream(folder / "player/host.json") << R"({"answers": {"getStartNum": 1}})";
    }

    // The answers to what follows the machine's coming.
    std::vector<Json> PlayOn(const std::vector<std::string>& more) {
        auto commands = toTheMachine;
        commands.insert(commands.end(), more.begin(), more.end());
        auto answers = Play(commands, "--data player");
        answers.erase(answers.begin(), answers.begin() + long(toTheMachine.size()));
        return answers;
    }
};

TEST_F(Family, WearsInThePhotoWhatWasMadeAndIsPaidOnce) {
    const auto first = PlayOn({
        // no glove points at what isn't made
        "tap BtnMakeup",
        "step 30",
        "find ChildFingerTip",
        "tap BtnBackMix",
        "step 60",
        "find DiamondTxt",
        "tap BtnMake",
        "step 400",
        "tap BtnMake",
        "step 400",
        "find DiamondTxt",
        // what isn't made can't be worn
        "tap BtnMakeup",
        "step 60",
        "tap UnlockParent/BtnNotMake#3",
        "tap MakeClothItem/MakeupBtn#2",
        "step 30",
        "tap BtnTakePhoto",
        "wait BtnNext",
        "step 60",
        "find hair/hair_1",
        "find hair/hair_0",
        "tap BtnNext",
        "wait BtnShutter",
        "step 30",
        "tap BtnShutter",
        "wait RewardTxt",
        "step 100",
        "tap BtnHome",
        "wait BtnStart",
        "step 60",
        "logs",
        "quit",
    });
    EXPECT_FALSE(first[2]["shown"]);
    EXPECT_EQ(first[5]["text"], "200");
    EXPECT_EQ(first[10]["text"], "180");
    EXPECT_TRUE(first[19]["shown"]);
    EXPECT_FALSE(first[20]["shown"]);
    EXPECT_EQ(first[25]["text"], "X40");
    ExpectNoErrors(first[30]);

    // Tomorrow the diamonds are still there. Whoever leaves during a mix has paid nothing.
    const auto second = PlayOn({"find DiamondTxt", "tap BtnMake", "step 270", "tap BtnHome", "wait BtnStart", "quit"});
    EXPECT_EQ(second[0]["text"], "220");
    const auto third =
        PlayOn({"find DiamondTxt", "tap BtnMake", "tap BtnHome", "wait BtnStart", "step 60", "logs", "quit"});
    EXPECT_EQ(third[0]["text"], "220");
    ExpectNoErrors(third[5]); // what the parents threw has gone with the screen
}

TEST_F(Family, DressesItsChildAlsoWhenSomebodyTapsOnAtTheMachine) {
    std::vector<std::string> commands;
    for (int i = 0; i < 6; ++i) commands = Then(commands, {"tap BtnMake", "step 400"});
    for (int i = 0; i < 10; ++i) commands = Then(commands, {"tap 125,40", "step 20"}); // where the button was
    PlayOn(Then(commands, {"tap BtnMakeup", "step 60", "tap MakeClothItem/MakeupBtn#1", "wait BtnTakePhoto", "quit"}));
}

TEST_F(Family, IsPaidAlsoWhenThePlayerStopsAtItsPhoto) {
    PlayOn({"tap BtnMake", "step 400", "tap BtnMakeup", "step 60", "tap BtnTakePhoto", "wait BtnNext", "step 60",
            "tap BtnNext", "wait BtnShutter", "step 30", "tap BtnShutter", "wait RewardTxt", "step 60", "quit"});
    EXPECT_EQ(PlayOn({"find DiamondTxt", "quit"})[0]["text"], "210"); // 10 spent, 20 earned
}

TEST_F(Family, GoesOnToItsChildAlthoughAVideoIsOverOnlyAfterNext) {
    std::ofstream(folder / "player/host.json")
        << R"({"answers": {"getStartNum": 1}, "messages": {"afterVideo": null}})";
    const std::string isOver = R"(host afterVideo {"videoFlag":"0","result":"0"})";
    const auto answers =
        Play({"wait BtnStart",  "step 30",  "tap BtnChildren", "wait BtnDraw", "step 60",     "tap BtnDraw", "step 240",
              "tap BtnNext",    "step 240", "tap BtnReStart",  "step 60",      "tap BtnNext", "step 30",     isOver,
              "wait BtnGoMake", "step 60",  "tap BtnGoMake",   "wait BtnMake", "logs",        "quit"},
             "--data player");
    ExpectNoErrors(answers[18]);
}

} // namespace
