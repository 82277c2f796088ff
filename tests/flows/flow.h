#pragma once
// The packed game, played from outside by the agent's commands.

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <unistd.h>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

class Flow : public testing::Test {
protected:
    void SetUp() override { fs::create_directories(folder); }
    void TearDown() override { fs::remove_all(folder); }

    std::string Run(const std::string& options) const {
        return "cd " + folder.string() + " && echo $$ >pid && exec '" + program.string() +
               "' --headless --agent --size 270x480 " + options + " >answers 2>log";
    }
    static std::vector<std::string> Then(std::vector<std::string> commands, const std::vector<std::string>& more) {
        commands.insert(commands.end(), more.begin(), more.end());
        return commands;
    }
    // From home to her clothes, and on through the game to its photo
    static inline const std::vector<std::string> IntoDressUp{
        "wait BtnStart", "tap BtnStart",   "wait BtnDressup",
        "step 30",       "tap BtnDressup", "wait OK_Btn",
        "step 30",       "tap OK_Btn",     "wait MakeupItem/MakeupIcon#2",
        "step 60",
    };
    static inline const std::vector<std::string> InDressAndShoes{
        "tap BodyItem/DiImg#4", // a dress
        "step 5",
        "tap MakeupItem/MakeupIcon#2",
        "tap BodyItem/DiImg#5", // shoes
        "step 5",
        "tap MakeupItem/MakeupIcon#2",
    };
    static inline const std::vector<std::string> ToTheCamera{
        "wait BtnBodyPreview",     "step 40", "tap BtnBodyPreview",
        "wait BackgroundNextStep", "step 40", "tap BackgroundNextStep",
        "wait BtnShutter",         "step 40",
    };
    static inline const std::vector<std::string> ToThePhoto =
        Then(Then(IntoDressUp, InDressAndShoes), Then(ToTheCamera, {"tap BtnShutter"}));
    // One answer a command.
    std::vector<Json> Play(const std::vector<std::string>& commands, const std::string& options = "") {
        std::ofstream script(folder / "commands");
        for (auto& command : commands) script << command << '\n';
        script.close();
        EXPECT_EQ(std::system((Run(options) + " <commands").c_str()), 0) << Read("log");

        std::vector<Json> answers;
        std::ifstream lines(folder / "answers");
        for (std::string line; std::getline(lines, line);) {
            answers.push_back(Json::parse(line));
            EXPECT_TRUE(answers.back()["ok"]) << commands.at(answers.size() - 1) << ": " << line;
        }
        EXPECT_EQ(answers.size(), commands.size());
        return answers;
    }
    // Ends like a phone without power, right after the last answer.
    void PlayAndKill(const std::vector<std::string>& commands, const std::string& options) {
        fs::remove(folder / "answers"); // of the game before
        FILE* game = popen(Run(options).c_str(), "w");
        for (auto& command : commands) std::fprintf(game, "%s\n", command.c_str());
        std::fflush(game);
        const auto answered = [this] { return std::ranges::count(Read("answers"), '\n'); };
        for (int i = 0; i < 6000 && answered() < long(commands.size()); ++i) usleep(10000);
        kill(std::stoi(Read("pid")), SIGKILL);
        pclose(game);
    }
    // What "logs" answered.
    static void ExpectNoErrors(const Json& logs) {
        for (auto& log : logs["logs"]) EXPECT_THAT(log["type"], testing::AnyOf("Log", "Warning")) << log["text"];
    }
    std::string Read(const char* file) const {
        std::ifstream in(folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }

    fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "velmira2";
    const fs::path folder = fs::temp_directory_path() / ("flow-" + std::to_string(getpid()));
};
