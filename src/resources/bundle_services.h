#pragma once
// Where bundles and raw files lie, by the names that the game asks for.

#include <memory>
#include <string>

namespace GameFrame {

struct BundleAssetInfo {
    std::string BundleName; // as asked for
    std::string StoredPath; // the file
    bool IsEncrypted = false;
    std::string Key; // empty: the default one
};

struct RawAssetInfo {
    bool IsInAPP = false;  // ships inside the application
    std::string LocalPath; // where it lies when it was downloaded
};

struct IBundleServices {
    virtual ~IBundleServices() = default;
    virtual std::shared_ptr<BundleAssetInfo>
    GetBundleInfo(const std::string& bundleName) = 0; // nothing for an unknown one
    virtual std::shared_ptr<RawAssetInfo> GetRawAssetInfo(const std::string& assetPath) = 0;
};

} // namespace GameFrame
