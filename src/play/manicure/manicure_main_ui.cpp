#include "play/manicure/manicure_main_ui.h"

#include "engine/motion/animation.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/time/time_module.h"
#include "play/common/banner_room.h"
#include "play/common/picture.h"
#include "play/manicure/manicure_finger_clone_control.h"
#include "play/manicure/manicure_game_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "play/manicure/manicure_ring_control.h"
#include "play/manicure/pop_in.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/button_scale.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ManicureMainUI)

namespace {

constexpr int Fingers = int(ManicureModel::Fingers);
std::string Numbered(const char* outlet, int finger) { return outlet + std::to_string(finger + 1); }

} // namespace

void ManicureMainUI::InitializeLater() {
    for (int finger = 0; finger < Fingers; ++finger) RingLocation(finger)->Child(0)->SetActive(false);
}

void ManicureMainUI::OpenLater() {
    BaseUI::OpenLater();
    BindButtons();
    Listen(true);
    LoadNailAndHandTextures();
    ovenBaseHome = Get("ImgNailOvenBase")->LocalPosition();
    ovenHome = Get("ImgNailOven")->LocalPosition();
    RaiseAboveBanner(
        *this, {"BtnBBQ", "BtnNext", "ManicureRingScroll", "PnlPhoto", "BtnCopyAll", "BtnRestoreNail", "BtnFinish"},
        ManicureGameHelper::BannerGap);
}

void ManicureMainUI::BindButtons() {
    static constexpr Click<ManicureMainUI> clicks[] = {
        {"BtnHome", &ManicureMainUI::GoHome},
        {"BtnSetting", &ManicureMainUI::OpenSetting},
        {"BtnTips", &ManicureMainUI::OpenCopyTips, false},
        {"BtnCopyAll", &ManicureMainUI::CopyToAllFingers, false},
        {"BtnBBQ", &ManicureMainUI::StartNailOven, false},
        {"BtnRestoreNail", &ManicureMainUI::RestoreNailEditing, false},
        {"BtnFinish", &ManicureMainUI::ShowRingStep, false},
        {"BtnNext", &ManicureMainUI::FinishRingStep, false},
        {"BtnCapture", &ManicureMainUI::TakeHandPhoto, false},
    };
    BindClicks(this, clicks);
}

void ManicureMainUI::Listen(bool isListening) {
    const auto hear = [&](auto& event, MsgDispatcher::EventHandler handler) {
        isListening ? event.Add(handler) : event.Remove(handler);
    };
    using namespace ManicureGameEvent;
    hear(SELECT_MANICURE_RING, On<&ManicureMainUI::OnSelectManicureRing>(this));
    hear(UPDATE_MANICURE_RING, On<&ManicureMainUI::OnUpdateManicureRing>(this));
    hear(CLICK_FINGER_EVENT, On<&ManicureMainUI::OnClickFinger>(this));
    hear(CLONE_MANICURE_FINGER, On<&ManicureMainUI::OnCloneManicureFinger>(this));
    hear(FINISH_MANICURE, On<&ManicureMainUI::ShowFinishedNail>(this));
    hear(CHECK_FINISH_MANICURE_AFTER_N_SECOND, On<&ManicureMainUI::OnCheckFinishManicure>(this));
}

void ManicureMainUI::CloseBefore() {
    BaseUI::CloseBefore();
    ovenRoutine.Stop();
    praiseRoutine.Stop();
}

void ManicureMainUI::Dispose() {
    Listen(false);
    StopOvenGuide();
    UIExtension::Dispose(ringItems);
    UIExtension::Dispose(wornRings);
    BaseUI::Dispose();
}

void ManicureMainUI::ShowHand(bool isShown) {
    gameObject->GetOrAddComponent<CanvasGroup>()->alpha = isShown ? 1 : 0;
    for (auto& button : gameObject->GetComponentsBelow<ButtonScale>()) button->LetGo(); // it heard nothing meanwhile
    SetFingersCanTouch(isShown && phase == Phase::Editing);
}

void ManicureMainUI::SetFingersCanTouch(bool can) {
    for (int finger = 0; finger < Fingers; ++finger)
        Get(Numbered("PnlFinger", finger))->GetComponent<ManicureFingerCloneControl>()->SetCanTouch(can);
}

// What is to be seen

void ManicureMainUI::Enter(Phase next) {
    struct Shown {
        const char* outlet;
        Phase phase;
    };
    static constexpr Shown outlets[] = {
        {"BtnTips", Phase::Editing},      {"FingerEffect", Phase::Baked}, {"BtnFinish", Phase::Baked},
        {"BtnRestoreNail", Phase::Baked}, {"BtnNext", Phase::Rings},      {"ManicureRingScroll", Phase::Rings},
        {"HandEffect", Phase::Praise},    {"PnlPhoto", Phase::Photo},
    };
    phase = next;
    for (auto& [outlet, in] : outlets) Get(outlet)->SetActive(in == phase);
    SetFingersCanTouch(phase == Phase::Editing);
    for (int finger = 0; finger < Fingers; ++finger) {
        const bool isBare = !ManicureGameControl::I()->HasNail(finger);
        Get(Numbered("PnlFinger", finger))->ChildAt("ImgCircle")->SetActive(phase == Phase::Editing && isBare);
    }
    RefreshRingStep();
    RefreshOvenAndCopyButtons();
}

void ManicureMainUI::RefreshOvenAndCopyButtons() {
    int nails = 0;
    for (int finger = 0; finger < Fingers; ++finger) nails += ManicureGameControl::I()->HasNail(finger);
    Get("BtnCopyAll")->SetActive(phase == Phase::Editing && nails == 1);
    Get("BtnBBQ")->SetActive(phase == Phase::Editing && nails > 0);
}

// Nails

void ManicureMainUI::LoadNailAndHandTextures() {
    const auto self = Ptr<ManicureMainUI>(this);
    const auto control = ManicureGameControl::I();
    Picture::Load(control->BareNail(1), [self](Ptr<Texture> bare) {
        if (!bare || self->IsDisposed()) return;
        const auto outline = Sprite::Create(bare);
        for (int finger = 0; finger < Fingers; ++finger) {
            const auto nail = self->Get<RawImage>(Numbered("RawImgManicure", finger));
            nail->texture = bare;
            nail->sceneObject->ChildAt("NailLightAndShadowMask")->GetComponent<Image>()->sprite = outline;
        }
        for (int finger = 0; finger < Fingers; ++finger) {
            if (ManicureGameControl::I()->HasNail(finger))
                ManicureGameEvent::FINISH_MANICURE.Send(ManicureFingerIndex(finger));
        }
        self->RefreshOvenAndCopyButtons();
        self->PutOffOvenGuide(); // those of an earlier visit may go into the oven, too
    });
    Picture::Show(Get("ImgHand"), ManicureGameHelper::GetManicureItemTextureName(ManicureType::Hand) +
                                      std::to_string(control->GetSkinIndex()) + ".png");
}

void ManicureMainUI::ShowFinishedNail(const Args& arguments) {
    if (arguments.size() == 0) return;
    const int finger = int(ManicureGameEvent::FINISH_MANICURE.Read(arguments));
    const auto texture = ManicureGameControl::I()->GetManicureFingerNailTexture(finger);
    if (!texture) return;
    lastFinishedFinger = finger;
    const auto nail = Get<RawImage>(Numbered("RawImgManicure", finger));
    const auto outline = Sprite::Create(texture);
    nail->texture = texture;
    const auto light = nail->sceneObject->ChildAt("NailLightAndShadowMask");
    light->GetComponent<Image>()->sprite = outline;
    light->GetComponent<Animator>()->Play("gleam");
    Get(Numbered("PnlFinger", finger))->ChildAt("ImgCircle")->SetActive(false);
    for (auto kind : {ManicureStickersType::Diy, ManicureStickersType::Stickers, ManicureStickersType::Diamond})
        Layer(finger, kind)->GetComponent<Image>()->sprite = outline;
    RebuildNailStickers(finger);
    if (phase == Phase::Editing) Enter(phase);
}

Ref<SceneObject> ManicureMainUI::Layer(int finger, ManicureStickersType kind) const {
    const auto root = finger == 0 ? Get("RawImgManicure1")->Parent() : Get(Numbered("PnlFinger", finger));
    return root->ChildAt(kind == ManicureStickersType::Diy        ? "PnlDiyByMask"
                         : kind == ManicureStickersType::Stickers ? "PnlStickerByMask"
                                                                  : "PnlSticker");
}

// In the order in which they lie on each other; their pictures follow.
void ManicureMainUI::RebuildNailStickers(int finger) {
    for (auto kind : {ManicureStickersType::Diy, ManicureStickersType::Stickers, ManicureStickersType::Diamond}) {
        const auto layer = Layer(finger, kind);
        for (int i = layer->ChildCount() - 1; i >= 0; --i) SceneObject::Destroy(layer->Child(i));
    }
    for (const auto& data : ManicureGameControl::I()->GetManicureFingerData(finger).stickersDataList) {
        const auto kind = ManicureStickersType(data.type);
        const auto piece = SceneObject::Create(data.stickerName, Layer(finger, kind));
        piece->UseRect();
        piece->SetLocalPosition({data.posX, data.posY, 0});
        piece->SetLocalEuler({0, 0, (data.localEulerAnglesZ - 0.5f) * -360});
        const float scale = data.localScale * (kind == ManicureStickersType::Diy ? 2 : 1);
        piece->SetLocalScale({scale, scale, scale});
        const auto image = piece->AddComponent<Image>();
        image->raycast = false;
        const Color tint = ManicureConfigManager::Instance().GetColorBySortIndex(data.colorOfConfigSortIndex);
        image->color = {1, 1, 1, 0}; // not a white box while it loads
        Picture::Show(image->sceneObject, data.texturePath, [image, tint] { image->color = tint; });
    }
}

void ManicureMainUI::OnClickFinger(const Args& arguments) {
    const auto control = ManicureGameEvent::CLICK_FINGER_EVENT.Read(arguments);
    if (!control || phase != Phase::Editing) return;
    const int finger = control->fingerIndex;
    ManicureGameControl::I()->SetManicureFingerIndex(finger);
    Get(Numbered("PnlFinger", finger))->ChildAt("ImgCircle")->SetActive(false);
    PlayClickSound();
    ManicureGameHelper::SetBannerVisibile(false);
    GameScreens::Change(
        [self = Ptr<ManicureMainUI>(this)] {
            ManicureGameControl::I()->GotoManicureDraw();
            self->ShowHand(false);
            self->Get("TxtTitle")->SetActive(false);
            self->StopOvenGuide();
        },
        {.staying = {"ManicureMainUI"}, .opened = [] { ManicureGameHelper::SetBannerVisibile(true); }});
    CustomReportManager::Instance().ReportManicureGameProgress("Finger");
}

void ManicureMainUI::OnCloneManicureFinger(const Args& arguments) {
    const auto control = ManicureGameEvent::CLONE_MANICURE_FINGER.Read(arguments);
    if (!control || !control->MoveFingerRectRoot() || phase != Phase::Editing) return;
    for (int finger = 0; finger < Fingers; ++finger) {
        if (!(Get(Numbered("FingerRect", finger)) == control->MoveFingerRectRoot())) continue;
        if (finger == control->fingerIndex) return; // it was put back
        ManicureGameControl::I()->CopyManicureFingerData(control->fingerIndex, finger);
        PlaySound(AudioParams::NAIL_DONE);
    }
}

void ManicureMainUI::CopyToAllFingers() {
    ManicureGameControl::I()->CopyAllManicureFingerData(lastFinishedFinger);
    PlaySound(AudioParams::NAIL_DONE);
}

// The oven

namespace {
constexpr int BakingTime = 5; // seconds
std::string Countdown(int seconds) { return "00" + std::to_string(seconds); }
} // namespace

void ManicureMainUI::StartNailOven() {
    Enter(Phase::Baking);
    StopOvenGuide();
    Get("TxtTitle")->SetActive(false);
    Get("ImgNailOvenBase")->Child(0)->SetActive(false);
    Get<Text>("TxtNailOvenCutDown")->text = Countdown(BakingTime);
    if (const auto oven = Get<Animator>("ImgNailOven")) oven->Play("bake");
    Tweens::MoveLocalY(Get("ImgNailOvenBase"), -150, 1);
    Tweens::MoveLocalY(Get("ImgNailOven"), 276, 1);
    ovenRoutine = Run([this] { return OvenCountdownRoutine(); });
    CustomReportManager::Instance().ReportManicureGameProgress("Light");
}

Routine ManicureMainUI::OvenCountdownRoutine() {
    co_await Seconds(1);
    Get("ImgNailOvenBase")->Child(0)->SetActive(true);
    for (int left = BakingTime - 1; left >= 0; --left) {
        co_await Seconds(1);
        Get<Text>("TxtNailOvenCutDown")->text = Countdown(left);
    }
    co_await Seconds(1);
    Get("ImgNailOvenBase")->Child(0)->SetActive(false);
    Tweens::MoveLocalY(Get("ImgNailOvenBase"), ovenBaseHome.y, 1);
    Tweens::MoveLocalY(Get("ImgNailOven"), ovenHome.y, 1);
    co_await Seconds(1);
    PlaySound(AudioParams::NAILS_BAKED);
    ShowNailsOff();
    Enter(Phase::Baked);
}

void ManicureMainUI::ShowNailsOff() {
    const auto fingers = Get("Fingers");
    for (int i = 0; i < fingers->ChildCount(); ++i)
        fingers->Child(i)->ChildAt("Reach/Skin")->GetComponent<Image>()->sprite = Get<Image>("ImgHand")->sprite;
    Get<Animator>("Stage")->Play("show");
}

void ManicureMainUI::RestoreNailEditing() {
    Enter(Phase::Editing);
    IgnoreDoubleTap(Get("BtnCopyAll")); // it lies where the pencil was
    PutOffOvenGuide();
}

void ManicureMainUI::PutOffOvenGuide() {
    StopOvenGuide();
    OnCheckFinishManicure(nullptr);
}

void ManicureMainUI::OnCheckFinishManicure(const Args&) {
    const auto time = GameFrameEntry::GetModule<TimeModule>();
    time->RemoveEngineTimer(guideTimerId);
    guideTimerId = time->AddEngineTimer(5, true, [this] { PlayOvenGuide(); });
}

void ManicureMainUI::PlayOvenGuide() {
    if (phase != Phase::Editing || !Get("BtnBBQ")->IsActive()) return;
    const auto screens = GameFrameEntry::GetModule<UIModule>();
    if (screens->GetUI("ManicureCopyTipsUI") || screens->GetUI("SettingUI")) return PutOffOvenGuide();
    const auto finger = Get<Image>("ImgBtnBBQGuideFinger");
    const Vec3 button = Get("BtnBBQ")->LocalPosition(), aside = button + Vec3(-100, -100, 0);
    guideSequence = Sequence()
                        .Call([=] {
                            finger->sceneObject->SetLocalPosition(aside);
                            finger->color = {1, 1, 1, 1};
                        })
                        .Append(Tweens::MoveLocal(finger->sceneObject, button, 1))
                        .Call([=] {
                            finger->color = {1, 1, 1, 0};
                        })
                        .Interval(0.2f);
    guideSequence.SetLoops(-1);
}

void ManicureMainUI::StopOvenGuide() {
    GameFrameEntry::GetModule<TimeModule>()->RemoveEngineTimer(guideTimerId);
    guideSequence.Kill();
    if (gameObject) Get<Image>("ImgBtnBBQGuideFinger")->color = {1, 1, 1, 0};
}

// Rings

Ref<SceneObject> ManicureMainUI::RingLocation(int finger) const { return Get(Numbered("RingLocation", finger)); }

int ManicureMainUI::FingerOf(Ref<SceneObject> ringLocation) const {
    for (int finger = 0; finger < Fingers && ringLocation; ++finger) {
        if (RingLocation(finger) == ringLocation) return finger;
    }
    return -1;
}

void ManicureMainUI::ShowRingStep() {
    Enter(Phase::Rings);
    IgnoreDoubleTap(Get("ManicureRingScroll")); // a ring, or a video for one, lies where the way here was
    const auto rows = ManicureConfigManager::Instance().GetManicureItemConfigByType(ManicureType::Ring);
    for (size_t i = 0; i < rows.size(); ++i) {
        if (i == ringItems.size()) {
            const auto cell = New<ManicureRingItem>();
            cell->Instantiate(Get<UIOutlet>("ManicureRingItem"), Get("ManicureRingContent"));
            cell->onClick = [this](const ManicureItemConfig& row) { WearRing(row); };
            ringItems.push_back(cell);
        }
        ringItems[i]->SetData(*rows[i], int(i));
    }
    if (!ringItems.empty()) Get("RingHint")->SetParent(ringItems.front()->gameObject);
    CustomReportManager::Instance().ReportManicureGameProgress("Ring");
}

// Free fingers are marked. Who waits is shown a ring first, and then the way on.
void ManicureMainUI::RefreshRingStep() {
    bool isWorn = false;
    for (int finger = 0; finger < Fingers; ++finger) {
        const auto location = RingLocation(finger);
        const bool isFree = !location->ChildAt(ManicureRingControl::WornRing);
        location->Child(0)->SetActive(phase == Phase::Rings && isFree);
        isWorn |= !isFree;
    }
    Get("RingHint")->SetActive(phase == Phase::Rings && !isWorn);
    Get<Animator>("BtnNext")->Play(isWorn ? "ask" : "rest");
}

Ref<SceneObject> ManicureMainUI::FindFreeRingLocation() const {
    for (int finger = 0; finger < Fingers; ++finger) {
        if (!RingLocation(finger)->ChildAt(ManicureRingControl::WornRing)) return RingLocation(finger);
    }
    return nullptr;
}

void ManicureMainUI::WearRing(const ManicureItemConfig& row) {
    if (phase != Phase::Rings) return;
    for (auto& cell : ringItems) cell->UpdateSelectRingItem(row);
    const auto location = FindFreeRingLocation();
    if (!location) {
        TipControl::I()->ShowTip("ManicureMainUI2");
        for (auto& ring : wornRings) {
            if (ring->gameObject) ShakeHead(ring->Get("ImgIcon"));
        }
        return;
    }
    const auto ring = New<WearRingItem>();
    ring->Instantiate(Get<UIOutlet>("WearRingItem"), location);
    ring->gameObject->name = ManicureRingControl::WornRing;
    ring->gameObject->SetLocalPosition({1, 1, 0});
    ring->SetData(row);
    wornRings.push_back(ring);
    if (const auto control = ring->gameObject->GetComponent<ManicureRingControl>())
        control->SetParams(Get("DisplayWearRing"), location, row);
}

void ManicureMainUI::OnSelectManicureRing(const Args& arguments) {
    const auto control = ManicureGameEvent::SELECT_MANICURE_RING.Read(arguments);
    if (control) Picture::Show(Get("DisplayWearRing")->ChildAt("ImgIcon"), control->TexturePath());
    RefreshRingStep();
}

void ManicureMainUI::OnUpdateManicureRing(const Args& arguments) {
    const auto control = ManicureGameEvent::UPDATE_MANICURE_RING.Read(arguments);
    if (!control) return;
    const int before = FingerOf(control->LastBindingWearRingRoot()), now = FingerOf(control->BindingWearRingRoot());
    if (before >= 0) ManicureGameControl::I()->DeletePaintRingData(before);
    if (now >= 0) ManicureGameControl::I()->CreatePaintRingData(now, control->TexturePath());
    RefreshRingStep();
}

void ManicureMainUI::FinishRingStep() {
    for (auto& ring : wornRings) {
        const auto control = ring->gameObject ? ring->gameObject->GetComponent<ManicureRingControl>() : nullptr;
        if (control) control->Fix();
    }
    Enter(Phase::Praise);
    CustomReportManager::Instance().ReportManicureGameProgress("HandPhoto");
    praiseRoutine = Run([this]() -> Routine {
        co_await Seconds(2);
        Enter(Phase::Photo);
    });
}

// The photo

void ManicureMainUI::TakeHandPhoto() {
    GameControl::I()->ShutterFinish(CharacterMakeupProgress::Manicure);
    for (auto* outlet : {"PnlPhoto", "BtnHome", "BtnTips", "BtnSetting"}) Get(outlet)->SetActive(false);
    PlaySound(AudioParams::PHOTOGRAPH);
    const auto flash = Get<Image>("ImgShutter");
    Sequence()
        .Append(Tweens::Alpha(flash, 1, 0.2f))
        .Append(Tweens::Alpha(flash, 0, 0.2f))
        .Call([self = Ptr<ManicureMainUI>(this)] {
            if (!self->IsDisposed()) self->CaptureHandPhoto();
        });
}

void ManicureMainUI::CaptureHandPhoto() {
    SendTrigger(NOTFICTION::OPEN_GAMEOVER_UI);
    const auto self = Ptr<ManicureMainUI>(this);
    UpdateManager::Instance()->StartRoutine(PhotoControl::I()->CaptureByRect(Get("PnlCaptureScreenPoint"), [self] {
        if (GameScreens::Exists("GameOverUI"))
            GameScreens::Replace(self, "GameOverUI", {0.9f, 30});
        else
            GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
    }));
}

// Ways out

void ManicureMainUI::GoHome() {
    SendTrigger(NOTFICTION::GAME_GO_HOME);
    ManicureGameHelper::SetBannerVisibile(false);
    GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
    CustomReportManager::Instance().ReportGameFail();
}

void ManicureMainUI::OpenSetting() {
    PutOffOvenGuide();
    GameScreens::Open("SettingUI");
}

void ManicureMainUI::OpenCopyTips() {
    PutOffOvenGuide();
    GameScreens::Open("ManicureCopyTipsUI");
}

} // namespace Velmira2::UI::MainMenu
