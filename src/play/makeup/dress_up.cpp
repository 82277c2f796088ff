#include "engine/motion/particles.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/progress/config_lookups.h"
#include "play/makeup/main_ui.h"
#include "presentation/audio/ui_audio_manager.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Material = MakeupMaterialType;

namespace {

struct Garment {
    Material type;
    ActivityName step; // in the reports
    int (MakeupModel::*choices)() const;
    void (MakeupModel::*setChoices)(int);
};
#define CHOICES(name) &MakeupModel::FullBody##name##ChoiceNums, &MakeupModel::SetFullBody##name##ChoiceNums
constexpr Garment Garments[] = {
    {Material::FullBody_Cloth, ActivityName::Clothes, CHOICES(Cloth)},
    {Material::FullBody_Pants, ActivityName::Pants, CHOICES(Pants)},
    {Material::FullBody_Kilt, ActivityName::Skrit, CHOICES(Skrit)},
    {Material::FullBody_Dress, ActivityName::Dress, CHOICES(Dress)},
    {Material::FullBody_Shoe, ActivityName::Shoe, CHOICES(Shoe)},
    {Material::FullBody_Bag, ActivityName::Accessories, CHOICES(Bag)},
    {Material::FullBody_Wing, ActivityName::Wings, CHOICES(Wings)},
};
#undef CHOICES

const Garment* FindGarment(Material type) {
    const auto* found = std::ranges::find(Garments, type, &Garment::type);
    return found == std::end(Garments) ? nullptr : found;
}

void PlayChangeOfClothes() { PlaySound(AudioParams::CHANGE_CLOTHES); }

} // namespace

// Dressing

void DressUp::StartFullBody() {
    const auto game = GameControl::I();
    auto& controls = screen.controls;
    game->BigStep->FinishFullBodySmallStep();
    screen.lists.UpdateBtnBodyPreviewVisible();
    controls.shutter = {screen.Get("BtnShutter"), SlidingWidget::Edge::Bottom, {0.3f, 0.3f}};
    controls.shutter.Show(false, false);
    game->SetPhotosCameraSize();
    screen.lists.ShowStepMaterialList();
    BuildBodyItemList();
    screen.customer.LoadDefaultPhotoBackground();
    screen.Get("MakeupProgress")->SetActive(false);
}

void DressUp::selectBodyMaterialItem(MakeupItem& item) {
    const auto game = GameControl::I();
    auto& look = game->look;
    const auto type = item.makeupMaterialType;
    PlayChangeOfClothes();
    for (const auto other : look.InTheWayOf(type)) {
        look.TakeOff(other);
        game->BigStep->RemoveUseMakeupMaterial(int(other));
    }
    const bool isTakenOff = look.worn[type] == item.makeupItemIndex;
    look.ApplyMaterial(type, isTakenOff ? Look::Default : item.makeupItemIndex);
    screen.lists.ShowFrames(!isTakenOff);
    game->BigStep->AddUseMakeupMaterial(int(type), look.worn[type]);
    if (game->IsFullBodyStep()) screen.Get<ParticleSystem>("FullBodyCompleteEffect")->Play();
}

// Clothes of a make-up game

void DressUp::StartSelectCloth() { screen.lists.ShowStepMaterialList(); }

void DressUp::selectClothMaterialItem(MakeupItem& item) {
    const auto game = GameControl::I();
    int& worn = game->look.worn[Material::Cloth];
    PlayChangeOfClothes();
    screen.customer.ShowPart("cloth/cloth_" + std::to_string(worn), false);
    worn = worn == item.makeupItemIndex ? Look::Default : item.makeupItemIndex;
    screen.lists.ShowFrames(worn == item.makeupItemIndex);
    screen.customer.ShowPart("cloth/cloth_" + std::to_string(worn), true);
    game->BigStep->AddUseMakeupMaterial(int(Material::Cloth), worn);
}

// The kinds of clothes

void DressUp::BuildBodyItemList() {
    const auto content = screen.Get("RightBodyItemContent");
    const auto& bigStep = *GameControl::I()->BigStep;
    for (int place = 0; place < bigStep.smallStepCount(); ++place) {
        const auto* row = MakeupStepParamConfigManager::Instance().GetMakeupStepParamConfigByStep(
            bigStep.bigProcess, bigStep.smallStepList[size_t(place)].smallProcess);
        if (!row) continue;
        auto cell = New<BodyItem>();
        cell->Instantiate(screen.Get("BodyItem"), content);
        cell->onClick = [this](BodyItem& clicked) { OnClickBodyItem(clicked); };
        cell->setBodyItemConfig(*row, place);
        bodyItems.push_back(cell);
    }
    if (!bodyItems.empty()) PutFrame("BodyItemSelect", bodyItems[0]->gameObject);
    PointAtMissing();
    GameControl::I()->ChangeFullbodyMakeupItemSelect();
    screen.controls.bodyList.Show(true, true);
}

void DressUp::PutFrame(const std::string& frame, Ref<SceneObject> cell) const {
    const auto object = screen.Get(frame);
    object->SetParent(cell);
    object->SetLocalPosition({});
    object->SetSiblingIndex(1);
    object->SetActive(true);
}

Material DressUp::Missing() const {
    const auto wears = [](Material type) { return GameControl::I()->look.worn[type] != Look::Default; };
    if (!wears(Material::FullBody_Dress)) {
        if (!wears(Material::FullBody_Cloth)) return Material::FullBody_Dress;
        if (!wears(Material::FullBody_Pants) && !wears(Material::FullBody_Kilt)) return Material::FullBody_Pants;
    }
    return wears(Material::FullBody_Shoe) ? Material::None : Material::FullBody_Shoe;
}

// The glove comes when nothing has been chosen for a while, unless that kind lies open already.
void DressUp::PointAtMissing() {
    const auto hint = screen.Get("KindHint");
    hint->SetActive(false);
    const auto kind = std::ranges::find(bodyItems, Missing(), &BodyItem::makeupMaterialType);
    if (kind == bodyItems.end() || GameControl::I()->CurMakeupStepParamConfig()->MakeupMaterialType == int(Missing()))
        return;
    hint->SetParent((*kind)->gameObject);
    hint->SetLocalPosition({});
    hint->SetActive(true);
}

void DressUp::OnClickBodyItem(BodyItem& item) {
    const auto game = GameControl::I();
    PlayClickSound();
    PutFrame("BodyItemSelect", item.gameObject);
    game->SmallStep = game->BigStep->JumpSmallStep(item.itemIndex);
    PointAtMissing();
    ReportFullBodyCategory(item.makeupMaterialType);
    screen.lists.BuildMaterialList();
}

void DressUp::ReportFullBodyCategory(Material type) {
    const auto* garment = FindGarment(type);
    if (!garment) return;
    auto& saved = *GameControl::I()->makeupModel;
    const int count = (saved.*garment->choices)() + 1;
    (saved.*garment->setChoices)(count);
    CustomReportManager::Instance().ReportStep(garment->step, {{"activity_step_old", count}});
}

// Before the photo

void DressUp::OnClickBtnBodyPreview() {
    const auto game = GameControl::I();
    // Whoever has come so far with the first customer knows the game.
    if (CharacterModelConfigManager::Instance().GetCharacterModelList(true).at(0)->ModelIndex == game->ModelIndex)
        VexSDK::AppUserManager::Instance->ShowEvaluate_M(nullptr);
    auto& controls = screen.controls;
    const auto shutter = screen.Get<Button>("BtnShutter");
    shutter->interactable = false; // while she moves
    screen.customer.UpdateCharacterBodyCenterPosition([shutter] { shutter->interactable = true; });
    game->FinishDressing();
    screen.lists.SetMakeupScrollViewVisible(false);
    for (const char* name : {"BtnFullBodyStep", "BtnChangeBackGround", "DatumLine"}) screen.Get(name)->SetActive(false);
    controls.bodyList.Show(false, true);
    controls.bodyPreview.Show(false, true);
    controls.shutter.Show(true, true);
    controls.backFullBody.Show(true, true);
    StartSelectBackground();
}

void DressUp::OnClickBtnBackFullBody() {
    auto& controls = screen.controls;
    screen.Get<Button>("BtnShutter")->interactable = false; // it slides away
    GameControl::I()->CurGameState = GameState::Start;
    screen.customer.UpdateCharacterPosition(nullptr);
    screen.lists.SetMakeupScrollViewVisible(true);
    controls.PlayCompleteEffect(false);
    controls.ShowWayOut(true);
    controls.bodyList.Show(true, true);
    controls.bodyPreview.Show(true, true);
    controls.shutter.Show(false, true);
    controls.backFullBody.Show(false, true, [panel = screen.Get("CameraPanel")] { panel->SetActive(false); });
    controls.backgroundNext.Show(false, true);
    SetSelectBackgroundScrollViewVisible(false);
}

void DressUp::StartSelectBackground() {
    BuildBackgroundList();
    screen.controls.ShowLamps(false);
    screen.controls.HideStepHeader();
    screen.controls.backgroundNext.Show(true, true);
}

void DressUp::BuildBackgroundList() {
    chosenBackgroundIndex = 0;
    if (backgroundItems.empty()) {
        for (auto& [id, row] : ConfigMgr::Instance().dicPhotoBg) {
            auto cell = New<SelectBackgroundItem>();
            cell->Instantiate(screen.Get("SelectBackgroundItem"), screen.Get("SelectBackgroundContent"));
            cell->onClick = [this](SelectBackgroundItem& clicked) { OnSelectBackgroundItem(clicked); };
            cell->SetSelectBackgroundItemConfig(row, GameControl::I()->IsFullBodyStep());
            cell->Get<Image>("MakeupIcon")->color = screen.customer.BackgroundColor(cell->textureName);
            backgroundItems.push_back(cell);
        }
        if (!backgroundItems.empty()) PutFrame("SelectBackgroundItemSelect", backgroundItems[0]->gameObject);
    }
    if (const auto theme = GameControl::I()->MakeupThemeIndex) FrameTheme(*theme);
    SetSelectBackgroundScrollViewVisible(true);
    const auto frame = screen.Get("SelectBackgroundItemSelect");
    if (!frame->IsActive()) return;
    const auto view = screen.Get<ScrollView>("SelectBackgroundScrollView");
    screen.DoStartCoroutine(MaterialLists::ScrollTo(view, frame->Parent()));
}

void DressUp::FrameTheme(int theme) {
    const auto& picture = GameConsts::MakeupThemeBg.at(size_t(theme));
    const auto cell = std::ranges::find(backgroundItems, picture, &SelectBackgroundItem::textureName);
    if (cell == backgroundItems.end())
        screen.Get("SelectBackgroundItemSelect")->SetActive(false);
    else
        PutFrame("SelectBackgroundItemSelect", (*cell)->gameObject);
}

void DressUp::SetSelectBackgroundScrollViewVisible(bool isVisible) {
    const auto view = screen.Get<ScrollView>("SelectBackgroundScrollView");
    view->sceneObject->SetActive(isVisible);
    view->SetNormalizedPosition({});
}

void DressUp::OnSelectBackgroundItem(SelectBackgroundItem& item) {
    if (std::exchange(chosenBackgroundIndex, item.backgroundId) == item.backgroundId) return;
    GameControl::I()->MakeupThemeIndex.reset();
    PutFrame("SelectBackgroundItemSelect", item.gameObject);
    screen.controls.backgroundNext.Invite(true);
    screen.customer.LoadPhotoBackground(item.textureName);
}

void DressUp::OnClickBackgroundNextStep() {
    VexSDK::ReportManager::Instance->Report(
        "develop_use",
        {{"develop_type", "PhotoBg"}, {"develop_type2", std::to_string(SelectBackgroundItem::ChoiceBackgroundId)}});
    screen.controls.backgroundNext.Show(false, false);
    GameControl::I()->SwitchMakeupProcess();
    SetSelectBackgroundScrollViewVisible(false);
}

} // namespace Velmira2::UI::MainMenu
