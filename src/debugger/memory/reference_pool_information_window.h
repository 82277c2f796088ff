#pragma once
// The pools of recycled objects and their counts.

#include "debugger/windows/scrollable_debugger_window_base.h"

namespace CommonGameModule::Debugger {

class ReferencePoolInformationWindow : public ScrollableDebuggerWindowBase {
protected:
    void OnDrawScrollableWindow() override;

private:
    bool showFullClassName = false; // with its namespace
};

} // namespace CommonGameModule::Debugger
