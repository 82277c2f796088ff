#pragma once
// Updates of the asset package while the game runs: the whole package to its newest version, or the bundles with
// certain tags within the version that is there.
// This game never runs it, only its tests do: it was asked for and stays.

#include "resources/package/package_resources_module.h"

namespace GameFrame {

enum class PatchProcess {
    V1, // goes on at once; the new version is taken over by a later run, when its files are there
    V2, // waits for the files and takes it over
};

class PatchManager {
public:
    explicit PatchManager(PatchProcess process) : process(process) {}

    PackageDownloader::Progress OnDownloadProgressCallback;
    PackageDownloader::StartFile OnStartDownloadFileCallback;

    void StartPatch(Action completed); // called at the end, whatever came of it

private:
    static Routine Run(PatchManager self, Action completed);
    Task<void> Patch();

    PatchProcess process;
};

class TagPatchManager {
public:
    PackageDownloader::Progress OnDownloadProgressCallback;
    PackageDownloader::StartFile OnStartDownloadFileCallback;
    std::function<void(bool isWhole)> OnDownloadOverCallback;
    std::function<void(const std::string& message)> ErrorAction;

    // Called when everything is there already; the end of a download is told by OnDownloadOverCallback.
    void StartPatch(const std::vector<std::string>& tags, Action completed);
};

} // namespace GameFrame
