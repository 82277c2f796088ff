#pragma once
// The page "GM" with functions that the game registers for testers. It comes with the first and goes when the game
// ends; a release build has none.

#include "debugger/host/test_functions.h"
#include "debugger/windows/scrollable_debugger_window_base.h"

namespace CommonGameModule::Debugger {

class DebugCostomControl : public ScrollableDebuggerWindowBase {
public:
    static void AddFunction(const std::string& name, const TestFunctions::Callback& callback); // once a callback
    static void SetFunName(const TestFunctions::Callback& callback, const std::string& name);
    static Ptr<DebugCostomControl> I(); // only while there is a host
    static TestFunctions& Functions();

protected:
    void OnDrawScrollableWindow() override { Functions().Draw(); }

private:
    void ReleaseOnExitGame(const Args&);
};

} // namespace CommonGameModule::Debugger
