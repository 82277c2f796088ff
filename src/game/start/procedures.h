#pragma once
// The phases of the game: loading the first pictures, playing, leaving.

#include "kernel/modules/procedure.h"
#include "resources/bundles/resources_info.h"

namespace Velmira2::Procedure {

using namespace GameFrame;

class ProcedurePreLoad : public ProcedureBase {
public:
    TYPE(ProcedurePreLoad, ProcedureBase)
    void OnEnter(ProcedureOwner& machine) override;

private:
    void LoadLoadingAtlas(Ptr<ProcedureOwner> machine);
};

// The whole game is played in it.
class ProcedureStarGame : public ProcedureBase {
public:
    TYPE(ProcedureStarGame, ProcedureBase)
    void OnEnter(ProcedureOwner& machine) override;
    void OnLeave(ProcedureOwner& machine, bool isShutdown) override;

private:
    void RegisterDebugFunctions();
    void DisableVideoAds(const std::string&);
    void EnableVideoAds(const std::string&);
    void ShowHomeScreen();
    void OnReadyExitGame(const Args&);
    Ref<ProcedureOwner> procedureFsm;
    int playTimeTimerId = 0;
};

class ProcedureExitGame : public ProcedureBase {
public:
    TYPE(ProcedureExitGame, ProcedureBase)
    void OnEnter(ProcedureOwner& machine) override;
};

} // namespace Velmira2::Procedure
