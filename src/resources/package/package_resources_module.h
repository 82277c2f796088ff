#pragma once
// The package pipeline's resources module, in the place of the legacy ones when AppSetting::UseNewRes is set.
// This game never runs it, only its tests do: it was asked for and stays.

#include "kernel/modules/game_frame_module.h"
#include "resources/package/asset_package.h"

namespace GameFrame {

enum class EPlayMode { EditorSimulate = 1, Offline = 2, Host = 3 }; // Host: with updates from the content network

class PackageResourcesModule : public GameFrameModule {
public:
    TYPE(PackageResourcesModule, GameFrameModule)
    using Completed = AssetPackage::Completed;

    EPlayMode PlayMode{};
    Ptr<AssetPackage> Package = New<AssetPackage>();

    // Takes two numbers: the play mode, and the team whose part of the content network it is.
    void OnModuleInit(const Args& arguments) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override {}
    void OnModuleShutdown() override {}

    // Each answers at once with a handle that can be awaited, and calls back when it is done, whatever came of it.
    // Letter case plays no part.
    Ptr<PackageHandle> LoadAsset(const std::string& path, Completed completed = nullptr, const Args& arguments = {},
                                 const Type& kind = Asset::TypeInfo());
    void LoadAssetNoExtName(const std::string& path, Completed completed = nullptr, const Args& arguments = {}) {
        LoadAsset(path, std::move(completed), arguments); // locations have their suffixes anyway
    }
    Ptr<PackageHandle> LoadPrefab(const std::string& path, Completed completed = nullptr, const Args& arguments = {});
    Ptr<PackageHandle> LoadSpriteAtlas(const std::string& name, Completed completed = nullptr,
                                       const Args& arguments = {});
    Ptr<PackageHandle> GetSpriteByTexture(const std::string& name); // the texture of that name or location
    Ptr<PackageHandle> LoadAllAssets(const std::string& location, Completed completed = nullptr);
    Ptr<PackageHandle> LoadScene(const std::string& sceneName, Completed completed = nullptr,
                                 const Args& arguments = {});
    // To be awaited
    template <class T> Ptr<PackageHandle> LoadAssetAsync(const std::string& location) {
        return LoadAsset(location, nullptr, {}, T::TypeInfo());
    }
    Ptr<PackageHandle> LoadPrefabAsync(const std::string& path) { return LoadPrefab(path); }
    Ptr<PackageHandle> LoadSpriteAtlasAsync(const std::string& name) { return LoadSpriteAtlas(name); }
    // Nothing before the package is there.
    Ptr<PackageHandle> LoadAssetSync(const std::string& path, const Type& kind = Asset::TypeInfo());

    std::string GetBundleName(const std::string& location) const { return Package->GetBundleName(location); }
    void UnloadUnusedAssets() { Package->UnloadUnusedAssets(); } // what no handle holds any more

private:
    static std::string GetHostServerURL(int team);
    static std::optional<std::string> ReadTable(const std::string& table); // of the configuration
};

} // namespace GameFrame
