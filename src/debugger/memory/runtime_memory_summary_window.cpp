/*
 * Adds up the living objects by type name and draws the totals as a table. TakeSample replaces the
 * stored records, and drawing sums them again for the heading, so heading and rows come from the
 * same sample. Before the first one, the page stops after its button and a hint.
 */
#include "debugger/memory/runtime_memory_summary_window.h"

#include "debugger/memory/memory_sample.h"
#include "debugger/windows/widgets.h"
#include "kernel/text/text_form.h"
#include "kernel/time/time_helper.h"

namespace CommonGameModule::Debugger {

using GameFrame::Format;

void RuntimeMemorySummaryWindow::TakeSample() {
    sampleTime = Time::Local();
    // The keys just view the type names; each record has its own copy, which outlives this map.
    std::map<std::string_view, TypeRecord> types;
    for (auto& object : LivingObjects()) {
        auto& record = types[object.type->Name()];
        record.Name = object.type->Name();
        record.Count += 1;
        record.Size += object.size;
    }
    records.clear();
    for (auto& [name, record] : types) records.push_back(record);
    std::ranges::sort(records, [](auto& a, auto& b) {
        if (a.Size != b.Size) return a.Size > b.Size;
        // At equal size the type with fewer objects comes first, as its objects are larger on
        // average: one of 4096 bytes goes before four of 1024.
        return a.Count != b.Count ? a.Count < b.Count : CompareNames(a.Name, b.Name) < 0;
    });
}

void RuntimeMemorySummaryWindow::OnDrawScrollableWindow() {
    Gui::Label("<b>Runtime Memory Summary</b>");
    const Box box;
    if (Button("Take Sample", {0, 30})) TakeSample();
    if (!sampleTime) return Gui::Label("<b>Please take sample first.</b>");
    int count = 0;
    int64_t size = 0;
    for (auto& record : records) {
        count += record.Count;
        size += record.Size;
    }
    Gui::Label(Format("<b>{0} Objects ({1}) obtained at {2}.</b>", count, FormatByteLength(size),
                      GameFrame::TimeHelper::ToSecondsText(*sampleTime)));
    constexpr float Width = 120;
    Row({{"<b>Type</b>"}, {"<b>Count</b>", Width}, {"<b>Size</b>", Width}});
    for (auto& record : records)
        Row({{record.Name}, {std::to_string(record.Count), Width}, {FormatByteLength(record.Size), Width}});
}

} // namespace CommonGameModule::Debugger
