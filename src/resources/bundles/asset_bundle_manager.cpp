#include "resources/bundles/asset_bundle_manager.h"

#include "engine/system/application.h"
#include "engine/system/heap.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/persistent.h"
#include "resources/bundles/bundle_load_operation.h"
#include "resources/bundles/resources_module.h"

#include <set>

namespace GameFrame {

namespace {

// A bundle that somebody asked for: for itself, or because another depends on it.
struct KnownBundle {
    std::vector<std::string> dependencies; // direct and indirect, while it is asked for itself
    int requests = 0;                      // for itself
    int references = 0;                    // those, and those for the bundles that depend on it
    Ptr<BundleRequest> load;               // on its way
    Ptr<Bundle> bundle;
    double spawnTime = 0;
    float secondsLeft = 0; // until it is unloaded; they pass while nothing refers to it
};

struct State {
    std::map<std::string, KnownBundle> bundles;
    std::vector<Ptr<AssetBundleLoadOperation>> operations;
    Ptr<Manifest> manifest;
    std::vector<std::string> variants; // the manifest's, which every load and release asks for
    Ref<AssetBundleManager> host;
    bool havePicturesGone = false; // in the last frame
};

State& Get() {
    static auto& state = *new State;
    return state;
}

KnownBundle* Find(const std::string& name) {
    auto found = Get().bundles.find(name);
    return found == Get().bundles.end() ? nullptr : &found->second;
}

void Detail(const std::string& line) { CLog::Log(LogTAG::AssetBundlesDetailed, line); }

// Loading

Ptr<BundleRequest> StartLoad(const std::string& name) {
    const auto info = GameFrameEntry::GetModule<ResourcesModule>()->bundleServices->GetAssetBundleInfo(name);
    const int offset = info->IsEncrypAB ? AppSetting::BundleOffset : 0;
    if (info->LocalPath.empty()) {
        CLog::Warning(Format("[{0}]本地资源未找到 offset={1}", name, offset));
        return nullptr;
    }
    if (info->IsEncrypAB && name.starts_with("data/")) {
        Detail("配置表资源加载路径：" + info->LocalPath);
        return EncryptedBundleWebLoad(info->LocalPath, info->RandomSeed);
    }
    Detail("资源加载路径：" + info->LocalPath);
    if (AppSetting::IsDYResMode_Web()) return BundleWebLoad(info->LocalPath);
    return Bundle::OpenFile(info->LocalPath, uint64_t(offset));
}

// False when there is no such bundle.
bool Bring(const std::string& name) {
    auto* known = Find(name);
    if (known && known->load) return true;
    if (known && known->bundle) {
        known->load = known->bundle->UnpackPictures();
        if (known->load) known->bundle = nullptr; // it comes with them
        return true;
    }
    auto load = StartLoad(name);
    if (load) Get().bundles[name].load = load;
    return load != nullptr;
}

void Refer(const std::string& name, int count) {
    auto& known = Get().bundles[name];
    known.references += count;
    if (known.references == 0) known.secondsLeft = AssetBundleManager::AssetUnloadinterval;
}

void ChangeRequests(const std::string& name, int count) {
    auto& known = Get().bundles[name];
    known.requests += count;
    Refer(name, count);
    for (auto& dependency : known.dependencies) Refer(dependency, count);
}

bool Ask(const std::string& name, bool isManifest) {
    const auto& manifest = Get().manifest;
    if (!isManifest && !manifest) {
        Engine::Log::Error("Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
        return false;
    }
    if (!Bring(name)) return false;
    auto& known = Get().bundles[name];
    if (known.requests == 0 && !isManifest) {
        known.dependencies = manifest->AllDependencies(name);
        for (auto& dependency : known.dependencies) dependency = AssetBundleManager::RemapVariantName(dependency);
    }
    for (auto& dependency : known.dependencies) {
        Detail("加载资源包[" + name + "]的依赖资源[" + dependency + "]");
        Bring(dependency);
    }
    ChangeRequests(name, 1);
    return true;
}

template <class Operation> Ptr<Operation> Begin(const std::string& asked, bool isManifest = false) {
    const std::string bundleName = isManifest ? asked : AssetBundleManager::RemapVariantName(asked);
    auto operation = New<Operation>();
    operation->m_AssetBundleName = bundleName;
    operation->isRefused = !Ask(bundleName, isManifest);
    Get().operations.push_back(operation);
    return operation;
}

void Land(const std::string& name, KnownBundle& known) {
    known.bundle = std::exchange(known.load, nullptr)->bundle;
    known.spawnTime = Time::Real();
    if (!known.bundle) Engine::Log::Error(name + " is not a valid asset bundle.");
}

// Unloading

void Unload(KnownBundle& known) {
    if (auto bundle = std::exchange(known.bundle, nullptr)) bundle->Unload(true);
}

template <class IsOver> void Drop(IsOver isOver) {
    auto& bundles = Get().bundles;
    for (auto entry = bundles.begin(); entry != bundles.end();) {
        const bool goes = isOver(entry->first, entry->second);
        if (goes) Unload(entry->second);
        entry = goes ? bundles.erase(entry) : std::next(entry);
    }
}

bool IsUnloadDue(const std::string& name, KnownBundle& known) {
    if (known.references > 0 || known.load) return false;
    if (!known.bundle) return true;
    known.secondsLeft -= Time::Delta();
    if (known.secondsLeft > 0) return false;
    if (known.bundle->PictureBytes() > 0) Get().havePicturesGone = true;
    Detail(name + " has been unloaded successfully");
    return true;
}

// Who comes right back to a screen finds it as it was. Later only what was left last is still unpacked, as a shop that
// is opened again and again. One bundle's pictures go in a frame, and their memory in the next: all that a screen had
// would hold one up.
void LetGoOfPictures() {
    constexpr float Soon = 5; // seconds
    constexpr size_t Room = 16 << 20;
    std::vector<KnownBundle*> left;
    for (auto& [name, known] : Get().bundles) {
        if (known.references == 0 && known.bundle) left.push_back(&known);
    }
    std::ranges::sort(left, std::greater(), &KnownBundle::secondsLeft);
    size_t bytes = 0;
    for (auto* known : left) {
        bytes += known->bundle->PictureBytes();
        if (bytes <= Room || known->secondsLeft > AssetBundleManager::AssetUnloadinterval - Soon) continue;
        if ((Get().havePicturesGone = known->bundle->LetGoOfPictures())) return;
    }
}

void EndOperations(const std::set<std::string>& keptBundles = {}) {
    auto isKept = [&](auto& operation) { return keptBundles.contains(operation->m_AssetBundleName); };
    auto& operations = Get().operations;
    const auto rest = std::stable_partition(operations.begin(), operations.end(), isKept);
    const std::vector<Ptr<AssetBundleLoadOperation>> ended(rest, operations.end());
    operations.erase(rest, operations.end());
    for (auto& operation : ended) operation->Refuse();
}

} // namespace

void AssetBundleManager::Initialize() { PersistentInstance(Get().host); }

void AssetBundleManager::Shutdown() {
    for (auto& [name, known] : std::exchange(Get().bundles, {})) Unload(known);
    CloseAutoUnLoadAssetBundle = false;
    Bundle::UnloadAll(true);
    if (Get().host) SceneObject::Destroy(Get().host->sceneObject);
    EndOperations();
}

std::string AssetBundleManager::RemapVariantName(const std::string& bundleName) {
    const std::string stem = bundleName.substr(0, bundleName.find('.'));
    std::string best = bundleName;
    size_t bestRank = SIZE_MAX;
    for (auto& variant : Get().variants) {
        const auto parts = StringTools::SplitStr(variant, '.');
        if (parts[0] != stem) continue;
        const auto active = std::find(ActiveVariants.begin(), ActiveVariants.end(), parts[1]);
        const auto rank = size_t(active - ActiveVariants.begin());
        if (rank >= bestRank) continue;
        best = variant;
        bestRank = rank;
    }
    if (bestRank == ActiveVariants.size()) {
        Engine::Log::Warning("Ambigious asset bundle variant chosen because there was no matching active variant: " +
                             best);
    }
    return best;
}

void AssetBundleManager::SetSourceAssetBundleURL(const std::string& address) {
    BaseDownloadingURL = address + AppSetting::PlatformName() + "/";
}

void AssetBundleManager::SetSourceAssetBundleDirectory(const std::string& folder) {
    BaseDownloadingURL = (Application::IsPhone() ? "" : "file://") + Application::StreamingAssetsPath() + folder;
}

void AssetBundleManager::SetDevelopmentAssetBundleServer() {
    const auto file = Assets::BuiltIn<TextAsset>("AssetBundleServerURL");
    const std::string address = file ? StringTools::Trim(file->text) : "";
    if (address.empty())
        Engine::Log::Error("Development Server URL could not be found.");
    else
        SetSourceAssetBundleURL(address);
}

Ptr<Manifest> AssetBundleManager::AssetBundleManifestObject() { return Get().manifest; }

Ptr<AssetBundleLoadAssetOperation> AssetBundleManager::LoadManifest(const std::string& bundleName) {
    ForceUnloadAssetBundle(bundleName);
    auto operation = Begin<AssetBundleLoadAssetOperation>(bundleName, true);
    operation->m_AssetName = "AssetBundleManifest";
    operation->m_Type = &Manifest::TypeInfo();
    operation->WhenDone([done = operation.Get()] {
        const auto manifest = Get().manifest = done->asset.As<Manifest>();
        Get().variants = manifest ? manifest->AllWithVariant() : std::vector<std::string>();
    });
    return operation;
}

Ptr<AssetBundleLoadBundleOperation> AssetBundleManager::LoadAssetBundleAsync(const std::string& bundleName) {
    Detail("Loading " + bundleName + " bundle");
    return Begin<AssetBundleLoadBundleOperation>(bundleName);
}

Ptr<AssetBundleLoadAssetOperation> AssetBundleManager::LoadAssetAsync(const std::string& bundleName,
                                                                      const std::string& assetName, const Type& type) {
    auto operation = Begin<AssetBundleLoadAssetOperation>(bundleName);
    operation->m_AssetName = assetName;
    operation->m_Type = &type;
    return operation;
}

Ptr<AssetBundleLoadLevelOperation> AssetBundleManager::LoadLevelAsync(const std::string& bundleName,
                                                                      const std::string& levelName, bool isAdditive) {
    CLog::Log("Loading " + levelName + " from " + bundleName + " bundle");
    auto operation = Begin<AssetBundleLoadLevelOperation>(bundleName);
    operation->m_LevelName = levelName;
    operation->m_IsAdditive = isAdditive;
    return operation;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& asked) {
    const std::string bundleName = RemapVariantName(asked);
    auto* known = Find(bundleName);
    if (known && known->requests > 0 && !CloseAutoUnLoadAssetBundle) ChangeRequests(bundleName, -1);
}

void AssetBundleManager::ForceUnloadAssetBundle(const std::string& bundleName) {
    if (auto* known = Find(RemapVariantName(bundleName))) Unload(*known);
}

void AssetBundleManager::UnloadAllExcept(std::vector<std::string> bundleNames) {
    bundleNames.push_back(AppSetting::MineGameName()); // the manifest's
    std::set<std::string> named, needed;
    for (auto& asked : bundleNames) {
        const std::string name = RemapVariantName(asked);
        named.insert(name);
        if (auto* known = Find(name)) needed.insert(known->dependencies.begin(), known->dependencies.end());
    }
    // Who had asked for a needed one itself has let go of it, too.
    for (auto& [name, known] : Get().bundles) {
        if (!named.contains(name) && known.requests > 0) ChangeRequests(name, -known.requests);
    }
    Drop([&](auto& name, auto&) { return !named.contains(name) && !needed.contains(name); });
    Assets::UnloadUnused();
    EndOperations(named);
}

bool AssetBundleManager::IsLoading(const std::string& bundleName) {
    auto* known = Find(bundleName);
    if (!known) return false;
    auto isOnItsWay = [](const std::string& name) {
        auto* dependency = Find(name);
        return dependency && dependency->load;
    };
    return known->load || std::any_of(known->dependencies.begin(), known->dependencies.end(), isOnItsWay);
}

Ptr<Bundle> AssetBundleManager::GetLoadedAssetBundle(const std::string& bundleName) {
    auto* known = Find(bundleName);
    return known && !IsLoading(bundleName) ? known->bundle : nullptr;
}

void AssetBundleManager::OnUpdate() {
    for (auto& [name, known] : Get().bundles) {
        if (known.load && known.load->IsDone()) Land(name, known);
    }
    // Whoever is told of an end may ask for more, or end everything.
    auto& operations = Get().operations;
    for (size_t i = 0; i < operations.size(); ++i) Ptr<AssetBundleLoadOperation>(operations[i])->Update();
    std::erase_if(operations, [](auto& operation) { return operation->IsDone(); });
    if (std::exchange(Get().havePicturesGone, false)) Heap::GiveBack();
    LetGoOfPictures();
    Drop(IsUnloadDue);
}

DebugReport AssetBundleManager::GetDebugReport() {
    DebugReport report;
    report.FrameCount = Time::Frame();
    for (auto& [name, known] : Get().bundles) {
        if (!known.bundle) continue;
        DebugProviderInfo row;
        row.BundleName = name;
        row.SpawnTime = NumberText(float(known.spawnTime));
        row.RefCount = known.references;
        row.DependCount = int(known.dependencies.size());
        for (auto& dependency : known.dependencies) {
            auto* other = Find(dependency);
            const bool isLoaded = other && other->bundle;
            row.DependBundleInfos.push_back(
                {dependency, isLoaded ? other->references : 0, int(isLoaded ? EStatus::None : EStatus::Fail)});
        }
        report.ProviderInfos.push_back(std::move(row));
    }
    report.BundleCount = int(report.ProviderInfos.size());
    return report;
}

} // namespace GameFrame
