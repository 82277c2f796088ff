#include "debugger/host/log_viewer.h"

#include "debugger/host/debugger_system.h"
#include "debugger/windows/widgets.h"
#include "engine/scene/scene_object.h"
#include "engine/widgets/input.h"
#include "kernel/events/msg_dispatcher.h"

namespace CommonGameModule::Debugger {

using GameFrame::MsgDispatcher;

namespace {

// Both components draw into one window, the viewer first.
class WholeScreen {
public:
    explicit WholeScreen(float top) {
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({Gui::Size().x, Gui::Size().y});
        ImGui::Begin(LogViewer::ObjectName, nullptr,
                     ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings);
        ImGui::SetCursorPosY(top);
    }
    ~WholeScreen() { ImGui::End(); }
};

} // namespace

void LogViewer::OnUpdate() {
    if (Input::WentKeyDown(int(KeyCode::F12))) IsShown = !IsShown;
}

void LogViewer::OnGui() {
    const auto functions = sceneObject->GetOrAddComponent<ReportExtensionGameCustom>();
    functions->isUse = false;
    if (!IsShown) return;
    const WholeScreen window(0);
    if (Button(isGmView ? "Log###view" : "GM###view", {0, 2 * ElementSize})) isGmView = !isGmView;
    functions->isUse = isGmView;
    if (!isGmView) DrawLog();
}

void LogViewer::DrawLog() {
    ConsoleWindow::Lines lines;
    DebuggerSystem::I->GetRecentLogs(&lines);
    const Scroll log(this);
    for (auto* line : lines) Gui::Label(DebuggerSystem::I->Console().GetLogString(*line));
}

// Functions

Ref<ReportExtensionGameCustom> ReportExtensionGameCustom::I() {
    const auto viewer = SceneObject::Find(LogViewer::ObjectName);
    return viewer ? viewer->GetOrAddComponent<ReportExtensionGameCustom>() : nullptr;
}

void ReportExtensionGameCustom::AddFunction(const std::string& name, const TestFunctions::Callback& callback) {
    if (const auto panel = I()) panel->functions.all.push_back({name, callback});
}

void ReportExtensionGameCustom::SetFunName(const TestFunctions::Callback& callback, const std::string& name) {
    if (const auto panel = I()) panel->functions.Rename(callback, name);
}

void ReportExtensionGameCustom::OnCreate() {
    MsgDispatcher::AddEventListener(GameFrame::GlobalEventType::ExitGame,
                                    On<&ReportExtensionGameCustom::ClearOnExitGame>(this));
}

void ReportExtensionGameCustom::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GameFrame::GlobalEventType::ExitGame,
                                       On<&ReportExtensionGameCustom::ClearOnExitGame>(this));
}

void ReportExtensionGameCustom::ClearOnExitGame(const Args&) { functions.all.clear(); }

void ReportExtensionGameCustom::OnGui() {
    if (!isUse) return;
    const WholeScreen window(3 * LogViewer::ElementSize);
    functions.Draw();
}

} // namespace CommonGameModule::Debugger
