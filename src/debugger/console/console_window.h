#pragma once
// The log console: keeps the last lines, shows them by level, and of the selected one who wrote it.

#include "debugger/console/log_node.h"
#include "engine/base/math.h"
#include "kernel/modules/debugger_manager.h"

#include <deque>
#include <thread>

namespace CommonGameModule::Debugger {

class ConsoleWindow : public GameFrame::IDebuggerWindow {
public:
    bool LockScroll = true; // at the end
    int MaxLine = 100;
    bool InfoFilter = true, WarningFilter = true, ErrorFilter = true, FatalFilter = true; // show lines of that level
    Color InfoColor{}, WarningColor{1, 235 / 255.0f, 4 / 255.0f}, ErrorColor{1, 0, 0};
    Color FatalColor{178 / 255.0f, 0.2f, 0.2f};

    void Initialize(const Args& arguments) override;
    void Shutdown() override;
    void OnEnter() override;
    void OnUpdate(float frameTime, float unscaledFrameTime) override; // stores switches that have changed
    void OnDraw() override;

    void RefreshCount();
    int InfoCount() const { return counts[size_t(LogType::Log)]; }
    int WarningCount() const { return counts[size_t(LogType::Warning)]; }
    int ErrorCount() const { return counts[size_t(LogType::Error)]; }
    int FatalCount() const { return counts[size_t(LogType::Exception)]; }

    // Oldest first. The lines stay the console's.
    using Lines = std::vector<const LogNode*>;
    void GetRecentLogs(Lines* results) const;
    void GetRecentLogs(Lines* results, int count) const;
    Color GetLogColor(LogType type) const;
    std::string GetLogString(const LogNode& line) const;
    void ClearLogs();
    void Select(const LogNode* line); // whose writers are shown; nothing for none
    const LogNode* Selected() const { return selected; }

private:
    void OnLogMessageReceived(std::string_view message, LogType type);
    void DropOldest();
    bool IsShown(const LogNode& line) const;
    void DrawToolbar();
    void DrawLines(float height);
    void DrawDetails(float height);

    std::deque<std::unique_ptr<LogNode>> lines;
    const LogNode* selected = nullptr;
    bool isSelectedAnew = false;
    std::array<int, 5> counts{}; // by LogType
    std::thread::id mainThread;
    int listener = 0;
};

} // namespace CommonGameModule::Debugger
