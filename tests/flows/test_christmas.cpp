// From a finished look over the gift tree into the next game, from outside.

#include "flow.h"

namespace {

class Christmas : public Flow {};

TEST_F(Christmas, TheTreeKeepsTheLookAndLeadsToTheNext) {
    const auto answers = Play(Then(ToThePhoto,
                                   {
                                       // the offer to send it in, which stays for who taps on at the shutter's place
                                       "wait Panel/BtnBack",
                                       "step 30",
                                       "press 135,40",
                                       "release",
                                       "tap Panel/BtnBack",
                                       "wait BtnMyMakeup",
                                       "step 120",
                                       "find NowScoreTxt",
                                       "find NewestLook",
                                       "tap BtnMyMakeup",
                                       "step 10",
                                       "tap Photo/PhotoImg",
                                       "step 40",
                                       "tap 135,240", // anywhere
                                       "tap BtnHome",
                                       // the tree again, from home, and on to a make-up
                                       "wait BtnStart",
                                       "step 60",
                                       "find CharacterName", // the new guest
                                       "tap BtnChristmas",
                                       "wait BtnJoin",
                                       "step 60",
                                       "tap BtnJoin",
                                       "wait FaceAcne/acne_1",
                                       "logs",
                                       "quit",
                                   }),
                              "--data player");
    EXPECT_EQ(answers[32]["text"], "8");
    EXPECT_EQ(answers[33]["shown"], true); // at the top of the tree
    EXPECT_EQ(answers[42]["text"], "Nia");
    ExpectNoErrors(answers[48]);
}

} // namespace
