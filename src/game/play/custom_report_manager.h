#pragma once
// The game's own moments as analytics records: one operation a moment.

#include "game/base/game_consts.h"
#include "game/progress/config_lookups.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2 {

enum class ChildBodyPart { Cloth = 1, Pants, Shoe, Hair, Necklace, Earring, Dress };
enum class ChildBackToLoadingType { Random, Mix, DressUp, Complete };
enum class ParentRandomStepType { Start, Restart, Next };

class CustomReportManager : public GameFrame::BaseInstance<CustomReportManager> {
public:
    // A level of any of the three games; more: further properties
    void ReportLevel(const std::string& event, const VexSDK::ReportProperties& more = {});

    // Make-up and dress-up. Without a name the step before goes on.
    void ReportStep(std::optional<ActivityName> step, VexSDK::ReportProperties more = {});
    void ReportStepLeft() { ReportLevel("game_fail", {{"activity_mode1", OnPlayStepName}}); }

    // Manicure
    void ReportManicureGameStart() { ReportLevel("game_start"); }
    void ReportManicureGameProgress(const std::string& step);
    void ReportGameFail() { ReportLevel("game_fail", {{"activity_mode1", CurManicureStep}}); }
    void ReportGameComplete() { ReportLevel("game_complete"); }

    // Christmas
    void ChristmasUIOpenProgress();
    void ChristmasEndUploadProgress();
    void ChristmasEndPopProgress();
    void ChristmasGoMakeupProgress();
    void ChristmasTipsOpenProgress();
    void ChristmasUploadProgress();
    void ChristmasGoMakeupMainProgress();
    void ChristmasScoreLevelProgress(); // each level once

    // The family's child
    void FamilyClickEnterChildProgress();
    void FamilyRandomParentProgress(GenderType gender, ParentRandomStepType step);
    void ChildStepBackToLodingProgress(ChildBackToLoadingType from);
    void MixClothWearProgress(ChildBodyPart part);
    void MixClothSuccessProgress(ChildBodyPart part);
    void EnterChildTakePhotoProgress();
    void EnterChildGameOverUIProgress();
    void ChildSuccessClothTimesProgress(int mixes);

private:
    std::string OnPlayStepName, CurManicureStep; // reported last
};

} // namespace Velmira2
