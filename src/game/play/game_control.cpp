#include "game/play/game_control.h"

#include "engine/system/log.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/user_data_prefs.h"
#include "sdk/tools/sdk_tool_manager.h"

#include <set>

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(GameControl)

namespace {
constexpr const char* NewGuestKey = "GF_NewGuest";
std::string DreamKey(int guest) { return "GF_Dream" + std::to_string(guest); }
} // namespace

void GameControl::OnInit() {
    makeupModel = DataManagerPool::Instance().GetModel<MakeupModel>();
    activityModel = DataManagerPool::Instance().GetModel<ActivityModel>();
    MsgDispatcher::AddEventListener(GameEvent::Finish_Scratch, On<&GameControl::OnFinishScratch>(this));
    MsgDispatcher::AddEventListener(GameEvent::Start_Open_FaceMask, On<&GameControl::OnStartOpenFaceMask>(this));
    MsgDispatcher::AddEventListener(GameEvent::Finish_SpriteCard_Drag, On<&GameControl::OnFinishSpriteCardDrag>(this));
    MsgDispatcher::AddEventListener(GameEvent::Hair_Cut_Finish, On<&GameControl::OnHairCutFinish>(this));
    MsgDispatcher::AddEventListener(GameEvent::GAME_END, On<&GameControl::OnGameEnd>(this));
}

// The character

int GameControl::ModelNumber() const {
    const auto* character = CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(ModelIndex);
    return character ? character->ID : 1;
}

bool GameControl::CharacterIsUnlock(int modelIndex) const {
    if (modelIndex == 1 || GameHelper::IsDesignMode()) return true;
    const int unlockType = ABTest::Get(&ABTestConfig::CharaterUnlockType);
    if (unlockType == 2) return true;
    const int previous = CharacterModelConfigManager::Instance().GetPrevOrNextModelIndexByIndex(modelIndex, true);
    return (unlockType == 0 || unlockType == 1) && makeupModel->IsFinishMakeupSuccess(previous);
}

bool GameControl::IsInvited(int modelIndex) const {
    const auto* character = CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(modelIndex);
    return character && character->ActivateStatus;
}

void GameControl::SelectCharacterModel() {
    VexSDK::ReportManager::Instance->Report("activity_start", {{"activity_name", std::to_string(ModelNumber())}});
    if (!CharacterIsUnlock(ModelIndex)) {
        TipControl::I()->ShowTip("Character.UnlockTips");
        return;
    }
    if (!GameScreens::Exists("CharacerReadyUI")) return;
    GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
}

void GameControl::LetWaitAtHome(int guest) {
    UserDataPrefs::SetInt(NewGuestKey, guest);
    UserDataPrefs::OnSave();
    makeupModel->OnSave(); // that she has been announced
}

std::optional<int> GameControl::NewGuest() const {
    const int guest = UserDataPrefs::GetInt(NewGuestKey);
    return IsInvited(guest) && CharacterIsUnlock(guest) ? std::optional(guest) : std::nullopt;
}

void GameControl::GreetNewGuest() {
    const int guest = UserDataPrefs::GetInt(NewGuestKey);
    const int previous = CharacterModelConfigManager::Instance().GetPrevOrNextModelIndexByIndex(guest, true);
    makeupModel->TakeUnlockScreen(previous, true); // the player has seen her
    makeupModel->OnSave();
    UserDataPrefs::DeleteKey(NewGuestKey);
    UserDataPrefs::OnSave();
}

// Into a game

// False, and nothing has changed, when it can't be played.
bool GameControl::EnterGame(StepType game) {
    const bool isDressup = game == StepType::Dressup;
    if (!GameScreens::Exists("MainUI")) return false;
    const auto character = CharacterModelConfigManager::Instance().GetCharacterModelBeanByID(ModelIndex);
    if (!character || !character->HasSteps(isDressup)) {
        Engine::Log::Error(Format("the character {0} has no steps for the game {1}", ModelIndex, game));
        return false;
    }
    CurCharacterModelBean = character;
    PlayStepNumber = game;
    return true;
}

void GameControl::GotoMakeup(bool isChristmasIn) {
    if (!EnterGame(StepType::Makeup)) return;
    makeupModel->SetIsFinishedMakeupGuide(true);
    CustomReportManager::Instance().ReportLevel("game_start");
    const auto* progress = makeupModel->GetMakeupModelProgress(ModelIndex);
    if (progress && progress->isCompleteMakeup) {
        GameScreens::Open("CommonTipsUI", {"Tips.ResetMakeup", [] {
                                               const auto self = I();
                                               self->makeupModel->SetMakeupStepIsReset(
                                                   self->ModelIndex, CharacterMakeupProgress::Makeup, true);
                                               GameScreens::Change([] { I()->StartMakeup(); });
                                           }});
        return;
    }
    GameScreens::Change([isChristmasIn] {
        if (isChristmasIn) CustomReportManager::Instance().ChristmasGoMakeupMainProgress();
        I()->StartMakeup();
    });
}

bool GameControl::GotoDressup() {
    if (!EnterGame(StepType::Dressup)) return false;
    CustomReportManager::Instance().ReportLevel("game_start");
    GameScreens::Change([] { I()->StartMakeup(); });
    return true;
}

void GameControl::StartMakeup() {
    if (IsChatDue() && GameScreens::Open("WhatsAppUI")) return; // which opens the play screen itself
    if (themeGuest != ModelIndex) RecallDream();
    GameScreens::Open("MainUI");
}

void GameControl::DreamOf(int theme) {
    themeGuest = ModelIndex;
    MakeupThemeIndex = theme;
    UserDataPrefs::SetString(DreamKey(ModelIndex), GameConsts::MakeupThemeBg.at(size_t(theme)));
    UserDataPrefs::OnSave();
}

void GameControl::RecallDream() {
    const auto& themes = GameConsts::MakeupThemeBg;
    const auto dream = std::ranges::find(themes, UserDataPrefs::GetString(DreamKey(ModelIndex)));
    themeGuest = ModelIndex;
    MakeupThemeIndex = dream != themes.end() ? std::optional(int(dream - themes.begin())) : std::nullopt;
}

// The customer writes before a new look is begun.
bool GameControl::IsChatDue() const {
    const auto* progress = makeupModel->GetMakeupModelProgress(ModelIndex);
    return !(progress && progress->IsUnderWay()) && ABTest::Get(&ABTestConfig::WhatsAppUIOpenParameter) == 1;
}

void GameControl::init(Ref<PlayScreen> screen) {
    mainUI = screen;
    ResetStepState();
    CurGameState = GameState::Start;
    MsgDispatcher::SendMessage(GameEvent::Game_Start);
    look = recoverMakeupStep(mainUI->CharacterModel(), ModelIndex, true);
    ForgetUnfinishedChoices();
    DropFinishedSteps();
    TakeNextBigStep();
}

// What was chosen in a step that the player left isn't on her, and must not come back with her next photo.
void GameControl::ForgetUnfinishedChoices() {
    const auto* progress = makeupModel->GetMakeupModelProgress(ModelIndex);
    if (!progress) return;
    std::set<int> finished;
    for (auto& step : progress->FinishedSteps()) {
        for (int small : step.smallStepList.value_or(std::vector<int>()))
            finished.insert(int(MaterialOf(StepOf(step.bigProcess, small))));
    }
    std::erase_if(makeupModel->GetUseMaterialList(ModelIndex)->materials,
                  [&](auto& chosen) { return !finished.contains(chosen.materialType); });
}

// Clothes can be chosen again at any time.
void GameControl::DropFinishedSteps() {
    const auto* progress = makeupModel->GetMakeupModelProgress(ModelIndex);
    if (!progress) return;
    for (auto& step : progress->FinishedSteps()) {
        if (step.bigProcess != BigStepStruct::FullBodyClothes)
            CurCharacterModelBean->RemoveBigStepByBigProcess(step.bigProcess);
    }
}

Look GameControl::recoverMakeupStep(Ref<SceneObject> root, int modelIndex, bool withWings) {
    Look recovered(root);
    const auto* progress = makeupModel->GetMakeupModelProgress(modelIndex);
    if (!progress) return recovered;
    if (progress->isResetMakeup || progress->isResetDressup) {
        using Kind = CharacterMakeupProgress;
        for (auto kind : {Kind::Makeup, Kind::Dressup, Kind::Manicure})
            makeupModel->SetMakeupStepIsReset(modelIndex, kind, false);
        makeupModel->OnSave();
    }
    recovered.Recover(*progress, withWings);
    return recovered;
}

void GameControl::StartGame() {
    makeupModel->SelectCharacterModelIndex(CurCharacterModelBean->characterModelConfig->ID);
    SetPhotosCameraSizeBack(); // before the first step, which may raise it
    StartMakeupProcess();
    christmas.InitChristmasScoreList(*CurCharacterModelBean->characterModelConfig);
}

void GameControl::ResetStepState() {
    look = {};
    BigStep = nullptr;
    SmallStep.reset();
    LastBigStepProgress = -1;
    CanScratch = IsChangeBackground = IsRewardDue = false;
    curOperateDirection = OperateDirection::None;
}

// Out of it

void GameControl::ShutterFinish(CharacterMakeupProgress kind) {
    activityModel->SetIsFinishMakeupOpenChristmas(true);
    makeupModel->SetCumulatePlayProgressCount(makeupModel->CumulatePlayProgressCount() + 1);
    makeupModel->FinishMakeup(ModelIndex, kind);
    if (kind == CharacterMakeupProgress::Manicure) return; // of her hand: the scene waits for a photo of her
    UserDataPrefs::DeleteKey(DreamKey(ModelIndex));
    UserDataPrefs::OnSave();
    themeGuest = 0;
}

void GameControl::ShowGameOver() {
    CurGameState = GameState::End;
    if (!GameScreens::Exists("GameOverUI")) return GameScreens::Change([] { GameScreens::Open("CharacerReadyUI"); });
    if (mainUI) mainUI->Close();
    GameScreens::Open("GameOverUI");
}

// Diamonds and photos

void GameControl::AddDiamonds(int count) {
    makeupModel->SetDiamonds(makeupModel->Diamonds() + count);
    MsgDispatcher::SendMessage(GameEvent::Diamond_Change);
}

void GameControl::Copy2SystemDCIM(const std::string& path) {
    if (VexSDK::SDKToolManager::Copy2SystemDCIM(path)) TipControl::I()->ShowTip("Main.PhotoSaveSuccess");
}

void GameControl::SetPhotosCameraSize() {
    const auto camera = GameHelper::PhotoCamera();
    if (camera) GameHelper::PointPhotoCamera(camera->sceneObject->Position() + Vec3{0, 0.38f, 0});
}

void GameControl::SetPhotosCameraSizeBack() { GameHelper::PointPhotoCamera({}); }

} // namespace Velmira2
