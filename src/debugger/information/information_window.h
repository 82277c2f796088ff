#pragma once
// A page of titles and values. Everything is read anew in each frame in which it is shown.

#include "debugger/windows/scrollable_debugger_window_base.h"
#include "engine/base/math.h"
#include "kernel/text/text_form.h"

namespace CommonGameModule::Debugger {

struct InformationRow {
    std::string title, value;
};
struct InformationSection {
    std::string title;
    std::vector<InformationRow> rows;
};

class InformationWindow : public ScrollableDebuggerWindowBase {
public:
    virtual std::vector<InformationSection> Sections() const = 0;

protected:
    void OnDrawScrollableWindow() override;
    virtual bool DrawControls() { return false; } // above the first rows; true when something was switched

    // Neither this machine nor the program has such a thing, or nobody tells.
    static constexpr const char* Unavailable = "Unavailable";
    static std::string OrUnavailable(std::string text) { return text.empty() ? Unavailable : std::move(text); }
    static std::string PositiveOrUnavailable(int number, const std::string& unit = "");
    static std::string TextOf(Vec2 vector);
    static std::string TextOf(Vec3 vector);
    static std::string TextOf(Rect area);
};

} // namespace CommonGameModule::Debugger
