#pragma once
// Loads of single assets: tasks that answer with the asset, and forms with a callback that also gets the load's number.

#include "engine/sound/audio.h"
#include "resources/bundles/assetbundle_module.h"

namespace GameFrame {

class LoadHelper {
public:
    // Absent when missing
    static Task<Ptr<Texture>> LoadTexture(std::string name); // "Textures/" + name + ".png"
    static Task<Ptr<Texture>> LoadTexture2DForAtlas(std::string uiAtlas, std::string spriteName);
    static Task<Ptr<AudioClip>> LoadSound(std::string path);
    // Without a name, the one that the path ends in up to its first dot.
    template <class T> static Task<Ptr<T>> LoadAsset(std::string path, std::string assetName = "") {
        return Module()->LoadAsset<T>(path, AssetName(path, assetName));
    }

    // These fail when it is missing.
    static Task<Ptr<Sprite>> LoadSprite(std::string name);           // the whole of that texture, pivot (0, 0)
    static Task<Ptr<Sprite>> LoadSpriteForAll(std::string path);     // the same for a texture's whole path
    static Task<Ref<SceneObject>> LoadPrefab(std::string name);      // a new copy of "Prefabs/" + name
    static Task<Ref<SceneObject>> LoadModelPrefab(std::string name); // of "Model/" + name
    static Task<void> LoadScene(std::string sceneName, bool isAdditive = false,
                                std::function<void(float)> progress = nullptr);

    // The number comes first, then the callback, which isn't called for a load that fails.
    using LoadTakId = std::function<void(int loadId)>;
    template <class T> using CallBack = std::function<void(int loadId, T)>;
    static void LoadTexture(const std::string& name, CallBack<Ptr<Texture>> callBack, const LoadTakId& takeId);
    static void LoadPrefab(const std::string& name, CallBack<Ref<SceneObject>> callBack, const LoadTakId& takeId);
    static void LoadModelPrefab(const std::string& name, CallBack<Ref<SceneObject>> callBack, const LoadTakId& takeId);
    template <class T> static void LoadAsset(const std::string& path, CallBack<Ptr<T>> callBack,
                                             const LoadTakId& takeId, const std::string& assetName = "") {
        Module()->SynLoadAsset<T>(path, AssetName(path, assetName), Numbered(std::move(callBack), takeId));
    }
    static Task<void> LoadScene(std::string sceneName, std::function<void(int loadId)> callBack, LoadTakId takeId,
                                bool isAdditive, std::function<void(float)> progress = nullptr);

private:
    static Ptr<AssetbundleModule> Module();
    static std::string AssetName(const std::string& path, const std::string& given);
    static Task<Ptr<Sprite>> WholeSprite(std::string key, std::string path, std::string assetName);
    static int NextLoadID(const LoadTakId& takeId);
    template <class T> static std::function<void(T)> Numbered(CallBack<T> callBack, const LoadTakId& takeId) {
        return [callBack, id = NextLoadID(takeId)](T result) {
            if (callBack) callBack(id, result);
        };
    }
};

} // namespace GameFrame
