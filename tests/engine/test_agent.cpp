#include "pointer_fixture.h"

#include "engine/device/agent.h"
#include "engine/device/window.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

#include <gmock/gmock.h>
#include <sstream>

namespace Engine {
namespace {

using testing::HasSubstr;

class AgentCommands : public PointerTest {
protected:
    static std::vector<std::string> Run(const std::vector<std::string>& commands) {
        std::stringstream in, out;
        for (auto& command : commands) in << command << "\n";
        RunAgent(in, out);
        std::vector<std::string> answers;
        for (std::string line; std::getline(out, line);) answers.push_back(line);
        return answers;
    }
};

TEST_F(AgentCommands, AnswerEachWithOneLine) {
    auto shop = Picture("Btn Shop", canvas, {200, 200}, {100, 100});
    int clicks = 0;
    shop->AddComponent<Button>()->onClick.Add([&] {
        ++clicks;
        Log::Warning("sold");
        Agent::Note("events", "Sold");
    });
    auto second = Picture("Btn Shop", canvas, {600, 200}, {100, 100});
    second->AddComponent<Button>()->interactable = false;
    Picture("cover", canvas, {600, 200}, {300, 300});
    std::string told;
    Agent::SetHost([&](auto& name, auto& text) { told = name + ":" + text; });

    const std::pair<std::string, std::string> talk[] = {
        {"find \"Btn Shop\"",
         R"({"ok":true,"name":"Btn Shop","shown":true,"enabled":true,"rect":[150,150,100,100],"reached":true})"},
        {"tap \"Btn Shop\"", R"({"ok":true,"tapped":"Btn Shop"})"},
        {"events", R"({"ok":true,"events":["Sold"]})"},
        {"events", R"({"ok":true,"events":[]})"},
        {"logs", R"({"ok":true,"logs":[{"type":"Warning","text":"sold"}]})"},
        {"find \"canvas/Btn Shop\"#2",
         R"("hidden":"is covered by \"cover\"","enabled":false,"rect":[550,150,100,100])"},
        {"wait \"Btn Shop#2\" 0.1", R"({"ok":false,"error":"\"Btn Shop#2\" is covered by \"cover\" after 0.1 s"})"},
        {"tap \"Btn Shop#2\"", R"("ok":false)"},
        {"tap 900,900", R"({"ok":false,"error":"nothing takes a touch at 900,900"})"},
        {"gone cover 0.1", R"({"ok":false,"error":"\"cover\" is still shown after 0.1 s"})"},
        {"tree canvas 1", R"("children":[{"name":"Btn Shop")"},
        {"press 200,200", R"({"ok":true})"},
        {"press 200,200", R"({"ok":false,"error":"the finger is down already"})"},
        {"press 500,500 1", R"({"ok":true})"},
        {"move 200,210", R"({"ok":true})"},
        {"release 1", R"({"ok":true})"},
        {"release 1", R"({"ok":false,"error":"no finger is down"})"},
        {"release", R"({"ok":true})"},
        {"drag 200,200 500,500 0.1", R"({"ok":true})"},
        {"host Paid {\"id\": 5}", R"({"ok":true})"},
        {"key back", R"({"ok":true})"},
        {"focus off", R"({"ok":true})"},
        {"step", R"({"ok":false,"error":"the application is paused until \"focus on\""})"},
        {"focus on", R"({"ok":true})"},
        {"step 2", R"({"ok":true})"},
        {"step 2 3", R"({"ok":false,"error":"\"step\" takes fewer words"})"},
        {"step -1", R"("ok":false)"},
        {"find nobody", R"({"ok":false,"error":"there is no \"nobody\""})"},
        {"dance", R"({"ok":false,"error":"there is no command \"dance\""})"},
    };
    std::vector<std::string> commands;
    for (auto& [command, answer] : talk) commands.push_back(command);
    const auto answers = Run(commands);
    ASSERT_EQ(answers.size(), std::size(talk));
    for (size_t i = 0; i < answers.size(); ++i) EXPECT_THAT(answers[i], HasSubstr(talk[i].second)) << talk[i].first;
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(told, "Paid:{\"id\": 5}");
    Agent::SetHost({});
}

TEST_F(AgentCommands, WaitStepsUntilItIsShown) {
    auto late = Picture("late", canvas, {200, 200}, {100, 100});
    late->SetLocalScale({0, 0, 0});
    system->StartRoutine([late]() -> Routine {
        co_await Seconds(0.5);
        late->SetLocalScale({1, 1, 1});
        co_await Seconds(0.5);
        SceneObject::Destroy(late);
    });
    const double start = Time::Now();
    const auto answers = Run({"wait late", "gone late", "gone nobody"});
    EXPECT_THAT(answers[0], HasSubstr("\"shown\":true"));
    EXPECT_EQ(answers[1], "{\"ok\":true}");
    EXPECT_NEAR(Time::Now() - start, 1, 0.05);
}

TEST_F(AgentCommands, FrameWaitsForWhatIsBusyWhileThereIsPatience) {
    static int asked = 0; // the agent keeps what it was given
    Agent::AddBusy([] { return ++asked < 10; }, 10);
    Agent::AddBusy([] { return true; }, 0.01); // a request that never ends
    Run({"step"});
    EXPECT_GE(asked, 10);
    Run({"step 100"});
}

TEST_F(AgentCommands, ShotIsThePictureOfTheScreen) {
    Window::Open({.isHeadless = true, .width = 100, .height = 200});
    canvas->GetComponent<Canvas>()->Fit();
    auto top = SceneObject::Create("top", canvas);
    top->SetAnchors({0, 0.5f}, {1, 1});
    top->SetOffsets({}, {});
    top->AddComponent<Image>()->color = {1, 0, 0, 1};
    const auto file = std::filesystem::temp_directory_path() / fmt::format("shot_{}.png", getpid());
    EXPECT_EQ(Run({"shot " + file.string()})[0], R"({"ok":true,"size":[100,200]})");
    const Pixels picture = Pixels::Decode(Files::Read(file).value_or(""));
    std::filesystem::remove(file);
    EXPECT_EQ(picture.height, 200);
    EXPECT_EQ(Pixels(picture).At(50, 150), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(Pixels(picture).At(50, 50), (Pixel{0, 0, 0, 255}));
}

} // namespace
} // namespace Engine
