#include "presentation/audio/audio_clip_loader.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/package/package_resources_module.h"

namespace GameFrame::AudioClipLoader {

Ref<AudioSource> CreateAudioSource(Ref<SceneObject> parent, const std::string& name) {
    return parent ? Utils::NewSceneObject(parent, name)->AddComponent<AudioSource>() : nullptr;
}

void DestroyAudioSource(Ref<AudioSource> source) {
    if (source) SceneObject::Destroy(source->sceneObject);
}

Task<LoadedClip> LoadAudioClip(std::string resPath) {
    if (AppSetting::UseNewRes) {
        const auto handle = GameFrameEntry::GetModule<PackageResourcesModule>()->LoadAsset(resPath);
        co_await handle;
        co_return LoadedClip{handle->mainObject.As<AudioClip>(), [handle, resPath] {
                                 handle->Release();
                                 UnLoadAudioClip(resPath);
                             }};
    }
    const std::string bundle = AssetPath::Bundle(resPath), file = AssetPath::LastSegment(resPath);
    const auto clip = co_await AssetbundleModule::LoadAssetInternal<AudioClip>(bundle, file.substr(0, file.find('.')));
    co_return LoadedClip{clip, [resPath] { UnLoadAudioClip(resPath); }};
}

void UnLoadAudioClip(const std::string& resPath) {
    if (AppSetting::UseNewRes)
        GameFrameEntry::GetModule<PackageResourcesModule>()->UnloadUnusedAssets();
    else
        AssetBundleManager::UnloadAssetBundle(AssetPath::Bundle(resPath));
}

} // namespace GameFrame::AudioClipLoader
