#pragma once
// Loads single assets and scenes out of bundles, as tasks and with callbacks. It loads the manifest when it is
// initialised. Its bundles stay loaded until it is shut down.

#include "engine/drawing/material.h"
#include "engine/scene/scene_object.h"
#include "kernel/modules/game_frame_module.h"
#include "resources/bundles/asset_path.h"

#include <map>

namespace GameFrame {

class AssetbundleModule : public GameFrameModule {
public:
    TYPE(AssetbundleModule, GameFrameModule)
    int Priority() const override { return ModulePriority::AssetbundleModule; }
    void OnModuleInit(const Args& arguments) override;
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override {}
    void OnModuleShutdown() override;

    using Progress = std::function<void(float)>;
    template <class T> using Result = std::function<void(T)>;

    // Absent, with a line in the log, when there is no such asset. The forms with a callback answer at once when they
    // have loaded the asset before.
    template <class T> Task<Ptr<T>> LoadAsset(std::string path, std::string assetName) {
        return LoadAssetInternal<T>(AssetPath::Bundle(path), assetName);
    }
    template <class T> Task<void> SynLoadAsset(std::string path, std::string assetName, Result<Ptr<T>> result) {
        auto asset = co_await LoadKept(AssetPath::Bundle(path), assetName, &T::TypeInfo());
        if (result) result(asset.template As<T>());
    }
    // The bundle's name as it is. Whoever asks holds the bundle until AssetBundleManager::UnloadAssetBundle.
    template <class T> static Task<Ptr<T>> LoadAssetInternal(std::string bundleName, std::string assetName) {
        auto asset = co_await Load(bundleName, assetName, &T::TypeInfo());
        co_return asset.template As<T>();
    }

    // A new copy of the template in path + ".prefab", which is named like the path's end. The task fails without one.
    Task<Ref<SceneObject>> LoadPrefab(std::string path, std::string assetName = "");
    Task<void> SynLoadPrefab(std::string path, Result<Ref<SceneObject>> result, std::string assetName = "");
    Task<Ptr<SpriteAtlas>> LoadSpriteAtlas(std::string name);
    Task<void> SynLoadSpriteAtlas(std::string name, Result<Ptr<SpriteAtlas>> result);
    Task<Ptr<Material>> LoadMaterial(std::string name);
    Task<void> SynLoadMaterial(std::string name, Result<Ptr<Material>> result);

    Task<void> LoadScene(std::string sceneName, bool isAdditive, Progress progress = nullptr); // fails with the load
    // Completed gets the name of the active scene, whatever it is.
    Task<void> SynLoadScene(std::string sceneName, bool isAdditive, Result<std::string> completed,
                            Progress progress = nullptr);
    static Task<bool> LoadSceneInternal(std::string bundleName, std::string levelName, bool isAdditive,
                                        Progress progress);

    // What was loaded or made before, as long as somebody holds it.
    template <class T> class Cache {
    public:
        void Add(const std::string& key, const Ptr<T>& asset) { assets[key] = asset; }
        Ptr<T> Get(const std::string& key) const {
            auto found = assets.find(key);
            return found != assets.end() && found->second ? Ptr<T>(&*found->second) : nullptr;
        }
        void Clear() { assets.clear(); }

    private:
        std::map<std::string, Ref<T>> assets;
    };
    void AddSprite(const std::string& key, const Ptr<Sprite>& sprite) { spriteCache.Add(key, sprite); }
    Ptr<Sprite> GetSprite(const std::string& key) const { return spriteCache.Get(key); }
    void AddGetTexture2D(const std::string& key, const Ptr<Texture>& texture) { textureCache.Add(key, texture); }
    Ptr<Texture> GetTexture2D(const std::string& key) const { return textureCache.Get(key); }
    void AddObject(const std::string& key, const Ptr<Asset>& asset) { objectCache.Add(key, asset); }
    Ptr<Asset> GetObject(const std::string& key) const { return objectCache.Get(key); }

private:
    Routine LoadManifestRoutine();
    static Task<Ptr<Asset>> Load(std::string bundleName, std::string assetName, const Type* type);
    Task<Ptr<Asset>> LoadKept(std::string bundleName, std::string assetName, const Type* type);

    Cache<Sprite> spriteCache;
    Cache<Texture> textureCache;
    Cache<Asset> objectCache;
};

} // namespace GameFrame
