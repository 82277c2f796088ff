#pragma once
// The package pipeline's bundles: those that ship with the application, and newer ones from the content network. Assets
// are found by their location, "UI/Shop.prefab", in any letter case.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/content/scenes.h"
#include "resources/bundles/resources_info.h"
#include "resources/package/package_downloader.h"
#include "resources/package/query_services.h"

#include <set>

namespace GameFrame {

// A load: `co_await handle`. Its bundles stay loaded until it is released, or nobody holds it.
class PackageHandle : public IResCallBackInfo {
public:
    TYPE(PackageHandle, IResCallBackInfo)
    std::vector<Ptr<Asset>> allAssets; // of a load of all
    Ptr<SceneRequest> scene;           // of a scene's

    bool IsDone() const { return isDone; }
    bool HasFailed() const { return isDone && !mainObject && allAssets.empty() && (!scene || scene->hasFailed); }
    void Release(); // it is empty then

private:
    friend class AssetPackage;
    Ptr<Bundle> Main() const { return bundles.empty() ? nullptr : bundles[0]->bundle; }
    std::vector<Ptr<BundleRequest>> bundles; // the asset's own first
    bool isDone = false;
};

class AssetPackage : public Counted {
public:
    TYPE(AssetPackage, Counted)
    using Completed = std::function<void(Ptr<PackageHandle>)>;

    // Throws when there is no package in the folder. Without a content network it stays as it is there.
    void Initialize(const std::string& builtInFolder, std::optional<CdnRemoteServices> network);

    // These end in a later frame, whatever happens, and then call back.
    Ptr<PackageHandle> LoadAsset(const std::string& location, const Type& kind, Completed completed = nullptr);
    Ptr<PackageHandle> LoadAllAssets(const std::string& location, Completed completed = nullptr); // of its bundle
    Ptr<PackageHandle> LoadScene(const std::string& location, Completed completed = nullptr);
    Ptr<PackageHandle> LoadAssetSync(const std::string& location, const Type& kind);

    std::string GetBundleName(const std::string& location) const; // empty without one
    void UnloadUnusedAssets();                                    // the bundles that no handle needs

    // The tasks fail with the reason.
    int64_t Version() const { return manifest.version; }
    Task<int64_t> RequestVersion();                            // the newest one of the content network
    Task<Ptr<PackageDownloader>> PreDownload(int64_t version); // of what that version needs and isn't here
    Ptr<PackageDownloader> DownloaderFor(const std::vector<std::string>& tags);
    Task<void> UpdateManifest(int64_t version); // from now on, and in later runs

private:
    using Take = std::function<void(PackageHandle&, Bundle&, const std::string& asset)>;
    Ptr<PackageHandle> Load(const std::string& location, Take take, Completed completed);
    Task<void> Proceed(Ptr<PackageHandle> handle, std::string location, Take take, Completed completed);
    // Opens the bundles that the asset needs; answers its name in its own.
    std::string Open(PackageHandle& handle, const std::string& location, bool isNow);
    Ptr<BundleRequest> OpenBundle(const PackageBundle& bundle, bool isNow);

    bool IsBuiltIn(const PackageBundle& bundle) const;
    bool IsHere(const PackageBundle& bundle);
    std::string PathOf(const PackageBundle& bundle) const;
    Task<PackageManifest> FetchManifest(int64_t version);
    Ptr<PackageDownloader> DownloaderFor(std::vector<PackageBundle> bundles);

    std::string builtInFolder, downloadFolder; // each with a final "/"
    std::optional<CdnRemoteServices> remote;
    GameQueryServices shipped;
    PackageManifest manifest;
    std::map<std::string, Ptr<BundleRequest>> open; // by path
    std::set<std::string> verified;                 // downloaded files whose content has been checked
};

} // namespace GameFrame
