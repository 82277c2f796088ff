#include "flow.h"

namespace {

TEST_F(Flow, ASecondGameLeavesTheFirstOnesFolderAlone) {
    FILE* first = popen(Run("--data player").c_str(), "w");
    std::fputs("wait BtnStart\n", first);
    std::fflush(first);
    for (int i = 0; i < 6000 && Read("answers").empty(); ++i) usleep(10000);

    EXPECT_NE(std::system((Run("--data player") + " 2>second </dev/null").c_str()), 0);
    EXPECT_THAT(Read("second"), testing::HasSubstr("Velmira 2 is already running"));
    std::fputs("quit\n", first);
    EXPECT_EQ(pclose(first), 0);
    Play({"wait BtnStart", "quit"}, "--data player");
}

} // namespace
