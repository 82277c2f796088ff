#include "screens/family/parent_wheel.h"

#include "engine/system/random.h"

namespace Velmira2::UI::MainMenu {

ParentWheel::ParentWheel(GenderType gender, int motherId)
    : segments(ParentRandomSystemManager::Instance().GetParentConfigByGender(gender)) {
    if (gender == GenderType::Woman) {
        candidates = segments;
        return;
    }
    for (auto* mother : ParentRandomSystemManager::Instance().GetParentConfigByGender(GenderType::Woman)) {
        if (mother->ID != motherId) continue;
        for (int id : mother->Combination)
            std::ranges::copy_if(segments, std::back_inserter(candidates), [id](auto* row) { return row->ID == id; });
        return;
    }
}

const ParentRandomSystemConfig* ParentWheel::Draw() const {
    int total = 0;
    for (auto* row : candidates) total += row->Probability;
    int drawn = Random::Range(1, total + 1);
    for (auto* row : candidates) {
        drawn -= row->Probability;
        if (drawn <= 0) return row;
    }
    return nullptr;
}

float ParentWheel::SegmentAngle() const { return 360.0f / float(std::max<size_t>(segments.size(), 1)); }

float ParentWheel::StopAngle(const ParentRandomSystemConfig* row) const {
    const auto place = std::ranges::find(segments, row);
    const int number = place == segments.end() ? 0 : int(place - segments.begin());
    return SegmentAngle() * (float(number) + 0.5f);
}

} // namespace Velmira2::UI::MainMenu
