#pragma once
// Assets from the pipeline in use: bundles that lie beside the game, or packages from a server
// (AppSetting::UseNewRes). Who shows or plays something asks here and needn't know which it is.

#include "engine/sound/audio.h"
#include "resources/bundles/resources_info.h"

namespace GameFrame::ResPipeline {

// What is handed over keeps its bundle until it is released. Absent when nothing could be loaded at all.
using Completed = std::function<void(Ptr<IResCallBackInfo>)>;
void LoadAsset(const std::string& path, Completed completed, bool isNow = false); // "UIAtlas/common.spriteatlas"
inline void LoadPrefab(const std::string& path, Completed completed, bool isNow = false) { // "UI/Shop"
    LoadAsset(path + ".prefab", completed, isNow);
}
void Release(const Ptr<IResCallBackInfo>& load); // once is enough
void UnloadUnusedPackages();                     // what no load keeps any more; bundles go by themselves

// A missing one is absent, or fails the task.
Task<Ref<SceneObject>> LoadCopy(std::string path); // of the template
Task<Ptr<Texture>> LoadTexture(std::string name);  // "Textures/" + name + ".png"
Task<Ptr<Sprite>> LoadSprite(std::string name);    // the whole of that texture
Task<Ptr<AudioClip>> LoadSound(std::string path);  // UnloadSound has to follow, once, whatever came of it
void UnloadSound(const std::string& path);
std::string SoundFile(const std::string& path); // for a player outside the engine

} // namespace GameFrame::ResPipeline
