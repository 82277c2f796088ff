#pragma once
// The legacy pipeline's loads by short path. Each answers in a later frame through its callback, whatever happens.

#include "resources/resources_info.h"

namespace GameFrame {

class ResLoadHelper {
public:
    // "UIAtlas/common.spriteatlas", "data/config": the bundle of that path in lower case
    static void LoadAsset(const std::string& path, ResCallback completed, const Args& arguments = {});
    static void LoadAssetNow(const std::string& path, ResCallback completed,
                             const Args& arguments = {}); // at once when it is loaded
    static void LoadPrefab(const std::string& name, ResCallback completed,
                           const Args& arguments = {}); // "Prefabs/" + name
    static void LoadModelPrefab(const std::string& name, ResCallback completed, const Args& arguments = {});
    static void LoadTexture(const std::string& path, ResCallback completed,
                            const Args& arguments = {}); // "Textures/" + path, with suffix
    static void LoadSpriteAtlas(const std::string& name, ResCallback completed, const Args& arguments = {});
    static void LoadMaterial(const std::string& name, ResCallback completed, const Args& arguments = {});
    static void LoadScene(const std::string& name, ResCallback completed, bool additive = false,
                          std::function<void(float)> progress = nullptr);
};

} // namespace GameFrame
