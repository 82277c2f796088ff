#pragma once
// The asynchronous loads: tasks that answer with the asset. A sprite that can't be loaded fails its task.

#include "engine/audio.h"
#include "resources/resources_info.h"

namespace GameFrame {

class LoadHelper {
public:
    static Task<Ptr<Texture>> LoadTexture(std::string name); // "Textures/" + name + ".png"; absent when missing
    static Task<Ptr<Sprite>> LoadSprite(std::string name);   // the same, whole, pivot (0, 0)
    static Task<Ptr<Sprite>> LoadSpriteForAll(std::string bundlePath);
    static Task<Ref<SceneObject>> LoadPrefab(std::string path, std::string assetName = ""); // a new instance
    static Task<Ptr<AudioClip>> LoadSound(std::string path);
};

} // namespace GameFrame
