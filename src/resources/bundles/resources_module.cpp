#include "resources/bundles/resources_module.h"

#include "kernel/application/game_start_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/network/download_manager.h"

#include <set>

namespace GameFrame {

void ResourcesMono::OnCreate() { sceneObject->SurviveSceneLoads(); }

void ResourcesModule::OnModuleInit(const Args&) {
    if (!IsInitialized) _resourcesMono = SceneObject::Create("ResourcesMono")->AddComponent<ResourcesMono>();
    GameStartEntry::LoadConfigBundle = [](auto loaded) { ResLoadHelper::LoadAsset("data/config", loaded); };
    CompleteInit();
}

void ResourcesModule::OnModuleUpdate(float frameTime, float) {
    if (AppSetting::UseNewRes) return;
    ReleaseUnusedAtlases(frameTime);
    for (auto& loader : std::exchange(_pendingLoaders, {})) loader->Start();
    while (_resourcesMono && _freeLoadSlots > 0 && !_waitingLoaders.empty()) { // until initialised, they wait
        auto loader = _waitingLoaders.front();
        _waitingLoaders.pop_front();
        if (loader->isComplete()) continue;
        --_freeLoadSlots;
        loader->LoadBundle();
    }
}

// Requests

template <class Loader> Ptr<Loader> ResourcesModule::GetOrCreateLoader(const std::string& bundleName) {
    auto& known = _loaderCache[bundleName];
    if (auto loader = known.As<Loader>()) return loader;
    auto loader = New<Loader>();
    loader->bundleName = bundleName;
    loader->owner = this;
    known = loader;
    return loader;
}

Ptr<ResLoader> ResourcesModule::Join(const std::string& bundleName, ResCallback completed, const Args& arguments) {
    auto loader = GetOrCreateLoader<AssetResLoader>(bundleName);
    loader->onComplete.push_back(std::move(completed));
    loader->args = arguments;
    return loader;
}

void ResourcesModule::Await(const Ptr<ResLoader>& loader) {
    if (std::find(_pendingLoaders.begin(), _pendingLoaders.end(), loader) == _pendingLoaders.end()) {
        _pendingLoaders.push_back(loader);
    }
}

Ptr<ResLoader> ResourcesModule::RequestLoader(const std::string& bundleName, ResCallback completed,
                                              const Args& arguments) {
    auto loader = Join(bundleName, std::move(completed), arguments);
    Await(loader);
    return loader;
}

Ptr<ResLoader> ResourcesModule::LoadAsset(const std::string& path, ResCallback completed, const Args& arguments) {
    return RequestLoader(AssetPath::Bundle(path), std::move(completed), arguments);
}
Ptr<ResLoader> ResourcesModule::LoadPrefab(const std::string& path, ResCallback completed, const Args& arguments) {
    return LoadAsset(path + ".prefab", std::move(completed), arguments);
}
Ptr<ResLoader> ResourcesModule::LoadAssetNoExtName(const std::string& path, ResCallback completed,
                                                   const Args& arguments) {
    return RequestLoader(AssetPath::Lower(path), std::move(completed), arguments);
}

Ptr<ResLoader> ResourcesModule::LoadScene(const std::string& sceneName, ResCallback completed, bool additive,
                                          std::function<void(float)> progress) {
    auto loader = GetOrCreateLoader<SceneLoader>(AssetPath::SceneBundle(sceneName));
    loader->onComplete.push_back(std::move(completed));
    if (progress) loader->onProgress.push_back(std::move(progress));
    loader->sceneName = AssetPath::LastSegment(sceneName);
    loader->additive = additive;
    Await(loader);
    return loader;
}

Ptr<ResLoader> ResourcesModule::RequestLoaderNow(const std::string& path, ResCallback completed,
                                                 const Args& arguments) {
    auto loader = Join(AssetPath::Bundle(path), std::move(completed), arguments);
    const bool wasWaiting = std::erase(_waitingLoaders, loader) > 0;
    if (loader->state == LoadState::State_Complete) {
        loader->Complete();
    } else if (loader->state != LoadState::State_Loading || wasWaiting) {
        loader->state = LoadState::State_Loading;
        loader->LoadBundle();
    }
    return loader;
}

// Releases

void ResourcesModule::UnloadUnusedBundle(Ptr<ResourcesInfo> info) {
    if (!info) return;
    CLog::AssetBundlesLog("准备卸载资源：[" + info->bundleName + "]");
    if (info->released) {
        CLog::Warning("卸载资源失败,资源已经被释放了[" + info->bundleName + "]");
        return;
    }
    info->Release();
    auto found = _loaderCache.find(info->bundleName);
    if (found == _loaderCache.end() || found->second->result != info) return;
    found->second->result = nullptr;
    found->second->state = LoadState::State_None;
    AssetBundleManager::UnloadAssetBundle(info->bundleName);
}

void ResourcesModule::UnloadUnusedBundle(const std::string& assetPath) {
    const std::string bundleName = AssetPath::Bundle(assetPath);
    auto info = GetBundleInfo(bundleName);
    if (!info) CLog::Warning("卸载资源失败，未找到资源：[" + bundleName + "]");
    UnloadUnusedBundle(info);
}

// Who puts a sprite on an image never gives its atlas back. It is over when nobody holds one any more.
void ResourcesModule::ReleaseUnusedAtlases(float frameTime) {
    constexpr float KeptFor = 5; // seconds
    for (auto& [name, loader] : _loaderCache) {
        const auto& info = loader->result;
        const auto atlas = info ? info->mainObject.As<SpriteAtlas>() : nullptr;
        if (!atlas) continue;
        const bool isUsed = info->IsShared() || !loader->onComplete.empty() || atlas->IsInUse();
        info->secondsUnused = isUsed ? 0 : info->secondsUnused + frameTime;
        if (info->secondsUnused > KeptFor) UnloadUnusedBundle(info);
    }
}

void ResourcesModule::UnloadAtlasForce(const std::string& atlasName) {
    const std::string bundleName = AssetPath::Bundle(AssetPath::Atlas(atlasName));
    auto info = GetBundleInfo(bundleName);
    if (!info) CLog::Warning("图集资源未通过ResourcesModule加载，跳过此步骤");
    UnloadUnusedBundle(info);
    AssetBundleManager::ForceUnloadAssetBundle(bundleName);
}

Ptr<ResourcesInfo> ResourcesModule::GetBundleInfo(const std::string& bundleName) const {
    auto found = _loaderCache.find(bundleName);
    return found == _loaderCache.end() ? nullptr : found->second->result;
}

bool ResourcesModule::CheckLocalAssetHave(const std::string& bundleName) const {
    return bundleServices->CheckHaveLocalAsset(bundleName);
}

int ResourcesModule::DownloadAsset(const std::string& bundleName, int priority) {
    if (CheckLocalAssetHave(bundleName)) {
        CLog::AssetBundlesLog("不进行资源下载-因为资源已经存在与本地=" + bundleName);
        return -1;
    }
    const auto info = bundleServices->GetAssetBundleInfo(bundleName);
    const auto downloads = DownloadManager::Instance();
    const int known = downloads->HaveDownTask(info->RemoteURL);
    if (known < 0) return downloads->AddDownload(info->LocalPath, info->RemoteURL, priority);
    downloads->ChangeDownTaskPriority(known, priority);
    CLog::AssetBundlesLog("资源已经在等待下载中" + bundleName);
    return known;
}

void ResourcesModule::ChangeDownloadPriority(int taskId, int priority) {
    DownloadManager::Instance()->ChangeDownTaskPriority(taskId, priority);
}

void ResourcesModule::UnloadAllAssetBundle(std::vector<std::string> pathsToKeep) {
    CLog::AssetBundlesLog("ResourcesModule:开始卸载所有资源");
    pathsToKeep.push_back("data/config");
    std::set<std::string> kept;
    for (auto& path : pathsToKeep) {
        const std::string bundleName = AssetPath::Bundle(path);
        const bool isNew = kept.insert(bundleName).second;
        CLog::AssetBundlesLog((isNew ? "ResourcesModule:保留资源[" : "ResourcesModule:资源重复[") + bundleName + "]");
    }
    const auto records = std::ranges::count_if(_loaderCache, [](auto& entry) { return bool(entry.second->result); });
    CLog::AssetBundlesLog(
        Format("ResourcesModule：开始卸载资源异常，_loaderCache个数[{0}]和_loadedAssetBundle个数[{1}]",
               _loaderCache.size(), records));
    std::vector<Ptr<ResLoader>> dropped;
    std::erase_if(_loaderCache, [&](auto& entry) {
        auto& [name, loader] = entry;
        if (kept.contains(name)) return false;
        if (auto info = std::exchange(loader->result, nullptr)) info->Release();
        dropped.push_back(loader);
        return true;
    });
    AssetBundleManager::UnloadAllExcept({kept.begin(), kept.end()});
    // Loads under way end by the manager's refusal; these haven't begun.
    for (auto& loader : dropped) {
        if (std::erase(_pendingLoaders, loader) + std::erase(_waitingLoaders, loader) > 0) loader->Error();
    }
}

void ResourcesModule::OnModuleShutdown() {
    IsInitialized = false;
    _pendingLoaders.clear();
    _waitingLoaders.clear();
    _freeLoadSlots = LoadSlots;
    for (auto& [name, loader] : std::exchange(_loaderCache, {})) {
        if (loader->result) loader->result->Release();
    }
    if (!_resourcesMono) return;
    _resourcesMono->StopAllRoutines();
    SceneObject::Destroy(_resourcesMono->sceneObject);
}

} // namespace GameFrame
