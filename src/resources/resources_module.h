#pragma once
// The legacy resources module: folds the requests for a bundle into one load, starts a hundred at a time, and hands out
// the records of what is loaded.

#include "kernel/game_frame_module.h"
#include "resources/bundle_services.h"
#include "resources/resources_info.h"

namespace GameFrame {

class ResourcesModule : public GameFrameModule {
public:
    TYPE(ResourcesModule, GameFrameModule)
    int Priority() const override { return ModulePriority::AssetbundleModule - 1; }
    void OnModuleInit(const Args& arguments) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    std::shared_ptr<IBundleServices> bundleServices; // set by the version module before this one is initialised

    // The asset path + ".prefab"; answers in a later step.
    void LoadPrefab(const std::string& path, ResCallback completed, const Args& arguments = {});
    void LoadAsset(const std::string& path, ResCallback completed, const Args& arguments = {});
    void UnloadUnusedBundle(const std::string& assetPath); // drops the reference of its record
};

} // namespace GameFrame
