// A tester looks into the running game.

#include "flow.h"

namespace {

TEST_F(Flow, ATestBuildShowsItsLogOverTheGame) {
    fs::create_directories(folder / "tester");
    std::ofstream(folder / "tester/host.json") << R"({"answers": {"isDebugVersion": true}})";
    const std::vector<std::string> commands{"wait BtnStart", "tap 22,450",     "step 2",
                                            "tap 100,300",   "shot log.png",   "tap 230,446",
                                            "step 2",        "tap BtnSetting", "quit"};
    const auto answers = Play(commands, "--data tester");
    for (size_t onDebugger : {1, 3, 5}) EXPECT_EQ(answers[onDebugger]["tapped"], "GUI") << commands[onDebugger];
    EXPECT_EQ(answers[7]["tapped"], "BtnSetting") << "it was closed";
    EXPECT_GT(fs::file_size(folder / "log.png"), 0u);
}

} // namespace
