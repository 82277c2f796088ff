#include "kernel/modules/procedure.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(ProcedureBase)
DEFINE_TYPE(ProcedureManager)

void ProcedureBase::OnEnter(ProcedureOwner&) { CLog::LogProcedure("Enter '" + GetType().fullName + "' procedure."); }
void ProcedureBase::OnLeave(ProcedureOwner&, bool) {
    CLog::LogProcedure("Leave '" + GetType().fullName + "' procedure.");
}

void ProcedureManager::Register(const std::vector<Ptr<ProcedureBase>>& procedures) {
    fsmManager = GameFrameEntry::GetModule<FsmManager>();
    machine = fsmManager->CreateFsm<ProcedureManager>("", this, {procedures.begin(), procedures.end()});
}

ProcedureOwner& ProcedureManager::Machine() const {
    if (!machine) throw GameFrameException("You must initialize procedure first.");
    return *machine;
}

void ProcedureManager::OnModuleShutdown() {
    if (machine) fsmManager->DestroyFsm(machine);
    machine = nullptr;
    fsmManager = nullptr;
    IsInitialized = false;
}

} // namespace GameFrame
