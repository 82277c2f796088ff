#pragma once
// The first module of the start: finds the bundle list, beside the bundles or in a pack that the store delivered, and
// gives it to the resources module.

#include "engine/scene/routine.h"
#include "kernel/modules/game_frame_module.h"
#include "resources/bundles/bundle_services.h"

namespace GameFrame {

class VersionMondule : public GameFrameModule {
public:
    TYPE(VersionMondule, GameFrameModule)
    int Priority() const override { return ModulePriority::VersionMondule; }
    void OnModuleInit(const Args& arguments) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override {}
    void OnModuleShutdown() override { IsInitialized = false; }

    // Lists in the streaming assets are read once in a process.
    static inline std::map<std::string, std::shared_ptr<IBundleServices>> servicesByGame;

private:
    Routine FindBundleList();
    Routine ReadStreamingList();
    Routine ReadPackList(GPAssetPackType type);
    void Complete(std::shared_ptr<IBundleServices> services);
};

} // namespace GameFrame
