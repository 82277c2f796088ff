#include "debugger/host/debugger_system.h"

#include "debugger/host/log_viewer.h"
#include "debugger/host/other_pages.h"
#include "debugger/information/input_pages.h"
#include "debugger/information/machine_pages.h"
#include "debugger/information/program_pages.h"
#include "debugger/memory/runtime_memory_information_window.h"
#include "debugger/memory/runtime_memory_summary_window.h"
#include "debugger/windows/widgets.h"
#include "engine/motion/animation.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/audio.h"
#include "engine/system/application.h"
#include "engine/text/text.h"
#include "kernel/saving/global_data.h"

#include <fmt/format.h>

namespace CommonGameModule::Debugger {

using namespace GameFrame;

// Life

void DebuggerSystem::OnCreate() {
    if (I) {
        Log::Warning("场景里面有多个日志系统，删除后创建的一个");
        SceneObject::DestroyNow(sceneObject);
        return;
    }
    I = this;
    sceneObject->SurviveSceneLoads();
}

void DebuggerSystem::OnStart() {
    manager.emplace();
    if (GlobalData::IsReleaseVersion()) return sceneObject->SetActive(false);
    manager->ActiveWindow = true;
    constexpr float DesignWidth = 720;
    WindowScale *= Application::ScreenSize().x / DesignWidth;
    SetSkin();
    RegisterWindows();
    SceneObject::Create(LogViewer::ObjectName, sceneObject)->AddComponent<LogViewer>();
}

void DebuggerSystem::OnDestroy() {
    if (manager) manager->Shutdown();
}

void DebuggerSystem::OnUpdate() {
    if (!ActiveWindow()) return;
    fpsCounter.Update(Time::Delta(), Time::UnscaledDelta());
    manager->Update(Time::Delta(), Time::UnscaledDelta());
}

void DebuggerSystem::ResetLayout() {
    IconRect = DefaultIconRect;
    WindowRect = DefaultWindowRect;
    WindowScale = DefaultWindowScale;
}

// Windows

void DebuggerSystem::RegisterWindows() {
    using Memory = RuntimeMemoryInformationWindow;
    const auto none = [](const Type&) { return false; }; // the engine has no objects of that kind
    // Their order is that of the tabs.
    const std::pair<const char*, Ptr<IDebuggerWindow>> windows[] = {
        {"游戏日志", console},
        {"Information/System", New<SystemInformationWindow>()},
        {"Information/Environment", New<EnvironmentInformationWindow>()},
        {"Information/Screen", New<ScreenInformationWindow>()},
        {"Information/Graphics", New<GraphicsInformationWindow>()},
        {"Information/Input/Summary", New<InputSummaryInformationWindow>()},
        {"Information/Input/Touch", New<InputTouchInformationWindow>()},
        {"Information/Input/Location", New<InputLocationInformationWindow>()},
        {"Information/Input/Acceleration", New<InputAccelerationInformationWindow>()},
        {"Information/Input/Gyroscope", New<InputGyroscopeInformationWindow>()},
        {"Information/Input/Compass", New<InputCompassInformationWindow>()},
        {"Information/Other/Scene", New<SceneInformationWindow>()},
        {"Information/Other/Path", New<PathInformationWindow>()},
        {"Information/Other/Time", New<TimeInformationWindow>()},
        {"Information/Other/Quality", New<QualityInformationWindow>()},
        {"Information/Other/Web Player", New<WebPlayerInformationWindow>()},
        {"Profiler/Summary", New<ProfilerInformationWindow>()},
        {"Profiler/Memory/总览", New<RuntimeMemorySummaryWindow>()},
        {"Profiler/Memory/All", New<Memory>("Object", [](const Type&) { return true; })},
        {"Profiler/Memory/贴图", Memory::Of<Texture>()},
        {"Profiler/Memory/Mesh", New<Memory>("Mesh", none)},
        {"Profiler/Memory/材质", Memory::Of<Material>()},
        {"Profiler/Memory/Shader", New<Memory>("Shader", none)},
        {"Profiler/Memory/动画", Memory::Of<AnimationSet>()},
        {"Profiler/Memory/音频", Memory::Of<AudioClip>()},
        {"Profiler/Memory/Font", Memory::Of<Font>()},
        {"Profiler/Memory/Text", Memory::Of<TextAsset>()},
        {"Profiler/Memory/序列化", Memory::Of<Template>()},
        {"Other/Settings", New<SettingsWindow>()},
        {"Other/Operations", New<OperationsWindow>()},
    };
    for (auto& [path, window] : windows) RegisterDebuggerWindow(path, window);
}

void DebuggerSystem::SetActiveWindow(bool isActive) {
    if (manager) manager->ActiveWindow = isActive;
}

void DebuggerSystem::RegisterDebuggerWindow(const std::string& path, Ptr<IDebuggerWindow> window,
                                            const Args& arguments) {
    if (ActiveWindow()) manager->RegisterDebuggerWindow(path, window, arguments);
}
bool DebuggerSystem::UnregisterDebuggerWindow(const std::string& path) {
    return ActiveWindow() && manager->UnregisterDebuggerWindow(path);
}
Ptr<IDebuggerWindow> DebuggerSystem::GetDebuggerWindow(const std::string& path) const {
    return ActiveWindow() ? manager->GetDebuggerWindow(path) : nullptr;
}
bool DebuggerSystem::SelectDebuggerWindow(const std::string& path) {
    return ActiveWindow() && manager->SelectDebuggerWindow(path);
}
void DebuggerSystem::GetRecentLogs(ConsoleWindow::Lines* results) const {
    if (ActiveWindow()) console->GetRecentLogs(results);
}
void DebuggerSystem::GetRecentLogs(ConsoleWindow::Lines* results, int count) const {
    if (ActiveWindow()) console->GetRecentLogs(results, count);
}

// Drawing

namespace {

// A window of ours is moved by its upper part and is never larger than the screen or outside of it, whatever was
// stored.
class MovableWindow {
public:
    MovableWindow(Rect& place, const std::string& title, float titleHeight) {
        const Vec2 screen = Gui::Size();
        const ImVec2 size{std::min(place.width, screen.x), std::min(place.height, screen.y)};
        const ImVec2 at{std::clamp(place.x, 0.0f, screen.x - size.x), std::clamp(place.y, 0.0f, screen.y - size.y)};
        ImGui::SetNextWindowPos(at);
        ImGui::SetNextWindowSize(size);
        ImGui::PushStyleVar(ImGuiStyleVar_WindowMinSize, {1, 1});
        ImGui::Begin("debugger", nullptr,
                     ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings |
                         ImGuiWindowFlags_NoScrollWithMouse);
        ImGui::PopStyleVar();
        ImGui::SetCursorPos({0, 0});
        ImGui::InvisibleButton("title", {size.x, titleHeight});
        Gui::WriteInside(title, ImGui::GetItemRectMin(), ImGui::GetItemRectMax());
        const ImVec2 moved = ImGui::GetIO().MouseDelta;
        if (!ImGui::IsItemActive() || (moved.x == 0 && moved.y == 0)) return;
        place.x = at.x + moved.x;
        place.y = at.y + moved.y;
    }
    ~MovableWindow() { ImGui::End(); }
};

} // namespace

void DebuggerSystem::OnGui() {
    if (!ActiveWindow()) return;
    Gui::SetScale(WindowScale);
    ShowFullWindow ? DrawFullWindow() : DrawIconWindow();
}

void DebuggerSystem::DrawIconWindow() {
    const MovableWindow window(IconRect, "<b>帧率</b>", 0.3f * IconRect.height);
    console->RefreshCount();
    const LogType worst = console->FatalCount() > 0     ? LogType::Exception
                          : console->ErrorCount() > 0   ? LogType::Error
                          : console->WarningCount() > 0 ? LogType::Warning
                                                        : LogType::Log;
    ImGui::SetCursorPos({0.1f * IconRect.height, 0.3f * IconRect.height});
    const ImVec2 size{0.8f * DefaultIconRect.width, 0.6f * DefaultIconRect.height};
    const std::string text = fmt::format("<b>FPS: {:.2f}</b>", fpsCounter.CurrentFps());
    if (Button(Colored(console->GetLogColor(worst), text) + "###fps", size)) ShowFullWindow = true;
}

void DebuggerSystem::DrawFullWindow() {
    const MovableWindow window(WindowRect, "<b>游戏日志系统</b>", BarHeight());
    DrawWindowGroup(*manager->DebuggerWindowRoot());
}

void DebuggerSystem::DrawWindowGroup(DebuggerWindowGroup& group) {
    const int count = group.DebuggerWindowCount();
    std::vector<std::string> names = group.GetDebuggerWindowNames();
    for (auto& name : names) name = "<b>" + name + "</b>";
    if (&group == &*manager->DebuggerWindowRoot()) names.push_back("<b>关闭</b>");
    group.SelectedIndex = std::min(group.SelectedIndex, count - 1); // the last may have gone
    ImGui::PushID(&group);
    const int index = Toolbar(names, group.SelectedIndex, BarHeight());
    ImGui::PopID();
    if (index >= count) {
        ShowFullWindow = false;
        return;
    }
    if (!group.SelectedWindow()) return;
    if (index != group.SelectedIndex) {
        group.SelectedWindow()->OnLeave();
        group.SelectedIndex = index;
        group.SelectedWindow()->OnEnter();
        failure.reset();
    }
    const auto selected = group.SelectedWindow();
    if (const auto inner = selected.As<DebuggerWindowGroup>())
        DrawWindowGroup(*inner);
    else
        DrawPage(*selected);
}

void DebuggerSystem::DrawPage(IDebuggerWindow& page) {
    if (!failure) {
        try {
            return Gui::Attempt([&] { page.OnDraw(); });
        } catch (const std::exception& error) {
            failure = error.what();
            Log::Exception("a page of the debugger", error);
        }
    }
    Gui::Label(*failure);
}

} // namespace CommonGameModule::Debugger
