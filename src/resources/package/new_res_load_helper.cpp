#include "resources/package/new_res_load_helper.h"

#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_path.h"

namespace GameFrame {

namespace {

using Handle = NewResLoadHelper::Handle;

// Nothing while the other pipeline is in use.
template <class Load> Handle OnPackages(Load load) {
    if (AppSetting::UseNewRes) return load(*GameFrameEntry::GetModule<PackageResourcesModule>());
    CLog::Error("当前使用的是旧资源加载，请使用ResLoadHelper");
    return nullptr;
}

} // namespace

Handle NewResLoadHelper::LoadAsset(const std::string& location, Completed completed, const Args& arguments) {
    return OnPackages([&](auto& module) { return module.LoadAsset(location, completed, arguments); });
}
Handle NewResLoadHelper::LoadMaterial(const std::string& name, Completed completed, const Args& arguments) {
    return LoadAsset(AssetPath::Material(name), completed, arguments);
}
Handle NewResLoadHelper::LoadTexture(const std::string& path, Completed completed, const Args& arguments) {
    return LoadAsset("Textures/" + path, completed, arguments);
}
Handle NewResLoadHelper::LoadPrefab(const std::string& name, Completed completed, const Args& arguments) {
    return LoadPrefabOri("Prefabs/" + name, completed, arguments);
}
Handle NewResLoadHelper::LoadPrefabOri(const std::string& path, Completed completed, const Args& arguments) {
    return LoadAsset(path + ".prefab", completed, arguments);
}

Handle NewResLoadHelper::LoadSpriteAtlas(const std::string& name, std::function<void(Ptr<SpriteAtlas>)> completed) {
    return OnPackages([&](auto& module) {
        return module.LoadSpriteAtlas(name, [completed](auto handle) {
            if (completed) completed(handle->mainObject.template As<SpriteAtlas>());
        });
    });
}

Handle NewResLoadHelper::LoadAllAssets(const std::string& location, Completed completed) {
    return OnPackages([&](auto& module) { return module.LoadAllAssets(location, completed); });
}
Handle NewResLoadHelper::LoadScene(const std::string& name, Completed completed) {
    return OnPackages([&](auto& module) { return module.LoadScene(name, completed); });
}

Task<Handle> NewResLoadHelper::Finished(std::string location, const Type* kind) {
    const auto handle = OnPackages([&](auto& module) { return module.LoadAsset(location, nullptr, {}, *kind); });
    if (handle) co_await handle;
    co_return handle;
}

} // namespace GameFrame
