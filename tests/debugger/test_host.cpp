#include "debugger_test.h"

#include "debugger/host/debug_costom_control.h"
#include "debugger/host/log_viewer.h"
#include "debugger/windows/widgets.h"
#include "engine/scene/template.h"
#include "engine/widgets/pointer.h"
#include "presentation/widgets/click_is_over_ui.h"

#include <imgui/imgui.h>

namespace CommonGameModule::Debugger {
namespace {

using testing::ElementsAre, testing::HasSubstr;

class Game : public Component {
public:
    TYPE(Game, Component)
    Texts calls;
    void Rich(const std::string& text) { calls.push_back("rich " + text); }
    void Broken(const std::string&) { throw std::runtime_error("no money"); }
};

class Overlay : public DebuggerTest {};

TEST_F(Overlay, AReleaseBuildHasNoTraceOfIt) {
    device.isDebug = false;
    const auto host = Start();
    const auto game = SceneObject::Create("game")->AddComponent<Game>();
    DebugCostomControl::AddFunction("rich", On<&Game::Rich>(&*game));
    host->RegisterDebuggerWindow("own", New<ConsoleWindow>());
    Frames(3);
    EXPECT_EQ(ImGui::GetCurrentContext(), nullptr);
    EXPECT_FALSE(host->ActiveWindow() || host->SelectDebuggerWindow("own") || host->GetDebuggerWindow("own"));
    EXPECT_TRUE(DebugCostomControl::Functions().all.empty());
    EXPECT_FALSE(SceneObject::Find(LogViewer::ObjectName));
    ConsoleWindow::Lines lines{nullptr};
    Log::Info("unheard");
    host->GetRecentLogs(&lines);
    EXPECT_EQ(lines.size(), 1u) << "left as it was";
}

TEST_F(Overlay, ASecondHostGoesAndTheFirstKeepsItsLines) {
    const Template scene(R"(<scene><node name="host"><DebuggerSystem/></node><node name="other"/></scene>)", nullptr);
    scene.InstantiateScene();
    Frames(1);
    const auto host = DebuggerSystem::I;
    Log::Info("kept");
    scene.InstantiateScene(); // it was loaded again
    Frames(1);
    EXPECT_TRUE(SceneObject::Find("other"));
    EXPECT_EQ(CountLogged("场景里面有多个日志系统"), 1);
    EXPECT_TRUE(DebuggerSystem::I == host);
    ConsoleWindow::Lines lines;
    host->GetRecentLogs(&lines);
    EXPECT_TRUE(std::ranges::any_of(lines, [](auto* line) { return line->LogMessage == "kept"; }));
}

TEST_F(Overlay, TheIconOpensTheWindowAndTheSameTabsComeBack) {
    const auto host = Start();
    Frames(1);
    Tap({60, 80});
    EXPECT_TRUE(host->ShowFullWindow);
    EXPECT_TRUE(host->SelectDebuggerWindow("Information/Screen"));
    Frames(1);
    Tap({630, 90}); // the last tab
    EXPECT_FALSE(host->ShowFullWindow);
    Tap({60, 80});
    EXPECT_TRUE(host->ShowFullWindow);
    EXPECT_TRUE(host->GetDebuggerWindow("Information").As<DebuggerWindowGroup>()->SelectedWindow() ==
                host->GetDebuggerWindow("Information/Screen"));
}

TEST_F(Overlay, AWindowIsDraggedByItsTitleAndNeverOutOfReach) {
    const auto host = Start();
    host->ShowFullWindow = true;
    Frames(1);
    Drag({300, 30}, {320, 130});
    EXPECT_EQ(host->WindowRect, (Rect{30, 110, 640, 600}));
    Drag({320, 130}, {320, 1279});
    Frames(1);
    host->WindowRect = {5000, 5000, 4000, 4000};
    host->WindowScale = 4;
    Frames(2);
    EXPECT_TRUE(Gui::Covers(At({360, 1270})));
    EXPECT_EQ(host->WindowRect, (Rect{5000, 5000, 4000, 4000})) << "what was stored stays";
}

class Failing : public IDebuggerWindow {
public:
    int draws = 0;
    void OnDraw() override {
        ++draws;
        ImGui::BeginChild("left open");
        throw std::runtime_error("no such thing");
    }
};

TEST_F(Overlay, AFailingPageIsToldOnceAndTriedAgainWhenItIsEnteredAnew) {
    const auto host = Start();
    const auto page = New<Failing>();
    host->RegisterDebuggerWindow("fails", page);
    host->SelectDebuggerWindow("fails");
    host->ShowFullWindow = true;
    Frames(10);
    EXPECT_EQ(page->draws, 1);
    EXPECT_EQ(CountLogged("no such thing"), 1);
    Tap({40, 90});  // the console
    Tap({520, 90}); // "fails", before the last tab
    Frames(2);
    EXPECT_EQ(page->draws, 2);
}

class Numbers : public ScrollableDebuggerWindowBase {
public:
    std::vector<int> pressed;

protected:
    void OnDrawScrollableWindow() override {
        for (int i = 0; i < 50; ++i) {
            if (Button(std::to_string(i), {0, 50})) pressed.push_back(i);
        }
    }
};

TEST_F(Overlay, APageScrollsDraggedAnywhereAndByTheWheel) {
    const auto host = Start();
    const auto page = New<Numbers>();
    host->RegisterDebuggerWindow("numbers", page);
    host->SelectDebuggerWindow("numbers");
    host->ShowFullWindow = true;
    Frames(2);
    const Vec2 place{300, 300};
    Tap(place);
    Drag({300, 500}, {300, 388}); // two rows
    Tap(place);
    ASSERT_EQ(page->pressed.size(), 2u) << "dragging presses none";
    EXPECT_EQ(page->pressed[1], page->pressed[0] + 2);
    Input::Scroll(-1);
    Frames(2);
    Tap(place);
    EXPECT_GT(page->pressed.back(), page->pressed[1]);
}

TEST_F(Overlay, WhatLiesBelowHearsNeitherFingersNorKeys) {
    const auto host = Start();
    SceneObject::Create("events")->AddComponent<EventSystem>();
    const auto game = SceneObject::Create("game")->AddComponent<Game>();
    DebugCostomControl::AddFunction("rich", On<&Game::Rich>(&*game));
    host->ShowFullWindow = true;
    host->SelectDebuggerWindow("GM");
    Frames(2);
    EXPECT_TRUE(ClickIsOverUI::Instance().IsPointerOverUIObject(At({300, 400})));
    EXPECT_FALSE(ClickIsOverUI::Instance().IsPointerOverUIObject(At({300, 700})));
    EXPECT_FALSE(Gui::IsTyping());
    Tap({300, 165});
    Frames(1);
    EXPECT_TRUE(Gui::IsTyping());
    Input::Typed("频");
    Frames(2);
    EXPECT_THAT(DebugCostomControl::Functions().inputText, HasSubstr("频"));
    host->ShowFullWindow = false;
    Frames(2);
    EXPECT_FALSE(Gui::IsTyping());
}

// Functions for testers

TEST_F(Overlay, TestFunctionsStandInOrderOnceEach) {
    const auto host = Start();
    const auto game = SceneObject::Create("game")->AddComponent<Game>();
    const auto rich = On<&Game::Rich>(&*game), broken = On<&Game::Broken>(&*game);
    DebugCostomControl::AddFunction("rich", rich);
    DebugCostomControl::AddFunction("broken", broken);
    DebugCostomControl::AddFunction("rich again", rich);
    EXPECT_EQ(CountLogged("当前已经注册过 Rich"), 1);
    DebugCostomControl::SetFunName(rich, "richer");
    auto& functions = DebugCostomControl::Functions();
    ASSERT_EQ(functions.all.size(), 2u);
    EXPECT_EQ(functions.all[0].functionName, "richer");
    EXPECT_EQ(host->GetDebuggerWindow("GM") == DebugCostomControl::I(), true);

    functions.inputText = "3 5";
    host->ShowFullWindow = true;
    host->SelectDebuggerWindow("GM");
    Frames(2);
    Tap({300, 290});
    Tap({300, 230});
    EXPECT_THAT(game->calls, ElementsAre("rich 3 5"));
    EXPECT_EQ(CountLogged("no money"), 1);
}

TEST_F(Overlay, ASecondStartOfTheGameHasItsTestFunctionsToo) {
    const auto host = Start();
    const auto game = SceneObject::Create("game")->AddComponent<Game>();
    host->SelectDebuggerWindow("GM");
    for (int start = 0; start < 2; ++start) {
        DebugCostomControl::AddFunction("rich", On<&Game::Rich>(&*game));
        EXPECT_TRUE(host->SelectDebuggerWindow("GM"));
        host->ShowFullWindow = true;
        Frames(2);
        MsgDispatcher::SendMessage(GlobalEventType::ExitGame);
        EXPECT_FALSE(host->GetDebuggerWindow("GM"));
        Frames(2);
        EXPECT_TRUE(host->ShowFullWindow) << "the last page goes, the window stays";
    }
}

TEST_F(Overlay, TheLogViewerHasFunctionsOfItsOwn) {
    Start();
    const auto game = SceneObject::Create("game")->AddComponent<Game>();
    ReportExtensionGameCustom::AddFunction("rich", On<&Game::Rich>(&*game));
    const Vec2 corner = At({700, 1270});
    EXPECT_FALSE(Gui::Covers(corner));
    Input::Key(int(KeyCode::F12), true);
    Frames(3);
    EXPECT_TRUE(Gui::Covers(corner));
    Tap({400, 30}); // to the functions
    Frames(1);
    EXPECT_TRUE(ReportExtensionGameCustom::I()->isUse);
    Tap({400, 210});
    EXPECT_THAT(game->calls, ElementsAre("rich 1"));
    Input::Key(int(KeyCode::F12), false);
    Input::Key(int(KeyCode::F12), true);
    Frames(2);
    EXPECT_FALSE(Gui::Covers(corner) || ReportExtensionGameCustom::I()->isUse);
}

} // namespace
} // namespace CommonGameModule::Debugger
