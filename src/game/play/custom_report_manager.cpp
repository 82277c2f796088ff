#include "game/play/custom_report_manager.h"

#include "game/play/game_control.h"

namespace Velmira2 {

using VexSDK::ReportManager;
using VexSDK::ReportProperties;

namespace {

void Report(const std::string& event, const ReportProperties& properties) {
    ReportManager::Instance->Report(event, properties);
}

// The family's records go under a game name of their own.
void ReportChild(const std::string& event, int level, const ReportProperties& more = {}) {
    ReportProperties properties{{"game_name", "Brisolde"}, {"mode_level_name", "ChildMode"}, {"mode_level", level}};
    for (auto& [name, value] : more) {
        if (value.Or<std::string>() != "") properties.emplace_back(name, value);
    }
    Report(event, properties);
}

MakeupModel& Counters() { return *GameControl::I()->makeupModel; }

// Raises a counter of the model, and answers it.
int Count(int (MakeupModel::*get)() const, void (MakeupModel::*set)(int)) {
    (Counters().*set)((Counters().*get)() + 1);
    return (Counters().*get)();
}

std::string PartName(ChildBodyPart part) {
    switch (part) {
    case ChildBodyPart::Cloth:
        return "Clothes";
    case ChildBodyPart::Pants:
        return "Pants";
    case ChildBodyPart::Shoe:
        return "Shoes";
    case ChildBodyPart::Hair:
        return "Hair";
    case ChildBodyPart::Necklace:
        return "Necklace";
    case ChildBodyPart::Earring:
        return "Accessories";
    case ChildBodyPart::Dress:
        return "Dress";
    }
    return "";
}

} // namespace

void CustomReportManager::ReportLevel(const std::string& event, const ReportProperties& more) {
    const auto game = GameControl::I();
    ReportProperties properties{{"mode_name", "LevelMode"},
                                {"mode_level", int(game->PlayStepNumber)},
                                {"activity_name", std::to_string(game->ModelNumber())}};
    properties.insert(properties.end(), more.begin(), more.end());
    Report(event, properties);
}

void CustomReportManager::ReportStep(std::optional<ActivityName> step, ReportProperties more) {
    if (step) OnPlayStepName = EnumText(*step);
    more.insert(more.begin(), {"activity_mode1", OnPlayStepName});
    ReportLevel("game_progress", more);
}

void CustomReportManager::ReportManicureGameProgress(const std::string& step) {
    CurManicureStep = step;
    ReportLevel("game_progress", {{"activity_mode1", step}});
}

// Christmas

void CustomReportManager::ChristmasUIOpenProgress() {
    Report("activity_enter", {{"activity_name", "Christmas"}, {"activity_mode", "MainScene"}});
}

void CustomReportManager::ChristmasEndUploadProgress() {
    Report("activity_enter", {{"activity_name", "Christmas"}, {"activity_mode", "EndScene"}});
}

void CustomReportManager::ChristmasEndPopProgress() { Report("activity_unlock", {{"activity_name", "Christmas"}}); }
void CustomReportManager::ChristmasGoMakeupProgress() { Report("activity_start", {{"activity_name", "Christmas"}}); }

void CustomReportManager::ChristmasTipsOpenProgress() {
    Report("activity_start", {{"activity_name", "ChristmasPush"}});
}

void CustomReportManager::ChristmasUploadProgress() { Report("activity_start", {{"activity_name", "UploadMyWork"}}); }

void CustomReportManager::ChristmasGoMakeupMainProgress() {
    Report("game_start", {{"mode_name", "Activity"},
                          {"activity_name", "Christmas"},
                          {"mode_level", int(GameControl::I()->PlayStepNumber)}});
}

void CustomReportManager::ChristmasScoreLevelProgress() {
    const auto activity = GameControl::I()->activityModel;
    int level = 0;
    for (auto* reward : ChristmasSystemManager::Instance().GetChristmasSystemConfigList()) {
        if (reward->Score <= activity->ChristmasScore()) level = reward->ID;
    }
    if (level <= 0 || level == activity->ChristmasLastLevel()) return;
    activity->SetChristmasLastLevel(level);
    Report("activity_reward", {{"activity_name", "Christmas"}, {"activity_step_old", level}});
}

// The family's child

void CustomReportManager::FamilyClickEnterChildProgress() {
    ReportChild("game_start", Count(&MakeupModel::StartMixRandomTimes, &MakeupModel::SetStartMixRandomTimes));
}

void CustomReportManager::FamilyRandomParentProgress(GenderType gender, ParentRandomStepType step) {
    ReportChild("game_progress", Counters().StartMixRandomTimes(),
                {{"activity_name", "Random"},
                 {"activity_mode1", gender == GenderType::Woman ? "Girl" : "Boy"},
                 {"activity_param", EnumText(step)}});
}

void CustomReportManager::ChildStepBackToLodingProgress(ChildBackToLoadingType from) {
    const bool isComplete = from == ChildBackToLoadingType::Complete;
    ReportChild("game_fail",
                Count(&MakeupModel::ChildStepBackToLoadingTimes, &MakeupModel::SetChildStepBackToLoadingTimes),
                {{"activity_name", isComplete ? "" : "ChildMode_" + EnumText(from)}});
}

void CustomReportManager::MixClothWearProgress(ChildBodyPart part) {
    ReportChild("game_progress", Counters().EnterChildWearClothTimes(),
                {{"activity_name", "DressUp"}, {"activity_mode1", PartName(part)}});
}

void CustomReportManager::MixClothSuccessProgress(ChildBodyPart part) {
    if (part == ChildBodyPart::Cloth) Count(&MakeupModel::EnterMixClothTimes, &MakeupModel::SetEnterMixClothTimes);
    ReportChild("game_progress", Counters().EnterMixClothTimes(),
                {{"activity_name", "Mix"}, {"activity_mode1", PartName(part)}});
}

void CustomReportManager::EnterChildTakePhotoProgress() {
    ReportChild("game_progress",
                Count(&MakeupModel::EnterChildTakePhotoTimes, &MakeupModel::SetEnterChildTakePhotoTimes),
                {{"activity_name", "Photo"}});
}

void CustomReportManager::EnterChildGameOverUIProgress() {
    ReportChild("game_complete",
                Count(&MakeupModel::ChildStepEnterOverUITimes, &MakeupModel::SetChildStepEnterOverUITimes));
}

void CustomReportManager::ChildSuccessClothTimesProgress(int mixes) {
    Report("activity_success", {{"game_name", "Brisolde"},
                                {"mode_level", Counters().ChildStepEnterOverUITimes()},
                                {"activity_mode1", "MixFinish_" + std::to_string(mixes)}});
}

} // namespace Velmira2
