// From the shutter to the next guest and into the album, from outside, in windows of two shapes.

#include "flow.h"

namespace {

class AfterGame : public Flow, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Windows, AfterGame, testing::Values("270x480", "270x600"));

TEST_P(AfterGame, TheNextGuestComesAndThePhotoStays) {
    const std::string options = std::string("--data player --size ") + GetParam();
    const auto answers = Play(Then(ToThePhoto,
                                   {
                                       // the result, and her photo among the pictures of the device
                                       "wait LikesNums",
                                       "step 20",
                                       "tap Save_Btn",
                                       "step 30",
                                       "find LikesNums",
                                       "tap BtnNext",
                                       // the new guest
                                       "wait BtnSelectNewModel",
                                       "step 30",
                                       "tap BtnSelectNewModel",
                                       "wait BtnStart",
                                       "find CharacterLock", // she is a paper shape until her padlock bursts
                                       "step 240",
                                       "find CharacterLock",
                                       "find CharacterName",
                                       "logs",
                                       "quit",
                                   }),
                              options);
    EXPECT_THAT(answers[29]["text"], testing::EndsWith(" likes"));
    EXPECT_EQ(answers[35]["sprite"], "Character_Unlock_2");
    EXPECT_EQ(answers[37]["sprite"], "Character_Unlock_3");
    EXPECT_EQ(answers[38]["text"], "Nia");
    ExpectNoErrors(answers[39]);
    const auto pictures = fs::directory_iterator(folder / "player/Pictures/Velmira 2");
    EXPECT_EQ(std::distance(begin(pictures), end(pictures)), 1);

    const auto album = Play(
        {
            "wait BtnStart",
            "step 60",
            "tap BtnPhoto",
            "wait Photo_S",
            "step 60",
            "tap Photo_S",
            "wait detailed_photo",
            "step 40",
            "tap detailed_CloseBtn",
            "step 5",
            "tap Home_Btn",
            "step 60",
            "find BtnStart",
            "quit",
        },
        options);
    EXPECT_TRUE(album[12]["reached"]);
}

} // namespace
