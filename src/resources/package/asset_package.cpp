#include "resources/package/asset_package.h"

#include "engine/system/files.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/platform_json.h"
#include "kernel/text/string_tools.h"
#include "kernel/text/text_form.h"
#include "kernel/tools/utils.h"

namespace GameFrame {

namespace {

constexpr const char *PackageName = "DefaultPackage", *ManifestFile = "manifest.json";

// Where the bundle begins in its file; nothing when the file has to be deciphered as a whole.
std::optional<uint64_t> OffsetOf(const PackageBundle& bundle) {
    if (bundle.loadMethod == BundleLoadMethod::Normal) return 0;
    if (bundle.loadMethod != BundleLoadMethod::FileOffset) return std::nullopt;
    return BundleDecryptionServices::LoadFromFileOffset(bundle.name);
}

Ptr<Bundle> OpenNow(const PackageBundle& bundle, const std::string& path) {
    if (const auto offset = OffsetOf(bundle)) return Bundle::OpenBytes(Files::Read(path).value().substr(*offset));
    if (bundle.loadMethod == BundleLoadMethod::Memory) {
        return Bundle::OpenBytes(BundleDecryptionServices::LoadFromMemory(path));
    }
    auto stream = BundleDecryptionServices::LoadFromStream(path);
    return Bundle::OpenStream([&](void* to, size_t count) { return stream.Read(to, count); });
}

} // namespace

void PackageHandle::Release() {
    bundles.clear();
    allAssets.clear();
    mainObject = nullptr;
}

void AssetPackage::Initialize(const std::string& folder, std::optional<CdnRemoteServices> network) {
    builtInFolder = folder + "/" + PackageName + "/";
    downloadFolder = AppSetting::PersistentDataPath() + "ResPackage/" + PackageName + "/";
    remote = std::move(network);
    const auto text = Files::Read(builtInFolder + ManifestFile);
    if (!text) throw std::runtime_error("there is no package in " + builtInFolder);
    manifest = PackageManifest::Read(*text);
    shipped = GameQueryServices(manifest);
    const auto saved = remote ? Files::Read(downloadFolder + ManifestFile) : std::nullopt;
    if (!saved) return;
    Guard("the updated package", [&] {
        auto updated = PackageManifest::Read(*saved);
        if (updated.version > manifest.version) manifest = std::move(updated);
    });
}

// Loads

Ptr<PackageHandle> AssetPackage::LoadAsset(const std::string& location, const Type& kind, Completed completed) {
    auto take = [&kind](auto& handle, auto& bundle, auto& asset) { handle.mainObject = bundle.Load(asset, kind); };
    return Load(location, take, std::move(completed));
}

Ptr<PackageHandle> AssetPackage::LoadAllAssets(const std::string& location, Completed completed) {
    auto take = [](auto& handle, auto& bundle, auto&) {
        for (auto& name : bundle.AssetNames()) handle.allAssets.push_back(bundle.Load(name));
    };
    return Load(location, take, std::move(completed));
}

Ptr<PackageHandle> AssetPackage::LoadScene(const std::string& location, Completed completed) {
    auto take = [](auto& handle, auto&, auto& name) { handle.scene = Scenes::Load(name); };
    return Load(location, take, std::move(completed));
}

Ptr<PackageHandle> AssetPackage::Load(const std::string& location, Take take, Completed completed) {
    auto handle = New<PackageHandle>();
    Proceed(handle, location, std::move(take), std::move(completed));
    return handle;
}

Task<void> AssetPackage::Proceed(Ptr<PackageHandle> handle, std::string location, Take take, Completed completed) {
    const Ptr<AssetPackage> alive(this);
    const std::string asset = Open(*handle, location, false);
    co_await NextFrame(); // the caller has the handle before it is called back
    for (auto& bundle : std::vector(handle->bundles)) co_await bundle;
    if (const auto bundle = handle->Main()) take(*handle, *bundle, asset);
    if (handle->scene) co_await handle->scene;
    handle->isDone = true;
    if (completed) Guard("callback of " + location, [&] { completed(handle); });
}

Ptr<PackageHandle> AssetPackage::LoadAssetSync(const std::string& location, const Type& kind) {
    auto handle = New<PackageHandle>();
    const std::string asset = Open(*handle, location, true);
    if (const auto bundle = handle->Main()) handle->mainObject = bundle->Load(asset, kind);
    handle->isDone = true;
    return handle;
}

std::string AssetPackage::Open(PackageHandle& handle, const std::string& location, bool isNow) {
    const auto [bundle, asset] = manifest.Find(location);
    if (!bundle) {
        Engine::Log::Error("the package has no asset " + location);
        return "";
    }
    handle.bundles.push_back(OpenBundle(*bundle, isNow));
    for (auto& name : bundle->dependencies) {
        if (const auto* other = manifest.FindBundle(name)) handle.bundles.push_back(OpenBundle(*other, isNow));
    }
    return asset;
}

Ptr<BundleRequest> AssetPackage::OpenBundle(const PackageBundle& bundle, bool isNow) {
    const std::string path = PathOf(bundle);
    auto& request = open[path];
    if (request && (request->bundle || (!request->IsDone() && !isNow))) return request;
    const auto offset = OffsetOf(bundle);
    if (offset && !isNow) return request = Bundle::OpenFile(path, *offset);
    request = New<BundleRequest>();
    Guard("bundle " + path, [&] { request->bundle = OpenNow(bundle, path); });
    request->Finish();
    return request;
}

std::string AssetPackage::GetBundleName(const std::string& location) const {
    const auto* bundle = manifest.Find(location).bundle;
    return bundle ? bundle->name : "";
}

void AssetPackage::UnloadUnusedAssets() {
    std::erase_if(open, [](auto& entry) {
        auto& request = entry.second;
        if (!request->IsDone() || request->IsShared()) return false;
        if (request->bundle) request->bundle->Unload(true);
        return true;
    });
}

// Files

bool AssetPackage::IsBuiltIn(const PackageBundle& bundle) const {
    return shipped.QueryStreamingAssets(PackageName, bundle.name, bundle.digest);
}

std::string AssetPackage::PathOf(const PackageBundle& bundle) const {
    return IsBuiltIn(bundle) ? builtInFolder + bundle.name : downloadFolder + bundle.StoredFile();
}

bool AssetPackage::IsHere(const PackageBundle& bundle) {
    if (IsBuiltIn(bundle) || verified.contains(bundle.StoredFile())) return true;
    const auto bytes = Files::Read(PathOf(bundle));
    return bytes && bundle.IsContentOf(*bytes) && verified.insert(bundle.StoredFile()).second;
}

// Updates

Task<int64_t> AssetPackage::RequestVersion() {
    const std::string url = remote.value().GetRemoteMainURL(std::string(PackageName) + ".version");
    const std::string text = StringTools::Trim(co_await Fetch(url));
    if (!StringTools::IsNumber(text)) throw std::runtime_error(url + " has no version but \"" + text + "\"");
    co_return Utils::Long(text);
}

Task<PackageManifest> AssetPackage::FetchManifest(int64_t version) {
    const std::string url = remote.value().GetRemoteMainURL(Format("{0}_{1}.json", PackageName, version));
    auto found = PackageManifest::Read(co_await Fetch(url));
    if (found.version != version) throw std::runtime_error(url + " is of another version");
    co_return found;
}

Task<Ptr<PackageDownloader>> AssetPackage::PreDownload(int64_t version) {
    const Ptr<AssetPackage> alive(this);
    const auto next = co_await FetchManifest(version);
    co_return DownloaderFor(next.bundles);
}

Task<void> AssetPackage::UpdateManifest(int64_t version) {
    const Ptr<AssetPackage> alive(this);
    manifest = co_await FetchManifest(version);
    Files::Write(downloadFolder + ManifestFile, PlatformJson::Write(manifest));
}

Ptr<PackageDownloader> AssetPackage::DownloaderFor(const std::vector<std::string>& tags) {
    auto isWanted = [&](const PackageBundle& bundle) {
        return std::find_first_of(bundle.tags.begin(), bundle.tags.end(), tags.begin(), tags.end()) !=
               bundle.tags.end();
    };
    std::vector<PackageBundle> bundles;
    std::copy_if(manifest.bundles.begin(), manifest.bundles.end(), std::back_inserter(bundles), isWanted);
    return DownloaderFor(std::move(bundles));
}

Ptr<PackageDownloader> AssetPackage::DownloaderFor(std::vector<PackageBundle> bundles) {
    std::erase_if(bundles, [this](auto& bundle) { return IsHere(bundle); });
    return New<PackageDownloader>(remote.value(), downloadFolder, std::move(bundles));
}

} // namespace GameFrame
