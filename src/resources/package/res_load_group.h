#pragma once
// Several loads with one progress, on either pipeline.
// This game never runs it, only its tests do: it was asked for and stays.

#include "resources/bundles/res_loader.h"
#include "resources/package/asset_package.h"

#include <map>

namespace GameFrame {

class ResLoadGroup : public Counted {
public:
    TYPE(ResLoadGroup, Counted)
    ResLoadGroup() = default;
    explicit ResLoadGroup(std::function<void(float)> onProgress) : _onProgress(std::move(onProgress)) {}

    void AddResLoad(const std::string& path); // starts at once; once for each path
    Task<void> WaiteComplete();

    struct ResLoadOne { // one of the two
        Ptr<ResLoader> loader;
        Ptr<PackageHandle> loader_package;
        bool isComplete() const { return loader_package ? loader_package->IsDone() : loader->isComplete(); }
    };
    std::map<std::string, ResLoadOne> LoadDict; // by lower-case path; one that is released counts as unfinished again

private:
    float Progress() const;
    bool _allDone = false; // as the last one came; they may have been released since
    std::function<void(float)> _onProgress;
};

} // namespace GameFrame
