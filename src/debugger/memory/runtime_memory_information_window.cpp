/*
 * Takes a sample of the living objects on request and shows those that isOfKind accepts.
 * TakeSample filters, sorts and then marks likely duplicates; Summary and the drawing code read
 * that stored result, so the page stays as it was until the next sample. Summary needs a sample to
 * have been taken, and the drawing code returns before calling it when there is none.
 */
#include "debugger/memory/runtime_memory_information_window.h"

#include "debugger/memory/memory_sample.h"
#include "debugger/windows/widgets.h"
#include "kernel/text/text_form.h"
#include "kernel/time/time_helper.h"

namespace CommonGameModule::Debugger {

using GameFrame::Format;

void RuntimeMemoryInformationWindow::TakeSample() {
    sampleTime = Time::Local();
    records.clear();
    for (auto& object : LivingObjects()) {
        if (isOfKind(*object.type)) records.push_back({object.name, std::string(object.type->Name()), object.size});
    }
    std::ranges::sort(records, [](auto& a, auto& b) {
        if (a.Size != b.Size) return a.Size > b.Size;
        const int types = CompareNames(a.Type, b.Type);
        return types != 0 ? types < 0 : CompareNames(a.Name, b.Name) < 0;
    });
    // Equal records are adjacent after the sort, because CompareNames gives 0 for identical
    // strings alone. The first of a group stays unmarked: three equal records give two highlights,
    // so Summary counts the surplus copies.
    for (size_t i = 1; i < records.size(); ++i) {
        const auto &before = records[i - 1], &now = records[i];
        records[i].Highlight =
            std::tie(now.Name, now.Type, now.Size) == std::tie(before.Name, before.Type, before.Size);
    }
}

std::string RuntimeMemoryInformationWindow::Summary() const {
    int64_t size = 0, doubledSize = 0;
    int doubled = 0;
    for (auto& record : records) {
        size += record.Size;
        if (!record.Highlight) continue;
        doubledSize += record.Size;
        ++doubled;
    }
    const std::string time = GameFrame::TimeHelper::ToSecondsText(*sampleTime);
    if (doubled == 0)
        return Format("{0} {1}s ({2}) obtained at {3}.", records.size(), kind, FormatByteLength(size), time);
    return Format("{0} {1}s ({2}) obtained at {3}, while {4} {1}s ({5}) might be duplicated.", records.size(), kind,
                  FormatByteLength(size), time, doubled, FormatByteLength(doubledSize));
}

void RuntimeMemoryInformationWindow::OnDrawScrollableWindow() {
    Gui::Label(Format("<b>{0} Runtime Memory Information</b>", kind));
    const Box box;
    if (Button(Format("Take Sample for {0}", kind), {0, 30})) TakeSample();
    if (!sampleTime) return Gui::Label(Format("<b>Please take sample for {0} first.</b>", kind));
    Gui::Label("<b>" + Summary() + "</b>");
    constexpr float TypeWidth = 240, SizeWidth = 100;
    if (!records.empty())
        Row({{Format("<b>{0} Name</b>", kind)}, {"<b>Type</b>", TypeWidth}, {"<b>Size</b>", SizeWidth}});
    // The limit cuts the rows, not the sums: of 450 records the 300 largest are drawn, while
    // Summary covers all 450.
    for (size_t i = 0; i < std::min(records.size(), ShownRecordLimit); ++i) {
        const auto& [name, type, size, isDoubled] = records[i];
        const auto text = [isDoubled](const std::string& t) {
            return isDoubled ? "<color=yellow>" + t + "</color>" : t;
        };
        Row({{text(name)}, {text(type), TypeWidth}, {text(FormatByteLength(size)), SizeWidth}});
    }
}

} // namespace CommonGameModule::Debugger
