#pragma once
// The game's root in the start scene. It starts the framework's modules one after another, reads the tables and hands
// over to the first procedure.

#include "kernel/application/game_root.h"
#include "resources/bundles/resources_info.h"

namespace Velmira2 {

class MineGameMain : public GameFrame::GameRoot {
public:
    TYPE(MineGameMain, GameRoot)
    void OnCreate() override;

private:
    void OnVersionModuleReady();
    void OnAssetBundleModuleReady();
    void OnCoreModulesReady();
    Routine LoadingStartTask();
    void LoadConfigBundle();
    void OnConfigLoaded(Ptr<GameFrame::ResourcesInfo> bundle);
    void InitGameLogic();
    void RegisterProcedures();
};

} // namespace Velmira2
