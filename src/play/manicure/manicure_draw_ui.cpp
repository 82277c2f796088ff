#include "play/manicure/manicure_draw_ui.h"

#include "engine/system/random.h"
#include "game/base/button_clicks.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/time/time_helper.h"
#include "play/common/at_quit.h"
#include "play/common/banner_room.h"
#include "play/common/picture.h"
#include "play/manicure/manicure_draw_component.h"
#include "play/manicure/manicure_game_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "play/manicure/manicure_main_ui.h"
#include "play/manicure/manicure_sticker_control.h"
#include "play/manicure/pop_in.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ManicureDrawUI)

namespace {

struct StepRule {
    ManicureType step;
    const char* report;
    ManicureStickersType editable = ManicureStickersType::None;
};
constexpr StepRule StepRules[] = {
    {ManicureType::BrushOil, "NailPolish"},
    {ManicureType::NailForm, "Shape"},
    {ManicureType::Stickers, "Paster", ManicureStickersType::Stickers},
    {ManicureType::Diamond, "Jewel", ManicureStickersType::Diamond},
    {ManicureType::WholeOil, "Finish"},
    {ManicureType::Diy, "Diy", ManicureStickersType::Diy},
};

struct PieceRule {
    ManicureStickersType type;
    const char *layer, *name;
};
constexpr PieceRule PieceRules[] = {
    {ManicureStickersType::Stickers, "PnlStickerByMask", "Sticker"},
    {ManicureStickersType::Diamond, "PnlSticker", "Diamond"},
    {ManicureStickersType::Diy, "PnlDiyByMask", "Diy"},
};
const PieceRule* RuleFor(ManicureStickersType type) {
    const auto found = std::ranges::find(PieceRules, type, &PieceRule::type);
    return found == std::end(PieceRules) ? nullptr : found;
}

constexpr const char* MoveArea = "PnlPaintStickerItemMove";

} // namespace

void ManicureDrawUI::InitializeLater() {
    const auto control = ManicureGameControl::I();
    const std::string finger = control->CurManicureFingerIndex == int(ManicureFingerIndex::BigMom)
                                   ? "Manicure/thumb"
                                   : ManicureGameHelper::GetManicureItemTextureName(ManicureType::Finger);
    Picture::Show(Get("ImgFinger"), finger + std::to_string(control->GetSkinIndex()) + ".png");
}

void ManicureDrawUI::OpenLater() {
    BaseUI::OpenLater();
    BindWidgets();
    Listen(true);
    RaiseAboveBanner(*this,
                     {"BtnEraser", "BtnNext", "PaintColorScroll", "PaintGoodsScroll", "PaintStepScroll", "ImgFinger",
                      "NailLightAndShadowMask", "PnlSticker", MoveArea, "ImgTipRect", "PnlPiantSize",
                      "PnlStickersCtrl"},
                     ManicureGameHelper::BannerGap);
    routines.push_back(Run([this] { return BuildStepsAndRestoreRoutine(); }));
}

void ManicureDrawUI::BindWidgets() {
    static constexpr Click<ManicureDrawUI> clicks[] = {
        {"BtnBack", &ManicureDrawUI::OnClickBack},
        {"BtnNext", &ManicureDrawUI::OnClickNext, false},
        {"BtnEraser", &ManicureDrawUI::OnClickEraser, false},
        {"BtnPiantPointBig", &ManicureDrawUI::OnClickBrushBig, false},
        {"BtnPiantPointSmall", &ManicureDrawUI::OnClickBrushSmall, false},
    };
    BindClicks(this, clicks);
    gameObject->AddComponent<AtQuit>()->pay = [this] { SubmitNail(); };
    UIExtension::AddChange(Get<Slider>("StickersScaleSlider"), [this](float value) {
        if (editedSticker) editedSticker->UpdateLocalScale(value);
    });
    UIExtension::AddChange(Get<Slider>("StickersRotationSlider"), [this](float value) {
        if (editedSticker) editedSticker->UpdateLocalEulerAnglesZ(value);
    });
}

void ManicureDrawUI::Listen(bool isListening) {
    const auto hear = [&](auto& event, MsgDispatcher::EventHandler handler) {
        isListening ? event.Add(handler) : event.Remove(handler);
    };
    using namespace ManicureGameEvent;
    hear(CREATE_STICKERS, On<&ManicureDrawUI::OnCreateStickers>(this));
    hear(CREATE_DIAMOND, On<&ManicureDrawUI::OnCreateDiamond>(this));
    hear(CREATE_DIY, On<&ManicureDrawUI::OnCreateDiy>(this));
    hear(REFRESH_SICKERS_STATE, On<&ManicureDrawUI::OnRefreshStickersState>(this));
    hear(SELECT_MANICURE_STICKERS, On<&ManicureDrawUI::OnSelectSticker>(this));
    hear(REMOVE_MANICURE_STICKERS, On<&ManicureDrawUI::OnRemoveSticker>(this));
    hear(SHOW_MANICUREDRAWUI_PNLCOLORSCROLL, On<&ManicureDrawUI::OnShowColorScroll>(this));
    hear(UPDATE_MANICUREDRAWUI_PNLCOLORSCROLL_SLIDER_VALUE, On<&ManicureDrawUI::OnUpdateSliderValue>(this));
}

void ManicureDrawUI::CloseBefore() {
    for (auto& routine : std::exchange(routines, {})) routine.Stop();
    BaseUI::CloseBefore();
}

void ManicureDrawUI::Dispose() {
    Listen(false);
    UIExtension::Dispose(colorItems);
    UIExtension::Dispose(stepItems);
    UIExtension::Dispose(goodsItems);
    UIExtension::Dispose(stickerItems);
    UIExtension::Dispose(removingStickerItems);
    BaseUI::Dispose();
}

// Steps and their materials

Routine ManicureDrawUI::BuildStepsAndRestoreRoutine() {
    for (const auto& [id, row] : ConfigMgr::Instance().dicManicureStep) {
        const auto tab = New<PaintStepItem>();
        tab->Instantiate(Get<UIOutlet>("PaintStepItem"), Get("PaintStepContent"));
        tab->onClick = [this](ManicureType step) { ChangeStep(step); };
        tab->SetData(row);
        stepItems.push_back(tab);
    }
    const auto control = ManicureGameControl::I();
    const auto kept = control->GetManicureFingerData(control->CurManicureFingerIndex).stickersDataList;
    for (const auto& piece : kept) RestorePiece(piece);
    ChangeStep(ManicureType::BrushOil);
    OnClickBrushBig();
    co_return;
}

void ManicureDrawUI::ChangeStep(ManicureType step) {
    if (step == currentStep) return;
    for (auto* list : {"PaintGoodsScroll", "PaintStepScroll"}) {
        const auto view = Get<ScrollView>(list);
        view->SetNormalizedPosition({0, view->NormalizedPosition().y});
    }
    currentStep = step;
    for (auto& tab : stepItems) tab->UpdateItem(step);
    const bool isPolish = step == ManicureType::BrushOil;
    for (auto* outlet : {"PnlPiantSize", "BtnEraser"}) Get(outlet)->SetActive(isPolish);
    if (!isPolish) ManicureGameEvent::END_MANICURE.Send();
    const auto rule = std::ranges::find(StepRules, step, &StepRule::step);
    const bool isKnown = rule != std::end(StepRules);
    if (isKnown) ShowStepGoods(step);
    SetStickersEditMode(isKnown ? rule->editable : ManicureStickersType::None);
    if (isKnown) CustomReportManager::Instance().ReportManicureGameProgress(rule->report);
}

void ManicureDrawUI::ShowStepGoods(ManicureType step) {
    const bool isBuilt = std::ranges::find(goodsBuilt, step) != goodsBuilt.end();
    for (auto& cell : goodsItems) {
        cell->gameObject->SetActive(cell->Type() == step);
        if (cell->Type() == step) cell->DoScaleAction();
    }
    if (step == ManicureType::Diy && colorItems.empty()) {
        routines.push_back(Run([this] { return BuildColorsRoutine(); }));
    } else if (step == ManicureType::Diy) {
        for (auto& cell : colorItems) cell->DoScaleAction();
    }
    if (!isBuilt) {
        goodsBuilt.push_back(step);
        routines.push_back(Run([this, step] { return BuildGoodsRoutine(step); }));
    } else if (step == ManicureType::BrushOil) {
        SelectGoods(step, 1, 0);
    }
}

// One cell a frame. The player may have gone on to another step meanwhile.
Routine ManicureDrawUI::BuildGoodsRoutine(ManicureType step) {
    for (const auto* row : ManicureConfigManager::Instance().GetManicureItemConfigByType(step)) {
        const auto cell = New<PaintGoodsItem>();
        cell->Instantiate(Get<UIOutlet>("PaintGoodsItem"), Get("PaintGoodsContent"));
        cell->onClick = [this](const ManicureItemConfig& chosen) {
            SelectGoods(ManicureType(chosen.Type), chosen.SortIndex, chosen.UnlockCondition);
        };
        cell->SetData(*row);
        cell->gameObject->SetActive(step == currentStep);
        goodsItems.push_back(cell);
        co_await NextFrame();
    }
    if (step == ManicureType::BrushOil && currentStep == step) SelectGoods(step, 1, 0);
}

Routine ManicureDrawUI::BuildColorsRoutine() {
    for (const auto& [id, row] : ConfigMgr::Instance().dicDiyColor) {
        const auto cell = New<PaintColorItem>();
        cell->Instantiate(Get("PaintColorItem"), Get("PnlColorContent"));
        cell->onClick = [this](int sortIndex) { SelectColor(sortIndex); };
        cell->SetData(row);
        cell->gameObject->SetActive(true);
        colorItems.push_back(cell);
        co_await NextFrame();
    }
}

void ManicureDrawUI::SelectGoods(ManicureType type, int sortIndex, int unlockCondition) {
    GameControl::I()->christmas.SetChristmasScore(1, int(type), unlockCondition, false);
    ShowEraser(false);
    for (auto& cell : goodsItems) cell->UpdateItem(type, sortIndex);
}

void ManicureDrawUI::ShowEraser(bool isChosen) {
    UIExtension::SetSprite(Get<Image>("BtnEraser"), isChosen ? "eraser_select" : "eraser_normal",
                           ManicureAltasName::ManicureCommom, true);
}

void ManicureDrawUI::OnClickEraser() {
    SelectGoods(ManicureType::BrushOil, 0, 0); // none: they count from 1
    ShowEraser(true);
    ManicureGameEvent::CLEAR_OIL.Send();
}

void ManicureDrawUI::ChooseBrush(BrushType size) {
    Get("BtnPiantPointBig")->Child(0)->SetActive(size == BrushType::Big);
    Get("BtnPiantPointSmall")->Child(0)->SetActive(size == BrushType::Small);
    ManicureGameEvent::CHANGE_BRUSH_SIZE.Send(size);
}

// Pieces

Ref<ManicureStickerControl> ManicureDrawUI::ControlOf(const Piece& piece) {
    return piece && piece->gameObject ? piece->gameObject->GetComponent<ManicureStickerControl>() : nullptr;
}

ManicureDrawUI::Piece ManicureDrawUI::AddPiece(ManicureStickersType type, const std::string& texturePath,
                                               Ref<SceneObject> parent) {
    static int64_t lastStamp = 0; // two pieces of one moment are two
    lastStamp = std::max(lastStamp + 1, TimeHelper::ToTimestampLong(Time::Local()));
    const auto* rule = RuleFor(type);
    const auto piece = New<PaintStickerItem>();
    piece->Instantiate(Get("PaintStickerItem"), parent);
    piece->gameObject->name = rule->name + std::to_string(lastStamp);
    piece->gameObject->SetActive(true);
    piece->SetData(type, texturePath);
    ControlOf(piece)->SetRectParams(Get(rule->layer), Get(MoveArea), type);
    stickerItems.push_back(piece);
    return piece;
}

void ManicureDrawUI::RestorePiece(const ManicureStickersDataParams& data) {
    const auto* rule = RuleFor(ManicureStickersType(data.type));
    if (!rule) return;
    const auto piece = AddPiece(rule->type, data.texturePath, Get(rule->layer));
    piece->UpdateImgIconColor(data.colorOfConfigSortIndex);
    piece->UpdateLocalEulerAnglesZ(data.localEulerAnglesZ);
    piece->UpdateLocalScale(data.localScale);
    piece->gameObject->SetLocalPosition({data.posX, data.posY, 0});
    ControlOf(piece)->SetLastState();
}

void ManicureDrawUI::CreatePiece(ManicureStickersType type, const std::string& texturePath) {
    if (texturePath.empty()) return;
    if (int(stickerItems.size()) >= ManicureDefalutData::ManicureStickersMaxCount) {
        TipControl::I()->ShowTip("ManicureDrawUI1");
        for (auto& piece : stickerItems) ShakeHead(piece->Get("ImgIcon"));
        return;
    }
    if (const auto control = ControlOf(editedSticker)) control->SelectOther();
    const auto area = Get(MoveArea);
    const auto piece = AddPiece(type, texturePath, area);
    piece->gameObject->SetLocalPosition(
        {float(Random::Range(-60, 60)), area->GetRect().height / 2 + float(Random::Range(-60, 60)), 0});
    Tweens::Scale(piece->gameObject, 0.3f, 0.3f).From().SetEase(Ease::OutBack);
    ManicureGameEvent::SELECT_MANICURE_STICKERS.Send(piece->gameObject->name);
    ControlOf(piece)->ShowOrHideRectBg(true);
}

void ManicureDrawUI::OnCreateStickers(const Args& arguments) {
    CreatePiece(ManicureStickersType::Stickers, arguments.Get<std::string>(0));
}
void ManicureDrawUI::OnCreateDiamond(const Args& arguments) {
    CreatePiece(ManicureStickersType::Diamond, arguments.Get<std::string>(0));
}
void ManicureDrawUI::OnCreateDiy(const Args& arguments) {
    CreatePiece(ManicureStickersType::Diy, arguments.Get<std::string>(0));
}

// The edited piece goes to the end: that is the order in which they are kept.
void ManicureDrawUI::OnSelectSticker(const Args& arguments) {
    const auto name = arguments.Get<std::string>(0);
    const auto chosen =
        std::ranges::find_if(stickerItems, [&](auto& piece) { return piece->gameObject->name == name; });
    if (chosen == stickerItems.end()) return;
    if (!(editedSticker == *chosen)) {
        if (const auto before = ControlOf(editedSticker)) before->SelectOther();
    }
    editedSticker = *chosen;
    std::rotate(chosen, chosen + 1, stickerItems.end());
    ManicureGameEvent::UPDATE_MANICUREDRAWUI_PNLCOLORSCROLL_SLIDER_VALUE.Send(
        editedSticker->ImgIconlocalScaleValue, editedSticker->ImgIconlocalEulerAnglesZValue);
    Get("PnlStickersCtrl")->SetActive(true);
}

void ManicureDrawUI::OnUpdateSliderValue(const Args& arguments) {
    if (arguments.size() < 2) return;
    Get<Slider>("StickersScaleSlider")->SetValue(arguments.Get<float>(0));
    Get<Slider>("StickersRotationSlider")->SetValue(arguments.Get<float>(1));
}

void ManicureDrawUI::OnRemoveSticker(const Args& arguments) {
    const auto name = arguments.Get<std::string>(0);
    const auto found = std::ranges::find_if(stickerItems, [&](auto& piece) { return piece->gameObject->name == name; });
    Get("PnlStickersCtrl")->SetActive(false);
    editedSticker = nullptr;
    if (found == stickerItems.end()) return;
    const auto falling = *found;
    stickerItems.erase(found);
    removingStickerItems.push_back(falling);
    Tweens::MoveLocalY(falling->gameObject, -2000, 1).OnComplete([this, falling] {
        std::erase(removingStickerItems, falling);
        falling->Dispose();
    });
}

void ManicureDrawUI::OnRefreshStickersState(const Args&) {
    const auto pieces = stickerItems; // those outside the new form leave the list
    for (auto& piece : pieces) ControlOf(piece)->CheckOutOfStayPanretRect();
}

void ManicureDrawUI::SetStickersEditMode(ManicureStickersType mode) {
    Get("PnlStickersCtrl")->SetActive(false);
    for (auto& piece : stickerItems) {
        piece->SetColliderVisible(mode);
        ControlOf(piece)->SetCurManicureStickersType(mode);
    }
}

void ManicureDrawUI::OnShowColorScroll(const Args& arguments) {
    Get("PaintColorScroll")->SetActive(arguments.Get<bool>(0));
    if (editedSticker) {
        for (auto& cell : colorItems) cell->UpdateItem(editedSticker->ColorOfConfigSortIndex);
    }
}

void ManicureDrawUI::SelectColor(int sortIndex) {
    for (auto& cell : colorItems) cell->UpdateItem(sortIndex);
    if (editedSticker) editedSticker->UpdateImgIconColor(sortIndex);
}

// The ways out

bool ManicureDrawUI::SubmitNail() {
    if (std::exchange(isLeaving, true)) return false; // a second tap
    ChangeStep(ManicureType::None);                   // every piece back into its layer
    OnRefreshStickersState(nullptr);                  // one that a finger still holds beside the nail falls
    std::vector<ManicureStickersDataParams> pieces;
    for (auto& piece : stickerItems) {
        const Vec3 place = piece->gameObject->LocalPosition();
        pieces.push_back({int(piece->MyManicureStickersType), piece->ColorOfConfigSortIndex, piece->TexturePath,
                          piece->gameObject->name, place.x, place.y, piece->ImgIconlocalScaleValue,
                          piece->ImgIconlocalEulerAnglesZValue});
    }
    const auto nail = Get<RawImage>("RawImageNail");
    const auto control = ManicureGameControl::I();
    if (nail->sceneObject->GetComponent<ManicureDrawComponent>()->IsPainted())
        control->FinishManicure(control->CurManicureFingerIndex, nail->texture, pieces);
    ManicureGameEvent::CHECK_FINISH_MANICURE_AFTER_N_SECOND.Send();
    return true;
}

void ManicureDrawUI::OnClickNext() {
    if (!SubmitNail()) return;
    ManicureGameEvent::FINISH_MANICURE.Send(ManicureFingerIndex(ManicureGameControl::I()->CurManicureFingerIndex));
    SendTrigger(NOTFICTION::MANICURE_FINISH);
    ManicureGameHelper::SetBannerVisibile(false);
    const auto backToHand = [] {
        if (const auto hand = GameFrameEntry::GetModule<UIModule>()->GetUI<ManicureMainUI>()) hand->ShowHand(true);
    };
    const auto afterBackToHand = [] {
        if (GameControl::I()->makeupModel->TakeFirstManicure()) GameScreens::Open("ManicureCopyTipsUI", {true});
        ManicureGameHelper::SetBannerVisibile(true);
    };
    GameScreens::Change(backToHand, {.staying = {"ManicureMainUI"}, .opened = afterBackToHand, .hold = 0.1f});
}

void ManicureDrawUI::OnClickBack() {
    if (!SubmitNail()) return;
    ManicureGameHelper::SetBannerVisibile(false);
    SendTrigger(NOTFICTION::GAME_GO_HOME);
    GameScreens::Change([] { GameScreens::Open("LoadingUI"); });
    CustomReportManager::Instance().ReportGameFail();
}

} // namespace Velmira2::UI::MainMenu
