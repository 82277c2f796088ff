#include "debugger/console/console_window.h"

#include "debugger/windows/widgets.h"
#include "engine/system/preferences.h"
#include "engine/widgets/input.h"
#include "kernel/tools/clog.h"

#include <fmt/format.h>

namespace CommonGameModule::Debugger {

namespace {

constexpr std::pair<const char*, bool ConsoleWindow::*> Stored[] = {
    {"Debugger.Console.LockScroll", &ConsoleWindow::LockScroll},
    {"Debugger.Console.InfoFilter", &ConsoleWindow::InfoFilter},
    {"Debugger.Console.WarningFilter", &ConsoleWindow::WarningFilter},
    {"Debugger.Console.ErrorFilter", &ConsoleWindow::ErrorFilter},
    {"Debugger.Console.FatalFilter", &ConsoleWindow::FatalFilter},
};

} // namespace

void ConsoleWindow::Initialize(const Args&) {
    mainThread = std::this_thread::get_id();
    listener = Log::Listen(
        [this](std::string_view message, std::string_view, LogType type) { OnLogMessageReceived(message, type); });
    for (auto& [key, field] : Stored) this->*field = Preferences::GetInt(key, 1) == 1;
}

void ConsoleWindow::Shutdown() {
    Log::StopListening(listener);
    ClearLogs();
}

void ConsoleWindow::OnEnter() { Log::Info("OnEnter"); }

void ConsoleWindow::OnUpdate(float, float) {
    for (auto& [key, field] : Stored) {
        if ((Preferences::GetInt(key, 1) == 1) != this->*field) Preferences::SetInt(key, this->*field);
    }
}

// Lines

void ConsoleWindow::OnLogMessageReceived(std::string_view message, LogType type) {
    if (std::this_thread::get_id() != mainThread) return;
    if (type == LogType::Assert) type = LogType::Error;
    lines.push_back(LogNode::Create(type, std::string(message), CallStack::Here()));
    while (int(lines.size()) > MaxLine) DropOldest();
}

void ConsoleWindow::DropOldest() {
    if (selected == lines.front().get()) selected = nullptr; // it comes back as another line
    GameFrame::ReferencePool::Release(std::move(lines.front()));
    lines.pop_front();
}

void ConsoleWindow::Select(const LogNode* line) {
    selected = line;
    isSelectedAnew = true;
}

void ConsoleWindow::ClearLogs() {
    while (!lines.empty()) DropOldest();
}

void ConsoleWindow::RefreshCount() {
    counts = {};
    for (auto& line : lines) ++counts[size_t(line->LogType)];
}

void ConsoleWindow::GetRecentLogs(Lines* results) const {
    if (!results) return GameFrame::CLog::Error("Results is invalid.");
    results->clear();
    for (auto& line : lines) results->push_back(line.get());
}

void ConsoleWindow::GetRecentLogs(Lines* results, int count) const {
    if (!results) return GameFrame::CLog::Error("Results is invalid.");
    if (count <= 0) return GameFrame::CLog::Error("Count is invalid.");
    GetRecentLogs(results);
    results->erase(results->begin(), results->end() - std::min(ptrdiff_t(count), std::ssize(*results)));
}

Color ConsoleWindow::GetLogColor(LogType type) const {
    const Color colors[] = {ErrorColor, Color::White(), WarningColor, InfoColor, FatalColor};
    return colors[size_t(type)];
}

std::string ConsoleWindow::GetLogString(const LogNode& line) const {
    using namespace std::chrono;
    const hh_mm_ss time(line.LogTime.time_since_epoch() % days(1));
    const std::string text =
        fmt::format("[{:02}:{:02}:{:02}.{:03}][{}] {}", time.hours().count(), time.minutes().count(),
                    time.seconds().count(), time.subseconds().count(), line.LogFrameCount, line.LogMessage);
    return line.LogType == LogType::Log ? text : Colored(GetLogColor(line.LogType), text);
}

bool ConsoleWindow::IsShown(const LogNode& line) const {
    const bool filters[] = {ErrorFilter, true, WarningFilter, InfoFilter, FatalFilter};
    return filters[size_t(line.LogType)];
}

// Drawing

void ConsoleWindow::OnDraw() {
    RefreshCount();
    DrawToolbar();
    const float room = ImGui::GetContentRegionAvail().y, details = std::min(120.0f, room / 3);
    DrawLines(room - details - ImGui::GetStyle().ItemSpacing.y);
    DrawDetails(details);
}

void ConsoleWindow::DrawToolbar() {
    const float room = ImGui::GetContentRegionAvail().x, gap = ImGui::GetStyle().ItemSpacing.x;
    const float share = std::min(1.0f, (room - 4 * gap) / 550);
    if (Button("Clear All", {100 * share, BarHeight()})) ClearLogs();
    ImGui::SameLine(0, std::max(gap, room - 3 * gap - 550 * share));
    const std::tuple<std::string, bool&, float> toggles[] = {
        {"Lock Scroll", LockScroll, 120},
        {fmt::format("Info ({})###Info", InfoCount()), InfoFilter, 90},
        {fmt::format("Warning ({})###Warning", WarningCount()), WarningFilter, 120},
        {fmt::format("Error ({})###Error", ErrorCount()), ErrorFilter, 120},
    };
    for (auto& [text, isOn, width] : toggles) {
        if (&isOn != &LockScroll) ImGui::SameLine();
        Toggle(text, isOn, {width * share, BarHeight()});
    }
}

void ConsoleWindow::DrawLines(float height) {
    Lines all;
    GetRecentLogs(&all);
    const LogNode* pressed = nullptr;
    bool isSelectedShown = false;
    const Scroll list(&lines, height, LockScroll);
    const float width = ImGui::GetContentRegionAvail().x;
    for (const LogNode* line : all) {
        if (!IsShown(*line)) continue;
        const std::string text = GetLogString(*line);
        const ImVec2 corner = ImGui::GetCursorScreenPos();
        constexpr float LowestRow = 30;
        ImGui::PushID(line);
        const float rowHeight = std::max(LowestRow, Gui::Measure(text, width).y);
        if (ImGui::Selectable("##line", line == selected, 0, {0, rowHeight})) pressed = line;
        ImGui::PopID();
        if (ImGui::IsItemVisible()) Gui::Write(text, corner, width);
        isSelectedShown |= line == selected;
    }
    if (pressed)
        Select(pressed == selected ? nullptr : pressed);
    else if (!isSelectedShown)
        Select(nullptr);
}

void ConsoleWindow::DrawDetails(float height) {
    const Scroll pane(&selected, height);
    if (std::exchange(isSelectedAnew, false)) ImGui::SetScrollY(0);
    if (!selected) return;
    const ImVec2 copy{60, 30};
    const std::string& stack = selected->StackTrack();
    Gui::Label(Colored(GetLogColor(selected->LogType), "<b>" + selected->LogMessage + "</b>"),
               ImGui::GetContentRegionAvail().x - copy.x - ImGui::GetStyle().ItemSpacing.x);
    ImGui::SameLine();
    if (Button("COPY", copy)) Input::SetClipboard(selected->LogMessage + "\n\n" + stack);
    Gui::Label(stack);
}

} // namespace CommonGameModule::Debugger
