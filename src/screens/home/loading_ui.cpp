#include "screens/home/loading_ui.h"

#include "engine/motion/animation.h"
#include "engine/system/time.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/video_button.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/tools/utils.h"
#include "play/makeup/touch/center_on_child.h"
#include "play/manicure/manicure_game_control.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/ui_module.h"
#include "screens/common/home_stage.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/tools/sdk_tool_manager.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using namespace VexSDK;

DEFINE_TYPE(LoadingUI)

LoadingUI::LoadingUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void LoadingUI::InitializeLater() {
    const auto game = GameControl::I();
    game->ModelIndex = game->NewGuest().value_or(game->ModelIndex);
    GameHelper::SetBannerVisibile(false);
    // The screens that show these lie behind her.
    PhotoControl::I()->CurSprite = nullptr;
    PhotoControl::I()->ClearManicureNailTexture2DDic();
    makeupModel = DataManagerPool::Instance().GetModel<MakeupModel>();
    activityModel = DataManagerPool::Instance().GetModel<ActivityModel>();
    // Before the carousel, which ends in the first of them.
    MsgDispatcher::AddEventListener(GameEvent::UpdateCharacter_Name, On<&LoadingUI::OnUpdateCharacterName>(this));
    MsgDispatcher::AddEventListener(GameEvent::CheckModelLockEffect, On<&LoadingUI::OnCheckModelLockEffect>(this));
    carouselRoutine = Run([this] { return CharacterCarouselRoutine(); });
    BindButtons();
    AppUserManager::Instance->ShowAntiAddiction(false, 0, "", "");
    RefreshChristmasButton();
    ShowChristmasEntry();
    if (ABTest::GetChildMixClothOpenType() == 0) ShowOutlet("BtnChildren", false);
}

void LoadingUI::BindButtons() {
    static constexpr Click<LoadingUI> clicks[] = {
        {"BtnStart", &LoadingUI::StartCharacter},
        {"BtnSetting", &LoadingUI::OpenSetting},
        {"BtnReset", &LoadingUI::AskResetCharacter, false},
        {"BtnPhoto", &LoadingUI::OpenPhotos},
        {"BtnChildren", &LoadingUI::OpenFamilyMode},
        {"BtnNextModel", &LoadingUI::ShowNextModel, false},
        {"BtnLastModel", &LoadingUI::ShowPreviousModel, false},
        {"BtnShop", &LoadingUI::OpenShop, false},
        {"Btn_OPPO_More", &LoadingUI::OpenMoreGames},
        {"BtnChristmas", &LoadingUI::OpenChristmasActivity},
    };
    BindClicks(this, clicks);
    Get<Tools::UIVideoBtn>("BtnUnlock")->AddVideoPlayCallBack(On<&LoadingUI::OnUnlockVideoPlayed>(this));
    ShowOutlet("BtnShop", GameHelper::IsSupportPay);
    ShowOutlet("Btn_OPPO_More", SDKToolManager::CanShowOppoGameCenterStatic());
}

void LoadingUI::OpenLater() { UIAudioManager::Instance().Play(AudioCompositeType::Single, {AudioParams::MUSIC_GAME}); }

void LoadingUI::Dispose() {
    AppUserManager::Instance->CloseAntiAddiction();
    MsgDispatcher::RemoveEventListener(GameEvent::CheckModelLockEffect, On<&LoadingUI::OnCheckModelLockEffect>(this));
    MsgDispatcher::RemoveEventListener(GameEvent::UpdateCharacter_Name, On<&LoadingUI::OnUpdateCharacterName>(this));
    startButtonRoutine.Stop();
    carouselRoutine.Stop();
    BaseUI::Dispose();
}

// The carousel

Routine LoadingUI::CharacterCarouselRoutine() {
    Get("CharacterScrollView")->GetOrAddComponent<CenterOnChild>();
    ExtensionMethods::SetVisible(Get("CharacterContent"), false); // until the current guest is in the middle
    for (const auto* row : CharacterModelConfigManager::Instance().GetCharacterModelList(false)) {
        co_await NextFrame();
        AddCard(*row);
    }
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Scroll);
    ExtensionMethods::SetVisible(Get("CharacterContent"), true);
    RefreshModelArrows();
    ShowStartButtonSoon();
    co_await Until([this] { return IsInSight(); });
    MsgDispatcher::SendMessage(GameEvent::CheckModelLockEffect);
}

// Neither curtains nor the bar of the start nor a dialog lies above it.
bool LoadingUI::IsInSight() const {
    const auto screens = GameFrameEntry::GetModule<UIModule>();
    const auto isPopup = [](auto& open) { return open.second->UINode == EUINode::UIPopup; };
    return windowIndex == screens->GetWindowNum() && std::ranges::none_of(screens->UIList(), isPopup);
}

void LoadingUI::AddCard(const CharacterModelConfig& row) {
    const int place = int(characterItems.size());
    auto card = New<CharacterItem>();
    card->Instantiate(Get("CharacterItem"), Get("CharacterContent"));
    card->SetCharacterItemConfig(place, row, Get("LockEffect"));
    characterItems.push_back(card);
    if (row.ModelIndex == GameControl::I()->ModelIndex) currentItemIndex = place;
}

void LoadingUI::RefreshModelArrows() {
    ShowOutlet("BtnLastModel", currentItemIndex > 0);
    ShowOutlet("BtnNextModel", currentItemIndex < int(characterItems.size()) - 1);
}

// Half a second after the last move.
void LoadingUI::ShowStartButtonSoon() {
    startButtonRoutine.Stop();
    startButtonRoutine = Run([this] { return StartButtonDelayRoutine(); });
}

Routine LoadingUI::StartButtonDelayRoutine() {
    co_await Seconds(0.5);
    if (IsDisposed()) co_return;
    ShowOutlet("BtnStart", true);
    InviteToStart();
}

// The glove leads to somebody who can be made up: from who is still locked back to who comes before; from who has
// everything on to who hasn't, or back where all who follow have everything, too. Who has no card, since a newer table
// left her out, stands before the first.
void LoadingUI::InviteToStart() {
    const auto game = GameControl::I();
    const auto hasEverything = [&](int guest) { return game->makeupModel->IsFinishMakeupStepSuccess(guest); };
    const auto isDue = [&](auto& card) { return !hasEverything(card->modelIndex); };
    const bool hasCard = currentItemIndex >= 0;
    const auto first = characterItems.begin(), current = first + std::max(currentItemIndex, 0);
    const bool isOpen = game->CharacterIsUnlock(game->ModelIndex), isDone = hasEverything(game->ModelIndex);
    const bool isForNext = !hasCard || (isDone && std::any_of(current, characterItems.end(), isDue));
    const bool isForLast = hasCard && (!isOpen || (isDone && !isForNext && std::any_of(first, current, isDue)));
    const auto ask = [this](const char* button, bool isNext) { Get<Animator>(button)->Play(isNext ? "ask" : "rest"); };
    ask("BtnStart", !isForLast && !isForNext);
    ask("BtnLastModel", isForLast);
    ask("BtnNextModel", isForNext);
}

void LoadingUI::Step(int direction) {
    ShowOutlet("BtnStart", false);
    ShowOutlet("BtnUnlock", false);
    const int next = currentItemIndex + direction;
    if (next >= 0 && next < int(characterItems.size())) {
        currentItemIndex = next;
        MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Click_Scroll, {next});
    }
    RefreshModelArrows();
    ShowStartButtonSoon();
}

void LoadingUI::OnUpdateCharacterName(const Args&) {
    const auto game = GameControl::I();
    if (std::exchange(shownModelIndex, game->ModelIndex) == game->ModelIndex) return;
    const bool isOpen = game->CharacterIsUnlock(shownModelIndex);
    Get<Text>("CharacterName")->text = GameFrameEntry::GetModule<LangModule>()->Get(
        isOpen ? "CharacterName." + std::to_string(shownModelIndex) : "Character.Unlock");
    ShowOutlet("BtnReset", isOpen);
    // Also a card that a finger brought to the middle is the one from which the arrows step.
    for (int place = 0; place < int(characterItems.size()); ++place) {
        const bool isCurrent = characterItems[place]->modelIndex == shownModelIndex;
        if (isCurrent) currentItemIndex = place;
        characterItems[place]->ShowWhoIsFirst(isCurrent);
    }
    RefreshModelArrows();
    if (Get("BtnStart")->IsActive()) InviteToStart();
}

void LoadingUI::OnCheckModelLockEffect(const Args&) {
    for (auto& card : characterItems) card->PlayLockEffect();
}

// The buttons

void LoadingUI::StartCharacter() {
    const auto game = GameControl::I();
    if (!game->CharacterIsUnlock(game->ModelIndex) && currentItemIndex >= 0)
        characterItems[size_t(currentItemIndex)]->PointAtWhoIsFirst();
    game->SelectCharacterModel();
}

void LoadingUI::OpenSetting() { GameScreens::Open("SettingUI"); }
void LoadingUI::OpenShop() { GameScreens::Open("ShopUI"); }
void LoadingUI::OpenMoreGames() { SDKToolManager::OpenOppoGameCenterStatic(); }

void LoadingUI::OpenPhotos() {
    if (!GameScreens::Exists("PhotosUI")) return; // no ad before nothing
    SendTrigger(NOTFICTION::OPEN_PHOTO_UI);
    GameScreens::Open("PhotosUI");
}

// The family's room doesn't fade in: home fades out above it.
void LoadingUI::OpenFamilyMode() {
    if (const auto canvas = gameObject->GetComponent<Canvas>()) canvas->sortingOrder += 300;
    GameScreens::Replace(Ptr<LoadingUI>(this), "FamilyChoiceUI");
}

void LoadingUI::OnUnlockVideoPlayed(bool isWatched) {
    if (!isWatched) return;
    UnlockManager::Instance().RefreshCharacterModelCompleteTime(GameControl::I()->ModelIndex);
    ShowStartButtonSoon();
    for (auto& card : characterItems) card->RefreshLockState(Get("LockEffect"));
}

void LoadingUI::AskResetCharacter() {
    // Of her that was asked about: meanwhile another one may have come to the middle.
    GameScreens::Open("CommonTipsUI",
                      {"Tips.ResetCharacter", [self = Ptr<LoadingUI>(this), asked = GameControl::I()->ModelIndex] {
                           self->ResetCharacter(asked);
                       }});
}

void LoadingUI::ResetCharacter(int modelIndex) {
    makeupModel->SetAllMakeupStepReset(modelIndex);
    ManicureGameControl::I()->ClearTargetModelManicureData(modelIndex);
    for (auto& card : characterItems) {
        if (card->modelIndex == modelIndex) card->ResetCharacterModel();
    }
}

// The Christmas activity

void LoadingUI::RefreshChristmasButton() { ShowOutlet("BtnChristmas", ABTest::IsOpenCristmasActivity()); }

void LoadingUI::OpenChristmasActivity() {
    if (!GameScreens::Exists("ChristmasActivityUI")) return;
    CustomReportManager::Instance().ChristmasUIOpenProgress();
    GameScreens::Open("ChristmasActivityUI");
}

void LoadingUI::ShowChristmasEntry() {
    if (!ABTest::IsOpenCristmasActivity()) return;
    const std::string link = SDKToolManager::GetOpenAppUserInfoStatic();
    CLog::Log("活动链接是否为空：" + TextForm(link.empty()));
    if (link.empty()) return ShowDailyChristmasTips();
    const bool isFirstInThisRun = GetArg<bool>(0);
    if (!isFirstInThisRun) return;
    CLog::Log("通过活动链接打开了此app：" + link);
    GameScreens::Open("ChristmasActivityUI");
}

void LoadingUI::ShowDailyChristmasTips() {
    using namespace std::chrono;
    const int today = int(unsigned(year_month_day(floor<days>(Time::Local())).day()));
    if (today != activityModel->LastOpenAppDay()) {
        activityModel->SetLastOpenAppDay(today);
        activityModel->SetIsTodayShowChristmasTipsUI(true);
    }
    static bool wasInvited = false; // in this run
    if (!activityModel->IsTodayShowChristmasTipsUI() || AppInfoManager::GetStartNum() < 3 || wasInvited ||
        !GameScreens::Exists("ChristmasTipsUI"))
        return;
    CustomReportManager::Instance().ChristmasTipsOpenProgress();
    GameScreens::Open("ChristmasTipsUI");
    wasInvited = true;
}

} // namespace Velmira2::UI::MainMenu
