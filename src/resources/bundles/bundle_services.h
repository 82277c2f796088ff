#pragma once
// Where bundles and raw files lie, by the names that the game asks for.

#include "resources/bundles/patch_manifest.h"

#include <memory>
#include <optional>

namespace GameFrame {

struct BundleAssetInfo {
    std::string BundleName;     // as asked for
    std::string ObfuscatorName; // the stored file's
    std::string LocalPath;      // the file; empty for an unknown bundle
    std::string RemoteURL;
    int Version = 0;
    bool IsEncrypAB = false;
    std::string RandomSeed; // the key; empty: the default one
    bool isInApp = true;    // ships inside the application
};

struct RawAssetInfo {
    std::string AssetName; // as asked for
    std::string LocalPath; // the file; empty for an unknown one
    std::string RemoteURL;
    int Version = 0;
    bool IsInAPP = true; // ships inside the application
};

// An unknown name is no error: its record has no path.
struct IBundleServices {
    virtual ~IBundleServices() = default;
    virtual bool CheckContentIntegrity(const std::string& bundleName) { return true; }
    virtual std::shared_ptr<BundleAssetInfo> GetAssetBundleInfo(const std::string& bundleName) = 0;
    virtual std::shared_ptr<RawAssetInfo> GetRawAssetInfo(const std::string& assetPath) = 0;
    virtual bool CheckHaveLocalAsset(const std::string& bundleName) = 0; // needs no download
};

// How the store delivered the game's resources.
enum class GPAssetPackType {
    Disable,     // inside the application
    InstallTime, // in a pack that was installed with it
    FastFollow,  // in one that came later, in a folder of its own
    Ondemand,
};

// What both kinds of lists have in common.
class ListedBundleServices : public IBundleServices {
public:
    std::shared_ptr<BundleAssetInfo> GetAssetBundleInfo(const std::string& bundleName) override;
    std::shared_ptr<RawAssetInfo> GetRawAssetInfo(const std::string& assetPath) override;

protected:
    virtual std::string Root() const = 0; // the list's folder, with a final "/"
    virtual bool IsBundleInApp() const = 0;
    virtual bool IsRawInApp() const = 0;
    std::optional<PatchManifest> manifest;

private:
    const PatchElement* Find(const std::string& name) const; // warns when there is none
};

// The list beside the bundles in the application's streaming assets.
class PatchBundleServices : public ListedBundleServices {
public:
    void ReadStreamingPatchManifest(const std::string& text) { manifest = PatchManifest(text); }
    bool CheckHaveLocalAsset(const std::string& bundleName) override {
        return manifest && manifest->ContainsByBundleName(bundleName);
    }

protected:
    std::string Root() const override;
    bool IsBundleInApp() const override { return true; }
    bool IsRawInApp() const override { return true; }
};

// The list of a pack that the store delivered.
class ManifestBundleServices : public ListedBundleServices {
public:
    ManifestBundleServices(const std::string& text, const std::string& folder, GPAssetPackType type)
        : root(folder + "/"), type(type) {
        manifest = PatchManifest(text);
    }
    bool CheckHaveLocalAsset(const std::string& bundleName) override { return true; }

protected:
    std::string Root() const override { return root; }
    bool IsBundleInApp() const override { return type == GPAssetPackType::InstallTime; }
    bool IsRawInApp() const override { return false; }

private:
    const std::string root;
    const GPAssetPackType type;
};

} // namespace GameFrame
