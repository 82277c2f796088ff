#pragma once
// The diagnostic overlay of test builds: a small icon with the frame rate, and behind it the log console and the pages.
// In a release build it goes to sleep before the first frame, and every operation does nothing.

#include "debugger/console/console_window.h"
#include "debugger/host/fps_counter.h"
#include "debugger/memory/reference_pool_information_window.h"
#include "engine/scene/component.h"

#include <optional>

namespace CommonGameModule::Debugger {

class DebuggerSystem : public Component {
public:
    TYPE(DebuggerSystem, Component)
    static inline Ref<DebuggerSystem> I;

    // In units of the GUI, from the upper left corner of the screen.
    static constexpr Rect DefaultIconRect{10, 10, 100, 100}, DefaultWindowRect{10, 10, 640, 600};
    static constexpr float DefaultWindowScale = 1; // pixels a unit

    Rect IconRect = DefaultIconRect, WindowRect = DefaultWindowRect;
    float WindowScale = DefaultWindowScale;
    bool ShowFullWindow = false; // instead of the icon
    void ResetLayout();

    bool ActiveWindow() const { return manager && manager->ActiveWindow; }
    void SetActiveWindow(bool isActive);

    // These reach the registered windows, and nothing while there are none.
    void RegisterDebuggerWindow(const std::string& path, Ptr<GameFrame::IDebuggerWindow> window,
                                const Args& arguments = {});
    bool UnregisterDebuggerWindow(const std::string& path);
    Ptr<GameFrame::IDebuggerWindow> GetDebuggerWindow(const std::string& path) const;
    bool SelectDebuggerWindow(const std::string& path);
    void GetRecentLogs(ConsoleWindow::Lines* results) const;
    void GetRecentLogs(ConsoleWindow::Lines* results, int count) const;
    const ConsoleWindow& Console() const { return *console; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnGui() override;
    void OnDestroy() override;

private:
    void RegisterWindows();
    void DrawIconWindow();
    void DrawFullWindow();
    void DrawWindowGroup(GameFrame::DebuggerWindowGroup& group);
    void DrawPage(GameFrame::IDebuggerWindow& page);

    std::optional<GameFrame::DebuggerManager> manager; // from the start on
    Ptr<ConsoleWindow> console = New<ConsoleWindow>();
    // Stands under no path: whoever looks into the pools for a day registers it.
    Ptr<ReferencePoolInformationWindow> referencePools = New<ReferencePoolInformationWindow>();
    FpsCounter fpsCounter{0.5f};
    std::optional<std::string> failure; // of the page that is shown: it isn't drawn again until a page is entered
};

} // namespace CommonGameModule::Debugger
