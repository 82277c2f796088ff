#include "presentation/audio/audio_clip_loader.h"

#include "kernel/utils.h"
#include "resources/asset_bundle_manager.h"
#include "resources/assetbundle_module.h"

namespace GameFrame::AudioClipLoader {

Ref<AudioSource> CreateAudioSource(Ref<SceneObject> parent, const std::string& name) {
    return parent ? Utils::NewSceneObject(parent, name)->AddComponent<AudioSource>() : nullptr;
}

void DestroyAudioSource(Ref<AudioSource> source) {
    if (source) SceneObject::Destroy(source->sceneObject);
}

Task<Ptr<AudioClip>> LoadAudioClip(std::string resPath) {
    const std::string file = AssetPath::LastSegment(resPath);
    return AssetbundleModule::LoadAssetInternal<AudioClip>(AssetPath::Bundle(resPath), file.substr(0, file.find('.')));
}

void UnLoadAudioClip(const std::string& resPath) { AssetBundleManager::UnloadAssetBundle(AssetPath::Bundle(resPath)); }

} // namespace GameFrame::AudioClipLoader
