// A child's manicure from outside: the phone dies, and the nail is there; a whole game to its photo.

#include "flow.h"

namespace {

const std::vector<std::string> ToTheHand{"wait BtnStart",   "tap BtnStart",    "wait BtnManicure", "step 30",
                                         "tap BtnManicure", "wait PnlFinger2", "step 150"};

TEST_F(Flow, APaintedNailIsCopiedBakedAndPhotographedAlthoughThePhoneDied) {
    const std::string options = "--data player";
    PlayAndKill(Then(ToTheHand, {"tap PnlFinger2", "wait RawImageNail", "step 150", "drag 135,210 135,300 0.4",
                                 "tap PaintStepItem#2", "step 60", "drag 250,30 20,30 0.3", "step 40",
                                 "tap BtnAD", // the last pattern, for a video
                                 "step 400", "gone BtnAD", "tap PaintStepItem#4", "step 60", "tap PaintGoodsItem#1",
                                 "step 40", "tap BtnNext"}),
                options);

    const auto game = Play(Then(ToTheHand, {"find PnlFinger2/ImgCircle",
                                            "find PnlFinger3/ImgCircle",
                                            "press 87,320", // as long as small children do
                                            "step 40",
                                            "release",
                                            "wait RawImageNail",
                                            "step 150",
                                            "tap BtnNext",
                                            "gone ManicureDrawUI",
                                            "step 150",
                                            "gone ManicureCopyTipsUI",
                                            "tap BtnCopyAll",
                                            "tap BtnBBQ", // before the last copy is there
                                            "step 60",
                                            "find PnlFinger5/ImgCircle",
                                            "find BtnBBQ",
                                            "wait BtnFinish",
                                            "step 10",
                                            "tap BtnFinish",
                                            "step 60",
                                            "tap ManicureRingItem#1",
                                            "step 20",
                                            "find RingLocation1/WearRingItem",
                                            "tap BtnNext",
                                            "wait BtnCapture",
                                            "step 10",
                                            "tap BtnCapture",
                                            "wait LikesNums",
                                            "logs",
                                            "quit"}),
                           options);
    const auto answer = [&](size_t command) -> const Json& { return game.at(ToTheHand.size() + command); };
    EXPECT_FALSE(answer(0)["shown"]);
    EXPECT_TRUE(answer(1)["shown"]);
    EXPECT_FALSE(answer(14)["shown"]);
    EXPECT_FALSE(answer(15)["shown"]);
    EXPECT_TRUE(answer(22)["shown"]);
    ExpectNoErrors(answer(28));
    EXPECT_EQ(std::distance(fs::directory_iterator(folder / "player/LocalFile/Velmira2/nail"), {}), 6)
        << "five nails, and how the second looked before it was opened again";
}

TEST_F(Flow, WhoStopsPlayingWhilePaintingANailKeepsIt) {
    Play(Then(ToTheHand,
              {"tap PnlFinger2", "wait RawImageNail", "step 150", "press 135,210", "move 135,300", "step 5", "quit"}),
         "--data player");
    EXPECT_FALSE(
        Play(Then(ToTheHand, {"find PnlFinger2/ImgCircle", "quit"}), "--data player").at(ToTheHand.size())["shown"]);
}

TEST_F(Flow, ABannerLeavesEveryNailButtonInReach) {
    fs::create_directories(folder / "player");
    std::ofstream(folder / "player/host.json") << R"({"answers": {"getBannerSizeScale": 0.12}})";
    Play(Then(ToTheHand, {"tap PnlFinger2",  "wait RawImageNail",   "step 150",           "tap BtnPiantPointSmall",
                          "tap BtnNext",     "gone ManicureDrawUI", "step 150",           "gone ManicureCopyTipsUI",
                          "tap BtnBBQ",      "wait BtnRestoreNail", "tap BtnRestoreNail", "tap BtnBBQ",
                          "wait BtnFinish",  "tap BtnFinish",       "wait BtnNext",       "tap BtnNext",
                          "wait BtnCapture", "tap BtnCapture",      "wait LikesNums",     "quit"}),
         "--data player");
}

TEST_F(Flow, WhoIsAskedWhetherToStopPlayingHasTheSamePhoto) {
    const auto photo = [this](const std::string& player, const std::vector<std::string>& afterTheShutter) {
        auto commands = Then(ToTheHand, {"tap PnlFinger2", "wait RawImageNail", "step 150", "tap BtnPiantPointSmall",
                                         "tap BtnNext", "gone ManicureDrawUI", "step 150", "gone ManicureCopyTipsUI",
                                         "tap BtnBBQ", "wait BtnFinish", "tap BtnFinish", "wait BtnNext", "tap BtnNext",
                                         "wait BtnCapture", "step 30", "tap BtnCapture"});
        Play(Then(Then(commands, afterTheShutter), {"wait LikesNums", "quit"}), "--data " + player);
        return Read(fs::directory_iterator(folder / player / "LocalFile/Velmira2/photos")->path().c_str());
    };
    EXPECT_TRUE(photo("calm", {}) == photo("hasty", {"key Back", "step 60", "key Back"}));
}

// The other hand's finger rests on a nail while the screen changes, and lifts where nobody hears it.
TEST_F(Flow, ANailStillOpensAfterTwoHandsWereOnIt) {
    const std::vector<std::string> back{"step 150", "tap BtnNext", "gone ManicureDrawUI", "step 150",
                                        "gone ManicureCopyTipsUI"};
    auto commands = Then(Then(ToTheHand, {"find RawImgManicure2", "tap PnlFinger2", "wait RawImageNail"}), back);
    commands = Then(
        commands, {"wait BtnCopyAll", "press 87,320", "press 134,347 1", "release 1", "release", "wait RawImageNail"});
    commands = Then(Then(commands, back), {"gone BtnCopyAll"}); // it would wipe one of the two
    const auto answers =
        Play(Then(commands, {"find RawImgManicure2", "tap PnlFinger2", "wait RawImageNail", "logs", "quit"}));
    ExpectNoErrors(answers[answers.size() - 2]);
    EXPECT_EQ(answers[answers.size() - 5]["rect"], answers[ToTheHand.size()]["rect"]);
}

} // namespace
