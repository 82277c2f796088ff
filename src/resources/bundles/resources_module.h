#pragma once
// The legacy resources module: folds the requests for a bundle into one load, starts a hundred at a time, and hands out
// the records of what is loaded.

#include "kernel/modules/game_frame_module.h"
#include "resources/bundles/bundle_services.h"
#include "resources/bundles/res_loader.h"

#include <deque>
#include <map>

namespace GameFrame {

// Runs the loaders' routines.
class ResourcesMono : public Component {
public:
    TYPE(ResourcesMono, Component)
    void OnCreate() override;
};

class ResourcesModule : public GameFrameModule {
public:
    TYPE(ResourcesModule, GameFrameModule)
    int Priority() const override { return ModulePriority::AssetbundleModule - 1; }
    void OnModuleInit(const Args& arguments) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    // Empty until the version module has found the list.
    std::shared_ptr<IBundleServices> bundleServices = std::make_shared<PatchBundleServices>();

    // These answer in a later step, whatever happens.
    Ptr<ResLoader> LoadAsset(const std::string& path, ResCallback completed, const Args& arguments = {});
    Ptr<ResLoader> LoadPrefab(const std::string& path, ResCallback completed, const Args& arguments = {});
    Ptr<ResLoader> LoadAssetNoExtName(const std::string& path, ResCallback completed, const Args& arguments = {});
    Ptr<ResLoader> LoadScene(const std::string& sceneName, ResCallback completed, bool additive = false,
                             std::function<void(float)> progress = nullptr);
    // Starts at once, and answers at once when it is loaded.
    Ptr<ResLoader> RequestLoaderNow(const std::string& path, ResCallback completed, const Args& arguments = {});

    // A released record is empty; its bundle goes when nobody else has used it for a while.
    void UnloadUnusedBundle(Ptr<ResourcesInfo> info);
    void UnloadUnusedBundle(const std::string& assetPath);
    void UnloadAtlasForce(const std::string& atlasName); // its bundle goes at once
    void UnloadAllAssetBundle(std::vector<std::string> pathsToKeep = {});
    Ptr<ResourcesInfo> GetBundleInfo(const std::string& bundleName) const;

    bool CheckLocalAssetHave(const std::string& bundleName) const;
    // The number of the download that brings the bundle, or -1 when it is there.
    int DownloadAsset(const std::string& bundleName, int priority = 0);
    void ChangeDownloadPriority(int taskId, int priority);

    // For the loaders
    Ref<ResourcesMono> Host() const { return _resourcesMono; }
    void EnqueueLoader(Ptr<ResLoader> loader) { _waitingLoaders.push_back(std::move(loader)); }
    void OnLoaderFinished() { ++_freeLoadSlots; }

private:
    static constexpr int LoadSlots = 100;
    template <class Loader> Ptr<Loader> GetOrCreateLoader(const std::string& bundleName);
    Ptr<ResLoader> Join(const std::string& bundleName, ResCallback completed, const Args& arguments);
    Ptr<ResLoader> RequestLoader(const std::string& bundleName, ResCallback completed, const Args& arguments);
    void Await(const Ptr<ResLoader>& loader);
    void ReleaseUnusedAtlases(float frameTime);

    Ref<ResourcesMono> _resourcesMono;
    std::map<std::string, Ptr<ResLoader>> _loaderCache; // by bundle name
    std::vector<Ptr<ResLoader>> _pendingLoaders;        // requested since the last step, each once
    std::deque<Ptr<ResLoader>> _waitingLoaders;         // for a slot
    int _freeLoadSlots = LoadSlots;
};

} // namespace GameFrame
