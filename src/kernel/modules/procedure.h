#pragma once
// Procedures are the phases of the application's life, one at a time: states of a machine that ProcedureManager owns.

#include "kernel/modules/fsm.h"

namespace GameFrame {

class ProcedureManager;
using ProcedureOwner = Fsm<ProcedureManager>;

class ProcedureBase : public FsmState<ProcedureManager> {
public:
    SHARED_TYPE(ProcedureBase, Counted)
    // Overriders call these first: they write the procedure's log lines.
    void OnEnter(ProcedureOwner& machine) override;
    void OnLeave(ProcedureOwner& machine, bool isShutdown) override;
};

// Marks a class, in its Attributes, as belonging to a procedure.
struct ProcedureTypeAttribute {
    const Type* ProcedureType = nullptr;
};

class ProcedureManager : public GameFrameModule {
public:
    SHARED_TYPE(ProcedureManager, GameFrameModule)
    int Priority() const override { return ModulePriority::ProcedurePriority; }
    void OnModuleInit(const Args&) override { CompleteInit(); }
    void OnModuleStart() override {}
    void OnModuleUpdate(float, float) override {}
    void OnModuleShutdown() override;

    void Register(const std::vector<Ptr<ProcedureBase>>& procedures); // once, before everything else
    template <class P> void StartProcedure() { Machine().Start(P::TypeInfo()); }
    void StartProcedure(const Type& type) { Machine().Start(type); }
    Ptr<ProcedureBase> CurrentProcedure() const { return Machine().CurrentState().template As<ProcedureBase>(); }
    float CurrentProcedureTime() const { return Machine().CurrentStateTime(); }
    template <class P> bool HasProcedure() const { return HasProcedure(P::TypeInfo()); }
    bool HasProcedure(const Type& type) const { return Machine().HasState(type); }
    template <class P> Ptr<P> GetProcedure() const { return GetProcedure(P::TypeInfo()).template As<P>(); }
    Ptr<ProcedureBase> GetProcedure(const Type& type) const {
        return Machine().GetState(type).template As<ProcedureBase>();
    }

private:
    ProcedureOwner& Machine() const;
    Ptr<FsmManager> fsmManager;
    Ptr<ProcedureOwner> machine;
};

} // namespace GameFrame
