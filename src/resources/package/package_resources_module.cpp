#include "resources/package/package_resources_module.h"

#include "engine/system/application.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/config_read.h"
#include "resources/bundles/asset_path.h"

namespace GameFrame {

void PackageResourcesModule::OnModuleInit(const Args& arguments) {
    if (IsInitialized) return CompleteInit();
    PlayMode = EPlayMode(arguments.Get<int>(0));
    try {
        if (PlayMode != EPlayMode::Host && PlayMode != EPlayMode::Offline) {
            throw std::runtime_error(Format("there is no play mode {0} outside the editor", int(PlayMode)));
        }
        std::optional<CdnRemoteServices> remote;
        if (PlayMode == EPlayMode::Host) {
            const std::string base = GetHostServerURL(arguments.Get<int>(1));
            remote = {base, base};
        }
        Package->Initialize(Application::StreamingAssetsPath() + "/" + AppSetting::PlatformName() + "/ResPackage",
                            remote);
        CLog::Log("资源包初始化成功");
        if (AppSetting::UseNewRes) ConfigRead::Source = ReadTable;
        CompleteInit();
    } catch (const std::exception& error) {
        CLog::Log(std::string("资源包初始化失败：") + error.what());
        const Action completed = InitCompleted; // the start goes on all the same
        if (completed) completed();
    }
}

std::optional<std::string> PackageResourcesModule::ReadTable(const std::string& table) {
    const auto handle = GameFrameEntry::GetModule<PackageResourcesModule>()->LoadAssetSync(table);
    const auto text = handle ? handle->mainObject.As<TextAsset>() : nullptr;
    return text ? std::optional(text->text) : std::nullopt;
}

std::string PackageResourcesModule::GetHostServerURL(int team) {
    auto& sdk = Services::Sdk();
    const std::string url =
        sdk.GetGameNewCDNDomainByTeam(team) + "/" + sdk.PackageName() + "/" + sdk.GetInstallVersion();
    CLog::Log("GetHostServerURL==" + url);
    return url;
}

namespace {
template <class Handle> Handle With(const Args& arguments, Handle handle) {
    handle->args = arguments;
    return handle;
}
} // namespace

Ptr<PackageHandle> PackageResourcesModule::LoadAsset(const std::string& path, Completed completed,
                                                     const Args& arguments, const Type& kind) {
    return With(arguments, Package->LoadAsset(path, kind, std::move(completed)));
}
Ptr<PackageHandle> PackageResourcesModule::LoadPrefab(const std::string& path, Completed completed,
                                                      const Args& arguments) {
    return LoadAsset(path + ".prefab", std::move(completed), arguments);
}
Ptr<PackageHandle> PackageResourcesModule::LoadSpriteAtlas(const std::string& name, Completed completed,
                                                           const Args& arguments) {
    return LoadAsset(AssetPath::Atlas(name), std::move(completed), arguments);
}
Ptr<PackageHandle> PackageResourcesModule::GetSpriteByTexture(const std::string& name) {
    const bool isLocation = name.find("Textures/") != std::string::npos;
    return LoadAsset(isLocation ? name : AssetPath::Picture(name), nullptr, {}, Texture::TypeInfo());
}
Ptr<PackageHandle> PackageResourcesModule::LoadAllAssets(const std::string& location, Completed completed) {
    return Package->LoadAllAssets(location, std::move(completed));
}
Ptr<PackageHandle> PackageResourcesModule::LoadScene(const std::string& sceneName, Completed completed,
                                                     const Args& arguments) {
    return With(arguments, Package->LoadScene("scene/" + sceneName + ".scene", std::move(completed)));
}

Ptr<PackageHandle> PackageResourcesModule::LoadAssetSync(const std::string& path, const Type& kind) {
    if (IsInitialized) return Package->LoadAssetSync(path, kind);
    CLog::Error("not Initialize");
    return nullptr;
}

} // namespace GameFrame
