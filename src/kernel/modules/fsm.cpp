/*
 * Finds, steps and ends machines through FsmBase, without knowing their owner types.
 */
#include "kernel/modules/fsm.h"

namespace GameFrame {

DEFINE_TYPE(FsmBase)
DEFINE_TYPE(FsmManager)

Ptr<FsmBase> FsmManager::Find(const std::string& fullName) const {
    for (auto& machine : machines) {
        if (machine->FullName == fullName) return machine;
    }
    return nullptr;
}

bool FsmManager::Destroy(const std::string& fullName) {
    const auto machine = Find(fullName);
    if (!machine) return false;
    // Still listed during its shutdown, so its states can look it up by name in their last calls.
    machine->ShutdownFsm();
    std::erase(machines, machine);
    return true;
}

void FsmManager::OnModuleUpdate(float frameTime, float unscaledFrameTime) {
    // One made meanwhile is stepped in the same frame.
    for (size_t i = 0; i < machines.size(); ++i) {
        // The loop goes by index and holds the machine, because a state may create or destroy
        // machines meanwhile.
        const auto machine = machines[i];
        if (!machine->IsDestroyed()) machine->UpdateFsm(frameTime, unscaledFrameTime);
    }
}

void FsmManager::OnModuleShutdown() {
    for (auto& machine : std::exchange(machines, {})) machine->ShutdownFsm();
    IsInitialized = false;
}

} // namespace GameFrame
