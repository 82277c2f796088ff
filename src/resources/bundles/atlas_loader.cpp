#include "resources/bundles/atlas_loader.h"

#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/res_load_helper.h"

namespace GameFrame {

void AtlasLoader::OnEnable() {
    if (!AppSetting::UseNewRes) Assets::atlasWanted.Add(On<&AtlasLoader::OnAtlasRequested>(this));
}

void AtlasLoader::OnDisable() { Assets::atlasWanted.Remove(On<&AtlasLoader::OnAtlasRequested>(this)); }

Ptr<SpriteAtlas> AtlasLoader::FindLoadedAtlas(const std::string& tag) {
    const std::string bundleName = AssetPath::Bundle(AssetPath::Atlas(tag));
    auto bundle = AssetBundleManager::GetLoadedAssetBundle(bundleName);
    if (!bundle) {
        CLog::AssetBundlesLog("图集资源包未加载：" + bundleName);
        return nullptr;
    }
    auto atlas = bundle->Load<SpriteAtlas>(tag);
    if (!atlas) CLog::AssetBundlesLog("图集资源加载失败：" + tag);
    return atlas;
}

void AtlasLoader::OnAtlasRequested(const std::string& tag, Callback callback) {
    if (IsDisabled) return;
    CLog::AssetBundlesLog("RequestAtlas:" + tag);
    auto atlas = FindLoadedAtlas(tag);
    if (atlas || !isAutoLoaderAtlas) {
        callback(atlas);
        return;
    }
    CLog::Log(tag + "图集未找到，重新加载");
    auto& waiting = _pendingCallbacks[tag];
    waiting.push_back(std::move(callback));
    if (waiting.size() > 1) return;
    ResLoadHelper::LoadAsset(AssetPath::Atlas(tag), [self = Ref<AtlasLoader>(this), tag](Ptr<ResourcesInfo> info) {
        if (self) self->OnAtlasBundleLoaded(tag, info);
    });
}

void AtlasLoader::OnAtlasBundleLoaded(const std::string& tag, Ptr<ResourcesInfo> info) {
    auto atlas = info ? info->mainObject.As<SpriteAtlas>() : nullptr;
    if (atlas)
        CLog::Log("图集重新加载成功：" + atlas->name);
    else
        CLog::Warning("图集加载失败");
    for (auto& callback : std::exchange(_pendingCallbacks[tag], {})) {
        Guard("sprites of the atlas " + tag, [&] { callback(atlas); });
    }
}

} // namespace GameFrame
