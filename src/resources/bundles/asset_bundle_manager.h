#pragma once
// Loads bundles together with all they depend on, and unloads them a minute of game time after their last release; most
// of their pictures go earlier, and are unpacked again before a new request is answered.
//
// A request for a bundle refers to it and to each of its dependencies, loaded or not; one release takes the same back.

#include "engine/scene/component.h"
#include "resources/bundles/asset_bundle_operations.h"
#include "resources/bundles/debug_report.h"

namespace GameFrame {

enum class LogMode { All, JustErrors };

class AssetBundleManager : public Component {
public:
    TYPE(AssetBundleManager, Component)
    static constexpr float AssetUnloadinterval = 60;       // seconds of game time
    static inline bool CloseAutoUnLoadAssetBundle = false; // releases change nothing while it is set

    static inline LogMode logMode = LogMode::All; // kept for whoever shows the manager's lines

    // Of a bundle that comes in variants, "ui.hd" and "ui.sd", one request for "ui.bundle" brings the best active one.
    static inline std::vector<std::string> ActiveVariants; // by preference; set before the first load
    static std::string RemapVariantName(const std::string& bundleName);

    // The address of a server with bundles, for those who download them. Loads go by the bundle services.
    static inline std::string BaseDownloadingURL;
    static void SetSourceAssetBundleURL(const std::string& address);
    static void SetSourceAssetBundleDirectory(const std::string& folder); // in the streaming assets
    static void SetDevelopmentAssetBundleServer(); // the one that the built-in text "AssetBundleServerURL" names

    static void Initialize(); // places the component that steps the loads
    static void Shutdown();   // unloads everything

    // Says which bundle depends on which: nothing else can be loaded before it.
    static Ptr<AssetBundleLoadAssetOperation> LoadManifest(const std::string& bundleName);
    static Ptr<Manifest> AssetBundleManifestObject(); // absent until it is loaded
    static Ptr<AssetBundleLoadBundleOperation> LoadAssetBundleAsync(const std::string& bundleName);
    static Ptr<AssetBundleLoadAssetOperation> LoadAssetAsync(const std::string& bundleName,
                                                             const std::string& assetName, const Type& type);
    static Ptr<AssetBundleLoadLevelOperation> LoadLevelAsync(const std::string& bundleName,
                                                             const std::string& levelName, bool isAdditive);
    static void UnloadAssetBundle(const std::string& bundleName); // gives back one request
    static void ForceUnloadAssetBundle(const std::string& bundleName);
    // What isn't named, nor needed by what is. Operations for it are refused.
    static void UnloadAllExcept(std::vector<std::string> bundleNames);

    static bool IsLoading(const std::string& bundleName); // or something that it depends on
    static Ptr<Bundle> GetLoadedAssetBundle(const std::string& bundleName);
    static DebugReport GetDebugReport();

    void OnUpdate() override;
};

} // namespace GameFrame
