#pragma once
// Keeps the game's logic controllers and the saved models alive from the start to the shutdown.

#include "kernel/modules/control_base.h"
#include "kernel/modules/game_frame_module.h"

namespace GameFrame {

class MineGameLogicModule : public GameFrameModule {
public:
    SHARED_TYPE(MineGameLogicModule, GameFrameModule)
    int Priority() const override { return ModulePriority::GameModuleLogicModule; }
    void OnModuleInit(const Args&) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    void RegisterLogicCtr(Ptr<IControl> controller, bool initialiseNow);
    // First the saved models, then the controllers in the order of their registration.
    void InitCtrl(bool full);

private:
    std::vector<Ptr<IControl>> controllers;
};

} // namespace GameFrame
