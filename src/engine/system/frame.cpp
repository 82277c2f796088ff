#include "engine/system/frame.h"

#include "engine/base/object.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <array>
#include <vector>

namespace Engine {

namespace {
auto& Steps() {
    static auto& steps = *new std::array<std::vector<std::function<void()>>, size_t(Phase::Count)>;
    return steps;
}
} // namespace

void InPhase(Phase phase, std::function<void()> step) { Steps()[size_t(phase)].push_back(std::move(step)); }

void RunFrame(double seconds) {
    Time::Advance(seconds);
    for (auto& phase : Steps()) {
        for (size_t i = 0; i < phase.size(); ++i) Guard("frame", phase[i]);
    }
    DeleteNow();
}

} // namespace Engine
