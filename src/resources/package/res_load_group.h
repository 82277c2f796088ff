#pragma once
// Several loads with one progress, on either pipeline.

#include "engine/base/type.h"
#include "engine/scene/routine.h"

#include <map>

namespace GameFrame {

class ResLoadGroup : public Counted {
public:
    TYPE(ResLoadGroup, Counted)
    ResLoadGroup() = default;
    explicit ResLoadGroup(std::function<void(float)> onProgress) : _onProgress(std::move(onProgress)) {}

    void AddResLoad(const std::string& path); // starts at once; once for each path
    Task<void> WaiteComplete();

    std::map<std::string, bool> LoadDict; // by lower-case path: has it ended?

private:
    float Progress() const;
    std::function<void(float)> _onProgress;
};

} // namespace GameFrame
