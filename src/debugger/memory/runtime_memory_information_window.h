#pragma once
// The single objects of one kind, largest first, and which of them may be loaded twice.

#include "debugger/windows/scrollable_debugger_window_base.h"
#include "engine/system/time.h"

namespace CommonGameModule::Debugger {

class RuntimeMemoryInformationWindow : public ScrollableDebuggerWindowBase {
public:
    using IsOfKind = bool (*)(const Type& type);
    // By class and all that derive from it
    template <class T> static Ptr<RuntimeMemoryInformationWindow> Of() {
        return New<RuntimeMemoryInformationWindow>(std::string(T::TypeInfo().Name()),
                                                   [](const Type& type) { return type.Is(T::TypeInfo()); });
    }
    RuntimeMemoryInformationWindow(std::string kind, IsOfKind isOfKind) : kind(std::move(kind)), isOfKind(isOfKind) {}

    struct ObjectRecord {
        std::string Name, Type;
        int64_t Size = 0;
        bool Highlight = false; // as another one: the same name, type and size
    };
    void TakeSample();
    const std::vector<ObjectRecord>& Records() const { return records; }
    std::string Summary() const;

protected:
    void OnDrawScrollableWindow() override;

private:
    static constexpr size_t ShownRecordLimit = 300;
    std::string kind;
    IsOfKind isOfKind;
    std::vector<ObjectRecord> records;
    std::optional<LocalTime> sampleTime;
};

} // namespace CommonGameModule::Debugger
