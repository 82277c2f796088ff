#include "resources/res_pipeline.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/keyword_encryption.h"
#include "kernel/text/string_tools.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/load_helper.h"
#include "resources/bundles/resources_module.h"
#include "resources/package/package_resources_module.h"

namespace GameFrame {

namespace {

Ptr<ResourcesModule> Bundles() { return GameFrameEntry::GetModule<ResourcesModule>(); }
Ptr<PackageResourcesModule> Packages() { return GameFrameEntry::GetModule<PackageResourcesModule>(); }

template <class T> Task<Ptr<T>> AssetOf(Ptr<PackageHandle> handle) {
    co_await handle;
    co_return handle->mainObject.template As<T>();
}

} // namespace

void ResPipeline::LoadAsset(const std::string& path, Completed completed, bool isNow) {
    if (AppSetting::UseNewRes)
        Packages()->LoadAsset(path, completed);
    else if (isNow)
        Bundles()->RequestLoaderNow(path, completed);
    else
        Bundles()->LoadAsset(path, completed);
}

void ResPipeline::Release(const Ptr<IResCallBackInfo>& load) {
    if (const auto handle = load.As<PackageHandle>()) {
        handle->Release();
        Packages()->UnloadUnusedAssets();
    } else if (const auto record = load.As<ResourcesInfo>(); record && !record->released) {
        Bundles()->UnloadUnusedBundle(record);
    }
}

void ResPipeline::UnloadUnusedPackages() {
    if (AppSetting::UseNewRes) Packages()->UnloadUnusedAssets();
}

Task<Ref<SceneObject>> ResPipeline::LoadCopy(std::string path) {
    if (!AppSetting::UseNewRes) co_return co_await GameFrameEntry::GetModule<AssetbundleModule>()->LoadPrefab(path);
    const auto handle = Packages()->LoadPrefab(path);
    co_await handle;
    co_return handle->Instantiate();
}

Task<Ptr<Texture>> ResPipeline::LoadTexture(std::string name) {
    if (!AppSetting::UseNewRes) return LoadHelper::LoadTexture(name);
    return AssetOf<Texture>(Packages()->LoadAsset(AssetPath::Picture(name)));
}

Task<Ptr<Sprite>> ResPipeline::LoadSprite(std::string name) {
    if (!AppSetting::UseNewRes) co_return co_await LoadHelper::LoadSprite(name);
    co_return Sprite::Create(co_await AssetOf<Texture>(Packages()->GetSpriteByTexture(name)), Vec2());
}

Task<Ptr<AudioClip>> ResPipeline::LoadSound(std::string path) {
    if (!AppSetting::UseNewRes) return LoadHelper::LoadSound(path);
    return AssetOf<AudioClip>(Packages()->LoadAsset(path));
}

void ResPipeline::UnloadSound(const std::string& path) {
    if (AppSetting::UseNewRes)
        Packages()->UnloadUnusedAssets();
    else
        AssetBundleManager::UnloadAssetBundle(AssetPath::Bundle(path));
}

std::string ResPipeline::SoundFile(const std::string& path) {
    if (AppSetting::UseNewRes) { // a raw copy lies in a folder beside it
        const auto raw = StringTools::Replace(AssetPath::Lower(path), "once", "onceraw");
        return AppSetting::PlatformName() + "/ResPackage/DefaultPackage/" + Packages()->GetBundleName(raw.value());
    }
    // The folder in lower case, the file's name as it is.
    const size_t name = path.rfind('/') + 1;
    const std::string asset = AssetPath::Lower(path.substr(0, name)) + path.substr(name);
    const auto services = Bundles()->bundleServices;
    if (services->CheckHaveLocalAsset(asset)) {
        const auto raw = services->GetRawAssetInfo(asset);
        if (!raw->IsInAPP) return raw->LocalPath;
    }
    return AppSetting::PlatformName() + "/" + KeywordEncryption::GetValue(AppSetting::MineGameName()) + "/" + asset;
}

} // namespace GameFrame
