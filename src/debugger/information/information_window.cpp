#include "debugger/information/information_window.h"

#include "debugger/windows/widgets.h"

namespace CommonGameModule::Debugger {

using GameFrame::Format;

void InformationWindow::OnDrawScrollableWindow() {
    auto sections = Sections();
    for (size_t i = 0; i < sections.size(); ++i) {
        Gui::Label("<b>" + sections[i].title + "</b>");
        const Box box;
        if (i == 0 && DrawControls()) sections = Sections();
        for (auto& row : sections[i].rows) DrawLabelRow(row.title, row.value);
    }
}

std::string InformationWindow::PositiveOrUnavailable(int number, const std::string& unit) {
    return number > 0 ? std::to_string(number) + unit : Unavailable;
}

std::string InformationWindow::TextOf(Vec2 v) { return Format("{0}, {1}", v.x, v.y); }
std::string InformationWindow::TextOf(Vec3 v) { return Format("{0}, {1}, {2}", v.x, v.y, v.z); }
std::string InformationWindow::TextOf(Rect r) { return Format("{0}, {1}, {2}, {3}", r.x, r.y, r.width, r.height); }

} // namespace CommonGameModule::Debugger
