#include "debugger/host/other_pages.h"

#include "debugger/host/debugger_system.h"
#include "debugger/windows/widgets.h"
#include "engine/system/preferences.h"
#include "engine/widgets/input.h"

#include <fmt/format.h>

namespace CommonGameModule::Debugger {

namespace {

using Host = DebuggerSystem;
struct Kept {
    const char* key;
    float& (*in)(Host& host);
};
constexpr Kept Layout[] = {
    {"Debugger.Icon.X", [](Host& host) -> float& { return host.IconRect.x; }},
    {"Debugger.Icon.Y", [](Host& host) -> float& { return host.IconRect.y; }},
    {"Debugger.Window.X", [](Host& host) -> float& { return host.WindowRect.x; }},
    {"Debugger.Window.Y", [](Host& host) -> float& { return host.WindowRect.y; }},
    {"Debugger.Window.Width", [](Host& host) -> float& { return host.WindowRect.width; }},
    {"Debugger.Window.Height", [](Host& host) -> float& { return host.WindowRect.height; }},
    {"Debugger.Window.Scale", [](Host& host) -> float& { return host.WindowScale; }},
};

} // namespace

void SettingsWindow::Initialize(const Args&) {
    Host& host = *Host::I;
    for (size_t i = 0; i < last.size(); ++i) {
        float& value = Layout[i].in(host);
        last[i] = value = Preferences::GetFloat(Layout[i].key, value);
    }
    const Rect& window = host.WindowRect;
    Log::Info(fmt::format("{}, {}, {}, {}", window.x, window.y, window.width, window.height));
}

void SettingsWindow::OnUpdate(float, float) {
    if (Input::IsPointerDown()) return; // each step of a drag would go to the disk
    for (size_t i = 0; i < last.size(); ++i) {
        const float value = Layout[i].in(*Host::I);
        if (std::exchange(last[i], value) != value) Preferences::SetFloat(Layout[i].key, value);
    }
}

// A slider between "-" and "+", which step as long as they are held. The slider's own value counts when the finger
// lifts: it moves with the window that it changes, and a finger that holds still would chase it.
float SettingsWindow::Adjusted(const char* title, float value, Vec2 limits, float step) {
    constexpr float ElementHeight = 40;
    const float room = ImGui::GetContentRegionAvail().x, gap = ImGui::GetStyle().ItemSpacing.x;
    const float unit = std::min(30.0f, room / 8);
    const float before = value;
    ImGui::PushID(title);
    Caption(title, {2 * unit, ElementHeight});
    ImGui::SameLine();
    Button("-", {unit, ElementHeight});
    if (ImGui::IsItemActive()) value -= step;
    ImGui::SameLine();

    float shown = before;
    ImGui::SetNextItemWidth(room - 4 * unit - 3 * gap);
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {0, (ElementHeight - ImGui::GetFontSize()) / 2});
    ImGui::SliderFloat("##value", &shown, limits.x, limits.y, step < 1 ? "%.2f" : "%.0f");
    ImGui::PopStyleVar();
    if (ImGui::IsItemActive()) slid = shown;
    if (ImGui::IsItemDeactivated() && !ImGui::GetIO().MouseDown[0]) value = slid;

    ImGui::SameLine();
    Button("+", {unit, ElementHeight});
    if (ImGui::IsItemActive()) value += step;
    ImGui::PopID();
    return value == before ? before : std::clamp(value, limits.x, limits.y);
}

void SettingsWindow::OnDrawScrollableWindow() {
    Host& host = *Host::I;
    Gui::Label("<b>Window Settings</b>");
    const Box box;
    Row({{"Position:", 80}, {"Drag window caption to move position."}});
    constexpr float Smallest = 100, Margin = 20;
    const Vec2 screen = Gui::Size();
    auto upTo = [&](float length) { return Vec2{Smallest, std::max(Smallest, length - Margin)}; };
    host.WindowRect.width = Adjusted("Width:", host.WindowRect.width, upTo(screen.x), 1);
    host.WindowRect.height = Adjusted("Height:", host.WindowRect.height, upTo(screen.y), 1);
    host.WindowScale = Adjusted("Scale:", host.WindowScale, {0.5f, 4}, 0.01f);

    constexpr float presets[] = {0.5f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4};
    std::vector<std::string> names;
    for (float preset : presets) names.push_back(fmt::format("{:.1f}x", preset));
    if (const int chosen = Toolbar(names, -1, 60); chosen >= 0) host.WindowScale = presets[chosen];
    if (Button("Reset Layout", {0, 30})) host.ResetLayout();
}

void OperationsWindow::OnDrawScrollableWindow() {
    Gui::Label("<b>Operations</b>");
    const Box box;
    Gui::Label("<b>敬请期待</b>");
}

} // namespace CommonGameModule::Debugger
