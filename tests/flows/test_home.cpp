// Plays the packed game from outside, as a child would.

#include "flow.h"

namespace {

TEST_F(Flow, HomeToModeChoiceAndBackIsTheSameEachTime) {
    // P halts test builds, and no other.
    const std::vector<std::string> commands{"wait BtnStart",  "key P",          "shot home.png",  "tap BtnStart",
                                            "wait BtnMakeup", "step 30",        "shot modes.png", "tap BtnHome",
                                            "wait BtnStart",  "gone BtnMakeup", "step 30",        "tree",
                                            "shot back.png",  "events",         "logs",           "quit"};
    auto first = Play(commands);
    const auto home = Read("home.png"), modes = Read("modes.png"), back = Read("back.png");
    EXPECT_NE(home, modes);
    ExpectNoErrors(first[14]);

    auto second = Play(commands);
    for (size_t i = 0; i < std::min(first.size(), second.size()); ++i) {
        if (commands[i] != "logs") EXPECT_EQ(first[i], second[i]) << commands[i]; // they name the run's folder
    }
    EXPECT_TRUE(home == Read("home.png") && modes == Read("modes.png") && back == Read("back.png"));
}

TEST_F(Flow, TheArrowsReachEveryGuest) {
    // First beside a thumb that holds the tablet and never lies quite still.
    std::vector<std::string> commands{"wait BtnStart", "step 60", "press 3,240 1", "move 20,240 1"};
    for (int guest = 2; guest <= 5; ++guest)
        commands = Then(commands, {"tap BtnNextModel", "move 21,240 1", "step 60", "move 20,240 1"});
    commands = Then(commands, {"gone BtnNextModel", "release 1"});
    for (int guest = 4; guest >= 1; --guest) commands = Then(commands, {"tap BtnLastModel", "step 60"});
    Play(Then(commands, {"gone BtnLastModel", "quit"}));
}

TEST_F(Flow, SettingsOutliveAKill) {
    std::vector<std::string> first{"wait BtnStart", "tap BtnSetting", "wait BtnMusic", "step 30"}, second = first;
    first.insert(first.end(), {"tap BtnMusic", "tap BtnVibration"});
    second.insert(second.end(), {"find BtnMusic", "find BtnSound", "find BtnVibration", "quit"});
    PlayAndKill(first, "--data player");
    auto after = Play(second, "--data player");
    EXPECT_EQ(after[4]["sprite"], "off");
    EXPECT_EQ(after[5]["sprite"], "on");
    EXPECT_EQ(after[6]["sprite"], "off");
}

TEST_F(Flow, AGuestWhoWasAnnouncedBeforeAKillIsSetFreeOnceAtHome) {
    const std::string lock = "find CharacterLock"; // the first: hers, until her padlock has burst
    PlayAndKill(Then(ToThePhoto, {"wait LikesNums", "step 45", "tap BtnNext", "wait BtnSelectNewModel"}),
                "--data player");
    const std::vector<std::string> home{"wait BtnStart", lock, "step 300", lock, "find CharacterName"};
    PlayAndKill(home, "--data player");
    const auto greeted = Read("answers");
    EXPECT_THAT(greeted, testing::HasSubstr("Character_Unlock_2"));
    EXPECT_THAT(greeted, testing::HasSubstr("Character_Unlock_3"));
    EXPECT_THAT(greeted, testing::HasSubstr("Nia"));
    EXPECT_EQ(Play(Then(home, {"quit"}), "--data player")[1]["sprite"], "Character_Unlock_3");
}

// It would call a finger to where none reaches.
TEST_F(Flow, TheGloveRestsBelowADialog) {
    const std::string hand = "find BtnStart/Glove/Hand";
    const auto answers = Play({"wait BtnStart", "tap BtnSetting", "wait BtnMusic", hand, "step 40", "tap BtnClose",
                               "gone SettingUI", hand, "quit"});
    EXPECT_FALSE(answers[3]["enabled"]);
    EXPECT_TRUE(answers[7]["enabled"]);
}

TEST_F(Flow, WhoCantReadAPageGetsAwayFromItByATapBeside) {
    Play({"wait BtnStart", "tap BtnSetting", "wait BtnMusic", "step 30", "tap BtnPrivatePolicy", "step 30",
          "tap 135,240", "wait HostPage", "tap 8,240", "gone HostPage", "wait BtnMusic", "quit"});
}

// The cards go sideways only.
TEST_F(Flow, AGuestGigglesAlsoUnderATapThatSlipsUpwards) {
    const std::string body = "find Acting/Body";
    const auto answers =
        Play({"wait BtnStart", "step 60", body, "press 135,260", "move 135,290", "release", "step 20", body, "quit"});
    EXPECT_NE(answers[7]["rect"], answers[2]["rect"]);
}

// The first finger counts; what the second one touches has stopped listening.
TEST_F(Flow, TwoFingersOnTwoButtonsOpenOneScreen) {
    const std::string start = "tap 135,96", setting = "tap 26,414", shop = "tap 244,414";
    const struct {
        std::string first, second, opens, stays;
    } cases[] = {{start, setting, "BtnMakeup", "SettingUI"},
                 {start, shop, "BtnMakeup", "ShopUI"},
                 {shop, start, "BtnRestore", "CharacerReadyUI"},
                 {setting, shop, "BtnMusic", "ShopUI"}};
    for (auto& [first, second, opens, stays] : cases) {
        const auto answers =
            Play({"wait BtnStart", "step 60", first, second, "step 200", "find " + opens, "gone " + stays, "quit"});
        EXPECT_TRUE(answers[5]["reached"]) << first << ", " << second;
    }
}

// What comes up has its cross, or its way on, where the finger is.
TEST_F(Flow, ASlowDoubleTapOpensAndStays) {
    const auto answers =
        Play({"wait BtnStart", "step 60", "tap 244,414", "step 30", "tap 244,414", "step 60", "find BtnRestore",
              "tap 244,414", "step 60", "tap 206,32", "step 30", "tap 206,32", "step 200", "find BtnJoin", "quit"});
    EXPECT_TRUE(answers[6]["reached"]);
    EXPECT_TRUE(answers[13]["reached"]);
}

TEST_F(Flow, AChildHammersOnTheKeysAndPlaysOn) {
    std::vector<std::string> commands{"wait BtnStart"};
    for (char letter = 'A'; letter <= 'Z'; ++letter) commands.push_back(std::string("key ") + letter);
    Play(Then(commands, {"tap BtnStart", "wait BtnMakeup", "quit"}));
}

} // namespace
