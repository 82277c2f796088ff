#pragma once
// The group "Other".

#include "debugger/windows/scrollable_debugger_window_base.h"

#include <array>

namespace CommonGameModule::Debugger {

// Size and scale of the debugger's own windows. They are kept, and so is the place to which they were dragged, as long
// as this page is the selected one.
class SettingsWindow : public ScrollableDebuggerWindowBase {
public:
    void Initialize(const Args& arguments) override; // brings back what was kept
    void OnUpdate(float frameTime, float unscaledFrameTime) override;

protected:
    void OnDrawScrollableWindow() override;

private:
    float Adjusted(const char* title, float value, Vec2 limits, float step);
    std::array<float, 7> last{}; // as it was kept
    float slid = 0;              // the value of the slider that is held
};

class OperationsWindow : public ScrollableDebuggerWindowBase {
protected:
    void OnDrawScrollableWindow() override;
};

} // namespace CommonGameModule::Debugger
