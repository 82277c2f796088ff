#pragma once
// The log over the whole screen, and beside it a view for the testers' functions. F12 shows and hides it. Only test
// builds have it.

#include "debugger/host/test_functions.h"
#include "engine/base/value.h"
#include "engine/scene/component.h"

namespace CommonGameModule::Debugger {

class LogViewer : public Component {
public:
    TYPE(LogViewer, Component)
    static constexpr const char* ObjectName = "LogViewer";
    static constexpr float ElementSize = 25; // width and height, units

    bool IsShown = false;
    void OnUpdate() override;
    void OnGui() override;

private:
    void DrawLog();
    bool isGmView = false;
};

// What the viewer's "GM" view shows: functions of its own, apart from those of the debugger's page.
class ReportExtensionGameCustom : public Component {
public:
    TYPE(ReportExtensionGameCustom, Component)
    static Ref<ReportExtensionGameCustom> I(); // absent without a viewer
    static void AddFunction(const std::string& name, const TestFunctions::Callback& callback);
    static void SetFunName(const TestFunctions::Callback& callback, const std::string& name);

    bool isUse = false; // the view is selected
    void OnCreate() override;
    void OnGui() override;
    void OnDestroy() override;

private:
    void ClearOnExitGame(const Args&);
    TestFunctions functions;
};

} // namespace CommonGameModule::Debugger
