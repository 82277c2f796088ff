/*
 * Holds the totals per type from the latest sample, which the page draws until TakeSample replaces
 * them.
 */
#pragma once
// Which kinds of object hold the memory.

#include "debugger/windows/scrollable_debugger_window_base.h"
#include "engine/system/time.h"

namespace CommonGameModule::Debugger {

class RuntimeMemorySummaryWindow : public ScrollableDebuggerWindowBase {
public:
    struct TypeRecord {
        std::string Name;
        int Count = 0;
        int64_t Size = 0;
    };
    void TakeSample();
    const std::vector<TypeRecord>& Records() const { return records; }

protected:
    void OnDrawScrollableWindow() override;

private:
    std::vector<TypeRecord> records;
    // Empty until the first sample, which tells that state from a sample without records.
    std::optional<LocalTime> sampleTime;
};

} // namespace CommonGameModule::Debugger
