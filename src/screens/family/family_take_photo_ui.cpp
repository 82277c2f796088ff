#include "screens/family/family_take_photo_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_screens.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_helper.h"
#include "game/play/photo_control.h"
#include "play/common/photo_backdrop.h"
#include "play/common/picture.h"
#include "play/common/shutter_flash.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(FamilyTakePhotoUI)

FamilyTakePhotoUI::FamilyTakePhotoUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void FamilyTakePhotoUI::InitializeLater() {
    family = GetArg<Family>();
    static constexpr Click<FamilyTakePhotoUI> clicks[] = {
        {"BtnNext", &FamilyTakePhotoUI::OpenCameraPanel},
        {"BtnShutter", &FamilyTakePhotoUI::OnShutterClick},
    };
    BindClicks(this, clicks);
    GameHelper::SetUiCameraTexForFamily(Get("DatumLine"));
    Get<PhotoBackdrop>("ScratchBackground")->person = Get("Standing");
    PlaceFamilyModel();
    BuildFamilyBackgroundList();
    for (auto [outlet, id] : {std::pair{"MotherImg", family.MotherId}, {"FatherImg", family.FatherId}})
        Picture::Show(Get(outlet), "Family/" + std::to_string(id) + ".png",
                      [picture = Get(outlet)] { picture->SetActive(true); });
}

void FamilyTakePhotoUI::Dispose() {
    GameHelper::SetUiCameraTexZero();
    UIExtension::Dispose(backgroundItems);
    BaseUI::Dispose();
}

void FamilyTakePhotoUI::PlaceFamilyModel() {
    const auto child = GetArg<Ref<SceneObject>>(0);
    if (!child) return;
    child->SetParent(Get("FamilyRoot"));
    child->SetLocalPosition({});
    child->SetLocalScale({23, 23, 0});
    child->SetActive(true);
}

// The background

void FamilyTakePhotoUI::BuildFamilyBackgroundList() {
    for (auto& [id, row] : ConfigMgr::Instance().dicPhotoBg) {
        const auto cell = New<SelectBackgroundItem>();
        cell->Instantiate(Get("SelectBackgroundItem"), Get("SelectBackgroundContent"));
        cell->onClick = [this](SelectBackgroundItem& clicked) { SelectFamilyBackground(clicked); };
        cell->SetSelectBackgroundItemConfig(row, true);
        backgroundItems.push_back(cell);
    }
    if (!backgroundItems.empty()) PutFrame(*backgroundItems[0]);
}

void FamilyTakePhotoUI::PutFrame(const SelectBackgroundItem& cell) {
    const auto frame = Get("SelectBackgroundItemSelect");
    frame->SetParent(cell.gameObject, false);
    frame->SetLocalPosition({});
    frame->SetActive(true);
}

void FamilyTakePhotoUI::SelectFamilyBackground(SelectBackgroundItem& cell) {
    PutFrame(cell);
    Picture::Show(Get("ScratchBackground"), "PhotoBackground/" + cell.textureName + ".png");
}

// The photo

void FamilyTakePhotoUI::OpenCameraPanel() {
    CustomReportManager::Instance().EnterChildTakePhotoProgress();
    for (auto* outlet : {"SelectBackgroundScrollView", "BtnNext"}) Get(outlet)->SetActive(false);
    Get("CameraPanel")->SetActive(true);
}

void FamilyTakePhotoUI::OnShutterClick() {
    GameHelper::SetUiCameraTexForFamily(Get("DatumLine")); // in a window that may have changed its shape
    for (auto* outlet : {"BtnShutter", "DatumLine"}) Get(outlet)->SetActive(false);
    Get<Image>("FlashLight")->color.a = 0;
    Run([this] {
        return PhotoControl::I()->ScreenShotTextureToGameOverUI([self = Ptr<FamilyTakePhotoUI>(this)] {
            if (!self->IsDisposed()) FireShutterFlash(self->Get<Image>("FlashLight"));
        });
    });
    Run([this] { return FamilyShootRoutine(); });
}

Routine FamilyTakePhotoUI::FamilyShootRoutine() {
    co_await Seconds(1);
    co_await PhotoControl::I()->CaptureByRect(nullptr, true);
    if (!IsDisposed()) GameScreens::Replace(Ptr<FamilyTakePhotoUI>(this), "FamilyPhotoOverUI", {family});
}

} // namespace Velmira2::UI::MainMenu
