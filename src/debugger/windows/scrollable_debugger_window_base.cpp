/*
 * Puts each page's drawing inside a scroll area, which closes when OnDraw returns, and gives pages
 * a common label row and byte format.
 */
#include "debugger/windows/scrollable_debugger_window_base.h"

#include "debugger/windows/widgets.h"

#include <fmt/format.h>

namespace CommonGameModule::Debugger {

void ScrollableDebuggerWindowBase::OnDraw() {
    const Scroll page(this);
    OnDrawScrollableWindow();
}

void ScrollableDebuggerWindowBase::DrawLabelRow(const std::string& title, const std::string& content) {
    constexpr float TitleWidth = 240;
    Row({{title, TitleWidth}, {content}});
}

std::string ScrollableDebuggerWindowBase::FormatByteLength(int64_t bytes) {
    constexpr const char* units[] = {"KB", "MB", "GB", "TB", "PB", "EB"};
    if (bytes < 1024) return fmt::format("{} Bytes", bytes);
    size_t unit = 0;
    // Each further 10 bits move one unit up: 5242880 >> 20 is 5, so one step gives MB and 5.00.
    // The largest int64_t takes five steps and ends at EB, the last unit.
    for (int64_t rest = bytes >> 20; rest > 0; rest >>= 10) ++unit;
    return fmt::format("{:.2f} {}", std::ldexp(float(bytes), -10 * int(unit + 1)), units[unit]);
}

} // namespace CommonGameModule::Debugger
