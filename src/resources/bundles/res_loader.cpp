#include "resources/bundles/res_loader.h"

#include "engine/system/log.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/bundles/resources_module.h"

namespace GameFrame {

void ResLoader::FireEvent() {
    // A handler may ask for the same bundle again, or release it.
    const auto info = result;
    if (info) info->args = args;
    onProgress.clear();
    for (auto& handler : std::exchange(onComplete, {})) {
        if (handler) Guard("callback of " + bundleName, [&] { handler(info); });
    }
}

void ResLoader::Complete() {
    state = LoadState::State_Complete;
    FireEvent();
    if (owner) owner->OnLoaderFinished();
}

void ResLoader::Error() {
    state = LoadState::State_Error;
    FireEvent();
    Engine::Log::Warning("Cant load AB : " + bundleName);
    if (owner) owner->OnLoaderFinished();
}

void AssetResLoader::Start() {
    if (state == LoadState::State_Loading) return;
    if (state == LoadState::State_Complete) {
        Complete();
        return;
    }
    state = LoadState::State_Loading;
    owner->EnqueueLoader(Ptr<ResLoader>(this));
}

void AssetResLoader::LoadBundle() {
    owner->Host()->StartRoutine([self = Ptr<AssetResLoader>(this)] { return self->LoadFromPackage(); });
}

Routine AssetResLoader::LoadFromPackage() {
    auto operation = AssetBundleManager::LoadAssetBundleAsync(bundleName);
    co_await operation;
    if (operation->isRefused) {
        Error();
        co_return;
    }
    if (!operation->bundle) Engine::Log::Error("加载资源发生错误" + bundleName);
    const auto answer = result = New<ResourcesInfo>(bundleName, operation->bundle);
    Complete();
    if (operation->bundle || result != answer) co_return;
    // It may be readable the next time.
    result = nullptr;
    state = LoadState::State_Error;
    AssetBundleManager::UnloadAssetBundle(bundleName);
}

void SceneLoader::Start() {
    state = LoadState::State_Loading;
    owner->EnqueueLoader(Ptr<ResLoader>(this));
}

Task<void> SceneLoader::LoadFromPackage(Ptr<SceneLoader> self) {
    auto report = [self](float progress) {
        for (auto& handler : std::vector(self->onProgress)) {
            Guard("progress of " + self->bundleName, [&] { handler(progress); });
        }
    };
    const bool isLoaded =
        co_await AssetbundleModule::LoadSceneInternal(self->bundleName, self->sceneName, self->additive, report);
    isLoaded ? self->Complete() : self->Error();
}

} // namespace GameFrame
