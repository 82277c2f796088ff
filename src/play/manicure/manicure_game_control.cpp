#include "play/manicure/manicure_game_control.h"

#include "game/base/game_screens.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/photo_control.h"
#include "game/start/roll_call.h"
#include "kernel/events/update_manager.h"
#include "play/manicure/manicure_game_helper.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(ManicureGameControl)

[[maybe_unused]] static const bool isOnRollCall = JoinRollCall([] { return Ptr<IControl>(ManicureGameControl::I()); });

void ManicureGameControl::OnInit() { manicureModel = DataManagerPool::Instance().GetModel<ManicureModel>(); }

void ManicureGameControl::StartManicure() {
    const auto game = GameControl::I();
    game->PlayStepNumber = StepType::Manicure;
    CustomReportManager::Instance().ReportManicureGameStart();
    game->christmas.initManicureChristmasScoreList();
    UpdateManager::Instance()->StartRoutine(PrepareNailsRoutine());
    GameScreens::Change([] {
        I()->GotoManicureMain();
        ManicureGameHelper::SetBannerVisibile(true);
    });
}

// While the curtains close: read and uploaded together, the saved nails would hold up the hand's first frame.
Routine ManicureGameControl::PrepareNailsRoutine() {
    for (int finger = 0; finger < int(ManicureModel::Fingers); ++finger) {
        const auto nail = I()->GetManicureFingerNailTexture(finger);
        while (nail && nail->UploadSome()) co_await NextFrame();
        co_await NextFrame();
    }
}

void ManicureGameControl::GotoManicureMain() { GameScreens::Open("ManicureMainUI"); }
void ManicureGameControl::GotoManicureDraw() { GameScreens::Open("ManicureDrawUI"); }

void ManicureGameControl::SetManicureFingerIndex(int finger) {
    CurManicureFingerIndex = finger;
    CurSelectNailForm = GetManicureFingerData(finger).NailFoamIndex;
}

int ManicureGameControl::GetSkinIndex() const {
    const auto* character =
        CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(MakeupModel::ModelIndex);
    return character ? character->SkinColor : 1;
}

std::string ManicureGameControl::BareNail(int form) const {
    return ManicureGameHelper::GetManicureItemTextureName(ManicureType::NailForm) + std::to_string(form) + "_" +
           std::to_string(GetSkinIndex()) + ".png";
}

bool ManicureGameControl::IsFirstPlay() const { return GameControl::I()->makeupModel->TakeFirstManicure(); }

// Finished nails

// Never the picture in use: whoever is stopped before the record is written finds the old nail whole.
std::string ManicureGameControl::FreshNailName(int finger) {
    const std::string name = "Nail_" + std::to_string(MakeupModel::ModelIndex) + "_" + std::to_string(finger);
    return GetManicureFingerData(finger).ManicureFingerNailName == name ? name + "b" : name;
}

Ptr<Texture> ManicureGameControl::GetManicureFingerNailTexture(int finger) {
    const auto& name = GetManicureFingerData(finger).ManicureFingerNailName;
    return name.empty() ? nullptr : PhotoControl::I()->GetManicureNailTexture2D(name);
}

void ManicureGameControl::FinishManicure(int finger, Ptr<Texture> painted,
                                         const std::vector<ManicureStickersDataParams>& pieces) {
    const std::string name = FreshNailName(finger);
    if (!painted || !PhotoControl::I()->SaveManicureNailTexture2dToPng(painted, name)) return;
    manicureModel->SaveManicureNailData(finger, name, CurSelectNailForm, pieces);
}

// A copy takes the form of its source, whatever was painted last.
void ManicureGameControl::CopyManicureFingerData(int from, int to) {
    if (!HasNail(from) || from == to) return;
    const ManicureFingerDataParams source = GetManicureFingerData(from);
    const std::string name = FreshNailName(to);
    if (!PhotoControl::I()->CopyManicureNail(source.ManicureFingerNailName, name)) return;
    manicureModel->SaveManicureNailData(to, name, source.NailFoamIndex, source.stickersDataList);
    ManicureGameEvent::FINISH_MANICURE.Send(ManicureFingerIndex(to));
}

void ManicureGameControl::CopyAllManicureFingerData(int source) {
    UpdateManager::Instance()->StartRoutine(CopyNailToAllFingersRoutine(source));
}

Routine ManicureGameControl::CopyNailToAllFingersRoutine(int source) {
    const int model = MakeupModel::ModelIndex;
    for (int finger = 0; finger < int(ManicureModel::Fingers); ++finger) {
        if (finger == source) continue;
        if (model != MakeupModel::ModelIndex) co_return; // another customer's hand
        I()->CopyManicureFingerData(source, finger);
        co_await NextFrame();
    }
}

void ManicureGameControl::CreateNewModelData() {
    manicureModel->CreateNewModelData();
    PhotoControl::I()->ClearManicureNailTexture2DDic();
}

} // namespace Velmira2
