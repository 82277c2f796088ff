#pragma once
// A page of the debugger that is one column of rows, which scrolls.

#include "kernel/modules/debugger_manager.h"

namespace CommonGameModule::Debugger {

class ScrollableDebuggerWindowBase : public GameFrame::IDebuggerWindow {
public:
    void OnDraw() final;

protected:
    virtual void OnDrawScrollableWindow() = 0;
    static void DrawLabelRow(const std::string& title, const std::string& content);
    static std::string FormatByteLength(int64_t bytes); // "1023 Bytes", "1.50 KB"
};

} // namespace CommonGameModule::Debugger
