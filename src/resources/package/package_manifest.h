#pragma once
// What one version of the asset package consists of. It may come from the content network.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/base/type.h"
#include "resources/package/bundle_encryption.h"

namespace GameFrame {

struct PackageBundle {
    std::string name;   // "ui/shop.prefab.bundle"
    std::string digest; // MD5 of the stored file
    int64_t size = 0;
    BundleLoadMethod loadMethod = BundleLoadMethod::Normal;
    std::vector<std::string> assets;       // the locations in it, with their suffixes: "UI/Shop.prefab"
    std::vector<std::string> dependencies; // names of bundles, direct and indirect
    std::vector<std::string> tags;
    RECORD(PackageBundle, name, digest, size, loadMethod, assets, dependencies, tags)

    std::string StoredFile() const { return digest + "/" + name; } // on the content network and when downloaded
    bool IsContentOf(const std::string& bytes) const;
};

struct PackageManifest {
    int64_t version = 0;
    std::vector<PackageBundle> bundles;
    RECORD(PackageManifest, version, bundles)

    // Throws for text that is no manifest, and for names that lead out of the package's folder.
    static PackageManifest Read(const std::string& text);

    struct Place {
        const PackageBundle* bundle = nullptr; // none: there is no such asset
        std::string asset;                     // its name in the bundle
    };
    Place Find(const std::string& location) const; // in any letter case
    const PackageBundle* FindBundle(const std::string& name) const;
};

} // namespace GameFrame
