#include "resources/bundles/res_load_helper.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/bundles/resources_module.h"

namespace GameFrame {

namespace {

// Nothing while the other pipeline is in use.
template <class Module> Ptr<Module> Legacy() {
    if (!AppSetting::UseNewRes) return GameFrameEntry::GetModule<Module>();
    CLog::Error("当前使用的是新资源加载，请使用NewResLoadHelper");
    return nullptr;
}

} // namespace

Ptr<ResLoader> ResLoadHelper::LoadAsset(const std::string& path, ResCallback completed, const Args& arguments) {
    auto module = Legacy<ResourcesModule>();
    return module ? module->LoadAsset(path, std::move(completed), arguments) : nullptr;
}

void ResLoadHelper::LoadAssetNow(const std::string& path, ResCallback completed, const Args& arguments) {
    if (auto module = Legacy<ResourcesModule>()) module->RequestLoaderNow(path, std::move(completed), arguments);
}

void ResLoadHelper::LoadAssetNoExtName(const std::string& path, ResCallback completed, const Args& arguments) {
    if (auto module = Legacy<ResourcesModule>()) module->LoadAssetNoExtName(path, std::move(completed), arguments);
}

void ResLoadHelper::LoadPrefabOri(const std::string& path, ResCallback completed, const Args& arguments) {
    LoadAsset(path + ".prefab", std::move(completed), arguments);
}
void ResLoadHelper::LoadPrefab(const std::string& name, ResCallback completed, const Args& arguments) {
    LoadPrefabOri("Prefabs/" + name, std::move(completed), arguments);
}
void ResLoadHelper::LoadModelPrefab(const std::string& name, ResCallback completed, const Args& arguments) {
    LoadPrefabOri("Model/" + name, std::move(completed), arguments);
}
void ResLoadHelper::LoadTexture(const std::string& path, ResCallback completed, const Args& arguments) {
    LoadAsset("Textures/" + path, std::move(completed), arguments);
}
void ResLoadHelper::LoadMaterial(const std::string& name, ResCallback completed, const Args& arguments) {
    LoadAsset(AssetPath::Material(name), std::move(completed), arguments);
}

void ResLoadHelper::LoadScene(const std::string& name, ResCallback completed, bool additive,
                              std::function<void(float)> progress) {
    if (auto module = Legacy<ResourcesModule>()) {
        module->LoadScene(name, std::move(completed), additive, std::move(progress));
    }
}

void ResLoadHelper::LoadSpriteAtlas(const std::string& name, std::function<void(Ptr<SpriteAtlas>)> completed) {
    if (auto module = Legacy<AssetbundleModule>()) module->SynLoadSpriteAtlas(name, std::move(completed));
}

Task<Ptr<SpriteAtlas>> ResLoadHelper::LoadSpriteAtlasAsync(std::string name) {
    auto module = Legacy<AssetbundleModule>();
    if (!module) co_return nullptr;
    co_return co_await module->LoadSpriteAtlas(name);
}

} // namespace GameFrame
