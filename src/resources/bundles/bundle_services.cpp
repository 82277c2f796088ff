#include "resources/bundles/bundle_services.h"

#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

const PatchElement* ListedBundleServices::Find(const std::string& name) const {
    auto* element = manifest ? manifest->TryGetValue(name) : nullptr;
    if (!element) CLog::Warning("Not found element in patch manifest : " + name);
    return element;
}

std::shared_ptr<BundleAssetInfo> ListedBundleServices::GetAssetBundleInfo(const std::string& bundleName) {
    auto info = std::make_shared<BundleAssetInfo>();
    info->BundleName = bundleName;
    auto* element = Find(bundleName);
    if (!element) return info;
    info->ObfuscatorName = element->ObfuscatorName;
    info->LocalPath = Root() + element->ObfuscatorName;
    info->Version = element->Version;
    info->IsEncrypAB = manifest->IsEncrypAB;
    info->RandomSeed = manifest->RandomSeed;
    info->isInApp = IsBundleInApp();
    CLog::Log(LogTAG::AssetBundlesDetailed,
              Format("CreateBundleAssetInfo:BundleName=[{0}] LocalPath=[{1}] RemoteURL=[{2}] Version=[{3}]  "
                     "IsEncrypAB=[{4}] obfuscatorName[{5}] randomSeed[***] isInApp[{6}]",
                     info->BundleName, info->LocalPath, info->RemoteURL, info->Version, info->IsEncrypAB,
                     info->ObfuscatorName, info->isInApp));
    return info;
}

std::shared_ptr<RawAssetInfo> ListedBundleServices::GetRawAssetInfo(const std::string& assetPath) {
    auto info = std::make_shared<RawAssetInfo>();
    info->AssetName = assetPath;
    if (auto* element = Find(assetPath)) {
        info->LocalPath = Root() + element->ObfuscatorName;
        info->Version = element->Version;
        info->IsInAPP = IsRawInApp();
    }
    CLog::AssetBundlesLog(Format("CreateRawAssetInfo:AssetName=[{0}] LocalPath=[{1}] RemoteURL=[{2}] Version=[{3}]",
                                 info->AssetName, info->LocalPath, info->RemoteURL, info->Version));
    return info;
}

std::string PatchBundleServices::Root() const { return AppSetting::ABStreamingAssetsPath(); }

} // namespace GameFrame
