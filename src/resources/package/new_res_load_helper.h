#pragma once
// The package pipeline's loads by short name, as ResLoadHelper has those of the legacy one. While that one is in use
// they log an error and answer nothing.
// This game never runs it, only its tests do: it was asked for and stays.

#include "kernel/modules/game_frame_entry.h"
#include "resources/bundles/asset_path.h"
#include "resources/package/package_resources_module.h"

namespace GameFrame {

class NewResLoadHelper {
public:
    using Handle = Ptr<PackageHandle>;
    using Completed = AssetPackage::Completed;

    static Handle LoadAsset(const std::string& location, Completed completed = nullptr, const Args& arguments = {});
    static Handle LoadMaterial(const std::string& name, Completed completed = nullptr, const Args& arguments = {});
    static Handle LoadTexture(const std::string& path, Completed completed = nullptr,
                              const Args& arguments = {}); // "Textures/" + path, with suffix
    static Handle LoadPrefab(const std::string& name, Completed completed = nullptr,
                             const Args& arguments = {}); // "Prefabs/" + name
    static Handle LoadPrefabOri(const std::string& path, Completed completed = nullptr, const Args& arguments = {});
    static Handle LoadSpriteAtlas(const std::string& name, std::function<void(Ptr<SpriteAtlas>)> completed);
    static Handle LoadAllAssets(const std::string& location, Completed completed = nullptr);
    static Handle LoadScene(const std::string& name, Completed completed = nullptr);

    // End with the finished load.
    template <class T> static Task<Handle> LoadAssetAsync(std::string location) {
        return Finished(location, &T::TypeInfo());
    }
    static Task<Handle> LoadSpriteAtlasAsync(std::string name) {
        return LoadAssetAsync<SpriteAtlas>(AssetPath::Atlas(name));
    }
    static Task<Handle> LoadTextureAsync(std::string name) { return LoadAssetAsync<Texture>(AssetPath::Picture(name)); }

    template <class T> static Handle LoadAssetSync(const std::string& location) {
        return GameFrameEntry::GetModule<PackageResourcesModule>()->LoadAssetSync(location, T::TypeInfo());
    }
    static void UnloadUnusedAssets() { GameFrameEntry::GetModule<PackageResourcesModule>()->UnloadUnusedAssets(); }

private:
    static Task<Handle> Finished(std::string location, const Type* kind);
};

} // namespace GameFrame
