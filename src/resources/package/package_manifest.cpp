#include "resources/package/package_manifest.h"

#include "kernel/saving/md5.h"
#include "kernel/text/platform_json.h"
#include "resources/bundles/asset_path.h"

namespace GameFrame {

namespace {

bool IsSafe(const PackageBundle& bundle) {
    const std::filesystem::path path(bundle.name);
    const bool isInside =
        !path.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
    const bool isDigest =
        bundle.digest.size() == 32 && bundle.digest.find_first_not_of("0123456789abcdef") == std::string::npos;
    return isInside && isDigest && bundle.size >= 0;
}

} // namespace

bool PackageBundle::IsContentOf(const std::string& bytes) const {
    return int64_t(bytes.size()) == size && MD5Utils::MD5(bytes) == digest;
}

PackageManifest PackageManifest::Read(const std::string& text) {
    auto manifest = PlatformJson::Read<PackageManifest>(text);
    for (auto& bundle : manifest.bundles) {
        if (!IsSafe(bundle)) throw std::runtime_error("the package has a bad bundle \"" + bundle.name + "\"");
    }
    return manifest;
}

PackageManifest::Place PackageManifest::Find(const std::string& location) const {
    const std::string wanted = AssetPath::Lower(location);
    for (auto& bundle : bundles) {
        for (auto& asset : bundle.assets) {
            if (AssetPath::Lower(asset) == wanted) return {&bundle, std::filesystem::path(asset).stem().string()};
        }
    }
    return {};
}

const PackageBundle* PackageManifest::FindBundle(const std::string& name) const {
    const auto found = std::find_if(bundles.begin(), bundles.end(), [&](auto& bundle) { return bundle.name == name; });
    return found == bundles.end() ? nullptr : &*found;
}

} // namespace GameFrame
