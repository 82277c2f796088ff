#include "screens/chat/whats_app_ui.h"

#include "engine/motion/tween.h"
#include "engine/system/random.h"
#include "engine/text/text.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/play/game_control.h"
#include "game/progress/config_lookups.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/banner_room.h"
#include "play/common/figure.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/lang/lang_module.h"
#include "screens/common/home_stage.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(WhatsAppUI)

namespace {

constexpr const char* Bubbles[] = {"Talk_1", "Talk_2", "Talk_3", "Talk_4"};
constexpr float ThinkTime = 0.5f; // while dots hop where the bubble will be

std::string Translated(const std::string& key) { return GameFrameEntry::GetModule<LangModule>()->Get(key); }

void Report(const char* event, const char* activity) {
    const auto game = GameControl::I();
    VexSDK::ReportManager::Instance->Report(event, {{"mode_level", game->ModelNumber()},
                                                    {"activity_name", activity},
                                                    {"activity_step_old", game->IsFirstMakeup()}});
}

} // namespace

void WhatsAppUI::InitializeLater() {
    static constexpr Click<WhatsAppUI> clicks[] = {{"OK_Btn", &WhatsAppUI::StartGame}};
    BindClicks(this, clicks);
    StandOnBanner();
    ShowCustomer();
    Write("Talk_1", "Areyoustylist");
    Write("Talk_2", "whatcanIdoforyou");
    const auto& reasons = GameConsts::TalkLanguageKey;
    const std::string reason = reasons[size_t(Random::Range(0, int(reasons.size())))];
    Write("Talk_4", reason);
    UIExtension::SetSprite(GetComponen<Image>("Picture", Get("Talk_4")), reason, "WhatsApp");

    const auto& scenes = GameConsts::MakeupThemeBg;
    const int theme = Random::Range(0, int(scenes.size()));
    GameControl::I()->DreamOf(theme);
    UIExtension::SetSprite(Get<Image>("scene_Image"), scenes[size_t(theme)], "WhatsApp");
    Run([this] { return TalkRoutine(); });
    Report("game_start", "Dialog");
}

void WhatsAppUI::StandOnBanner() {
    const auto phone = Get("Held");
    phone->SetOffsets(phone->OffsetMin() + Vec2{0, RaiseAboveBanner(*this, {})}, phone->OffsetMax());
}

void WhatsAppUI::ShowCustomer() {
    const auto* customer =
        CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(GameControl::I()->ModelIndex);
    Get<Text>("Time_Text")->text = std::to_string(Random::Range(8, 20)) + ":" + std::to_string(Random::Range(10, 59));
    if (!customer) return;
    Get<Text>("name")->text = Translated(customer->guest_name);
    for (auto* head : {"head_icon", "Head_1", "Head_2", "Head_3", "Head_4"})
        UIExtension::SetSprite(Get<Image>(head), customer->TalkIcon, UIAtlasName::UIAtlas_Icon);
    HomeStage::LoadFigure(customer->ModelName, Get("Figure"), 0,
                          [self = Ptr<WhatsAppUI>(this)](Ref<SceneObject> figure) {
                              if (self->IsDisposed()) return;
                              PlayEvents(self->Get<Animator>("Talk_3"), figure->GetComponent<Animator>());
                          });
}

void WhatsAppUI::Write(const std::string& bubble, const std::string& languageKey) {
    std::string text = Translated(languageKey);
    std::ranges::replace(text, '#', '\n');
    GetComponen<Text>("Text", Get(bubble))->text = text;
}

Routine WhatsAppUI::TalkRoutine() {
    for (auto* bubble : Bubbles) {
        co_await Seconds(Random::Range(0.8f, 1.5f) - ThinkTime);
        if (IsDisposed()) co_return;
        Get(bubble)->SetActive(true);
        co_await Seconds(ThinkTime);
        if (IsDisposed()) co_return;
        PopBubble(Get(bubble));
        Babble(Get(bubble));
    }
    co_await Seconds(0.5);
    if (!IsDisposed()) Get("OK_Btn")->SetActive(true);
}

void WhatsAppUI::PopBubble(Ref<SceneObject> bubble) {
    bubble->GetComponent<Animator>()->Play("say");
    Tweens::Scale(bubble, 1.05f, 0.15f).OnComplete([self = Ptr<WhatsAppUI>(this), bubble] {
        if (self->IsDisposed()) return;
        Tweens::Scale(bubble, 1, 0.1f);
        self->ShowNewest();
    });
}

// Each guest has a voice of her own.
void WhatsAppUI::Babble(Ref<SceneObject> bubble) {
    for (auto& face : {Get<Animator>("Speaker"), GetComponen<Animator>("Head/Face", bubble)}) face->Play("babble");
    PlaySound(AudioParams::VOICES + GameControl::I()->ModelIndex);
}

void WhatsAppUI::ShowNewest() {
    const float hidden = Get("Content")->GetRect().height - Get("ScrollView")->GetRect().height;
    if (hidden > 0) Get("Content")->SetAnchoredPosition({0, hidden});
}

void WhatsAppUI::StartGame() {
    Report("game_progress", "Makeup");
    const auto canvas = gameObject->GetComponent<Canvas>(); // below her face, which comes above the letter
    canvas->sortingLayer = "Default";
    canvas->sortingOrder = -1;
    GameScreens::Replace(Ptr<WhatsAppUI>(this), "MainUI");
}

} // namespace Velmira2::UI::MainMenu
