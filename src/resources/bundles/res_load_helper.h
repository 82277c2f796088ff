#pragma once
// The legacy pipeline's loads by short path. Each answers in a later frame through its callback, whatever happens.

#include "resources/bundles/res_loader.h"

namespace GameFrame {

class ResLoadHelper {
public:
    // "UIAtlas/common.spriteatlas", "data/config": the bundle of that path in lower case
    static Ptr<ResLoader> LoadAsset(const std::string& path, ResCallback completed, const Args& arguments = {});
    static void LoadAssetNow(const std::string& path, ResCallback completed,
                             const Args& arguments = {}); // at once when it is loaded
    static void LoadAssetNoExtName(const std::string& path, ResCallback completed,
                                   const Args& arguments = {}); // the bundle's whole name
    static void LoadPrefab(const std::string& name, ResCallback completed,
                           const Args& arguments = {}); // "Prefabs/" + name
    static void LoadPrefabOri(const std::string& path, ResCallback completed, const Args& arguments = {});
    static void LoadModelPrefab(const std::string& name, ResCallback completed,
                                const Args& arguments = {}); // "Model/" + name
    static void LoadTexture(const std::string& path, ResCallback completed,
                            const Args& arguments = {}); // "Textures/" + path, with suffix
    static void LoadMaterial(const std::string& name, ResCallback completed, const Args& arguments = {});
    static void LoadScene(const std::string& name, ResCallback completed, bool additive = false,
                          std::function<void(float)> progress = nullptr);

    // Absent when there is none.
    static void LoadSpriteAtlas(const std::string& name, std::function<void(Ptr<SpriteAtlas>)> completed);
    static Task<Ptr<SpriteAtlas>> LoadSpriteAtlasAsync(std::string name);
};

} // namespace GameFrame
