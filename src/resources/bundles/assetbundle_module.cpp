#include "resources/bundles/assetbundle_module.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/events/update_manager.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_bundle_manager.h"

namespace GameFrame {

void AssetbundleModule::OnModuleInit(const Args&) {
    if (IsInitialized) return CompleteInit();
    AssetBundleManager::logMode = LogMode::JustErrors;
    AssetBundleManager::Initialize();
    UpdateManager::Instance()->StartRoutine(
        [self = Ptr<AssetbundleModule>(this)] { return self->LoadManifestRoutine(); });
}

Routine AssetbundleModule::LoadManifestRoutine() {
    const std::string game = AppSetting::MineGameName();
    auto operation = AssetBundleManager::LoadManifest(game);
    co_await operation;
    if (!operation->asset) CLog::Error(game + "的Manifest文件加载失败");
    IsInitialized = true;
    co_await NextFrame();
    co_await NextFrame();
    CLog::AssetBundlesLog("AssetbundleModule初始化完成");
    CompleteInit();
}

void AssetbundleModule::OnModuleShutdown() {
    spriteCache.Clear();
    textureCache.Clear();
    objectCache.Clear();
    AssetBundleManager::Shutdown();
    IsInitialized = false;
}

// Assets

Task<Ptr<Asset>> AssetbundleModule::Load(std::string bundleName, std::string assetName, const Type* type) {
    auto operation = AssetBundleManager::LoadAssetAsync(bundleName, assetName, *type);
    co_await operation;
    if (!operation->asset) CLog::Error("加载资源失败:" + bundleName + "  AssName:" + assetName);
    co_return operation->asset;
}

Task<Ptr<Asset>> AssetbundleModule::LoadKept(std::string bundleName, std::string assetName, const Type* type) {
    const Ptr<AssetbundleModule> alive(this);
    if (auto known = GetObject(bundleName + assetName)) co_return known;
    auto asset = co_await Load(bundleName, assetName, type);
    AddObject(bundleName + assetName, asset);
    co_return asset;
}

Task<Ref<SceneObject>> AssetbundleModule::LoadPrefab(std::string path, std::string assetName) {
    if (assetName.empty()) assetName = AssetPath::LastSegment(path);
    auto asset = co_await LoadKept(AssetPath::Bundle(path + ".prefab"), assetName, &Template::TypeInfo());
    auto layout = asset.As<Template>();
    if (!layout) throw std::invalid_argument("there is no layout " + path);
    co_return layout->Instantiate();
}

Task<void> AssetbundleModule::SynLoadPrefab(std::string path, Result<Ref<SceneObject>> result, std::string assetName) {
    auto copy = co_await LoadPrefab(path, assetName);
    if (result) result(copy);
}

Task<Ptr<SpriteAtlas>> AssetbundleModule::LoadSpriteAtlas(std::string name) {
    return LoadAsset<SpriteAtlas>(AssetPath::Atlas(name), AssetPath::LastSegment(name));
}
Task<void> AssetbundleModule::SynLoadSpriteAtlas(std::string name, Result<Ptr<SpriteAtlas>> result) {
    return SynLoadAsset<SpriteAtlas>(AssetPath::Atlas(name), AssetPath::LastSegment(name), std::move(result));
}
Task<Ptr<Material>> AssetbundleModule::LoadMaterial(std::string name) {
    return LoadAsset<Material>(AssetPath::Material(name), AssetPath::LastSegment(name));
}
Task<void> AssetbundleModule::SynLoadMaterial(std::string name, Result<Ptr<Material>> result) {
    return SynLoadAsset<Material>(AssetPath::Material(name), AssetPath::LastSegment(name), std::move(result));
}

// Scenes

Task<bool> AssetbundleModule::LoadSceneInternal(std::string bundleName, std::string levelName, bool isAdditive,
                                                Progress progress) {
    const double start = Time::Real();
    auto report = [&](float value) {
        if (progress) progress(value);
    };
    auto operation = AssetBundleManager::LoadLevelAsync(bundleName, levelName, isAdditive);
    while (!operation->IsDone()) {
        co_await EndOfFrame();
        if (!operation->IsDone()) report(operation->Progress());
    }
    if (!operation->HasSucceeded()) co_return false;
    report(1);
    Engine::Log::Info("Finished loading scene " + levelName + " in " + NumberText(float(Time::Real() - start)) +
                      " seconds");
    Engine::Log::Info("当前场景 " + Scenes::ActiveName());
    co_return true;
}

Task<void> AssetbundleModule::LoadScene(std::string sceneName, bool isAdditive, Progress progress) {
    const bool isLoaded = co_await LoadSceneInternal(AssetPath::SceneBundle(sceneName),
                                                     AssetPath::LastSegment(sceneName), isAdditive, progress);
    if (!isLoaded) throw std::runtime_error("the scene " + sceneName + " can't be loaded");
}

Task<void> AssetbundleModule::SynLoadScene(std::string sceneName, bool isAdditive, Result<std::string> completed,
                                           Progress progress) {
    co_await LoadSceneInternal(AssetPath::SceneBundle(sceneName), AssetPath::LastSegment(sceneName), isAdditive,
                               progress);
    if (completed) completed(Scenes::ActiveName());
}

} // namespace GameFrame
