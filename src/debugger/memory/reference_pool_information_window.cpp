/*
 * Draws the pool totals, then a table with one row for each pool. The window keeps nothing between
 * frames but the switch for full names: the infos are fetched and sorted anew on each draw. The
 * switch is handled before the names are built, so a press shows in the same frame.
 */
#include "debugger/memory/reference_pool_information_window.h"

#include "debugger/memory/memory_sample.h"
#include "debugger/windows/widgets.h"
#include "kernel/text/text_form.h"
#include "kernel/tools/reference_pool.h"

namespace CommonGameModule::Debugger {

using GameFrame::ReferencePool, GameFrame::ReferencePoolInfo, GameFrame::TextForm;

void ReferencePoolInformationWindow::OnDrawScrollableWindow() {
    Gui::Label("<b>Reference Pool Information</b>");
    {
        const Box box;
        DrawLabelRow("Enable Strict Check", TextForm(ReferencePool::EnableStrictCheck));
        DrawLabelRow("Reference Pool Count", TextForm(ReferencePool::Count()));
    }
    Toggle("Show Full Class Name", showFullClassName);
    auto name = [this](const ReferencePoolInfo& info) {
        // Without a dot, rfind gives npos and adding 1 wraps to 0, so the whole name stays;
        // "A.B.Pool" becomes "Pool".
        return showFullClassName ? info.Type : info.Type.substr(info.Type.rfind('.') + 1);
    };
    auto infos = ReferencePool::GetAllReferencePoolInfos();
    // Sorted by the name as displayed, so the switch can change the order of the rows as well.
    std::ranges::sort(infos, [&](auto& a, auto& b) { return CompareNames(name(a), name(b)) < 0; });
    if (infos.empty()) return;
    Gui::Label("<b>Assembly: velmira2</b>"); // they are all compiled into the program
    const Box box;
    constexpr float Width = 76;
    std::vector<Cell> header{{showFullClassName ? "<b>Full Class Name</b>" : "<b>Class Name</b>"}};
    for (auto* title : {"Unused", "Using", "Acquire", "Release", "Add", "Remove"})
        header.push_back({"<b>" + std::string(title) + "</b>", Width});
    Row(header);
    for (auto& info : infos) {
        std::vector<Cell> row{{name(info)}};
        for (int count : {info.UnusedReferenceCount, info.UsingReferenceCount, info.AcquireReferenceCount,
                          info.ReleaseReferenceCount, info.AddReferenceCount, info.RemoveReferenceCount})
            row.push_back({std::to_string(count), Width});
        Row(row);
    }
}

} // namespace CommonGameModule::Debugger
