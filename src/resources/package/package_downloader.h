#pragma once
// Brings bundles of the asset package from the content network, ten at a time. A file that fails is tried again.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/scene/routine.h"
#include "resources/package/package_manifest.h"

namespace GameFrame {

struct CdnRemoteServices {
    std::string mainBase, fallbackBase; // without a final "/"
    std::string GetRemoteMainURL(const std::string& file) const { return mainBase + "/" + file; }
    std::string GetRemoteFallbackURL(const std::string& file) const { return fallbackBase + "/" + file; }
};

// All bytes at an address, at most as many as given. The task fails with the reason, at the latest after a minute.
Task<std::string> Fetch(std::string url, int64_t largest = 64 << 20);

class PackageDownloader : public Counted {
public:
    TYPE(PackageDownloader, Counted)
    static constexpr int AtOnce = 10, FurtherAttempts = 3;
    using Progress = std::function<void(int files, int filesDone, int64_t bytes, int64_t bytesDone)>;
    using StartFile = std::function<void(const std::string& name, int64_t size)>;

    PackageDownloader() = default;
    PackageDownloader(CdnRemoteServices remote, std::string folder, std::vector<PackageBundle> files);

    Progress OnDownloadProgressCallback;
    StartFile OnStartDownloadFileCallback;
    std::function<void(bool isWhole)> OnDownloadOverCallback;

    int TotalDownloadCount() const { return int(files.size()); }
    Task<void> BeginDownload(); // fails when a file does, after all the others

private:
    Task<void> DownloadRest();
    Task<void> Download(const PackageBundle* file);
    void Count(const PackageBundle& file);

    const CdnRemoteServices remote;
    const std::string folder;
    const std::vector<PackageBundle> files;
    size_t started = 0;
    int filesDone = 0;
    int64_t bytes = 0, bytesDone = 0;
    std::string fault;
};

} // namespace GameFrame
