#include "debugger/host/debug_costom_control.h"

#include "debugger/host/debugger_system.h"
#include "engine/system/log.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/global_data.h"

namespace CommonGameModule::Debugger {

using namespace GameFrame;

namespace {

constexpr const char* Path = "GM";

Ptr<DebugCostomControl>& Instance() {
    static auto& instance = *new Ptr<DebugCostomControl>;
    return instance;
}

} // namespace

TestFunctions& DebugCostomControl::Functions() {
    static auto& functions = *new TestFunctions;
    return functions;
}

Ptr<DebugCostomControl> DebugCostomControl::I() {
    auto& instance = Instance();
    if (!instance) {
        instance = New<DebugCostomControl>();
        MsgDispatcher::AddEventListener(GlobalEventType::ExitGame,
                                        On<&DebugCostomControl::ReleaseOnExitGame>(instance.Get()));
    }
    // The host takes pages from its start on.
    if (!DebuggerSystem::I->GetDebuggerWindow(Path)) DebuggerSystem::I->RegisterDebuggerWindow(Path, instance);
    return instance;
}

void DebugCostomControl::ReleaseOnExitGame(const Args&) {
    MsgDispatcher::RemoveEventListener(GlobalEventType::ExitGame, On<&DebugCostomControl::ReleaseOnExitGame>(this));
    Functions().all.clear();
    if (DebuggerSystem::I) DebuggerSystem::I->UnregisterDebuggerWindow(Path);
    Instance() = nullptr;
}

void DebugCostomControl::AddFunction(const std::string& name, const TestFunctions::Callback& callback) {
    if (GlobalData::IsReleaseVersion() || !DebuggerSystem::I) return;
    I();
    if (Functions().Find(callback)) {
        const std::string_view method = callback.Name();
        return Log::Error("当前已经注册过 " + std::string(method.substr(method.rfind(':') + 1)));
    }
    Functions().all.push_back({name, callback});
}

void DebugCostomControl::SetFunName(const TestFunctions::Callback& callback, const std::string& name) {
    Functions().Rename(callback, name);
}

} // namespace CommonGameModule::Debugger
