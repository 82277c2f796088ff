#include "screens/home/characer_ready_ui.h"

#include "engine/motion/particles.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_screens.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "play/common/person_colors.h"
#include "play/manicure/manicure_game_control.h"
#include "presentation/widgets/ui_extension.h"
#include "screens/common/home_stage.h"
#include "screens/result/next_game.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(CharacerReadyUI)

CharacerReadyUI::CharacerReadyUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void CharacerReadyUI::InitializeLater() {
    GameHelper::SetBannerVisibile(true);
    makeupModel = DataManagerPool::Instance().GetModel<MakeupModel>();
    BindButtons();
    LoadCharacterModel();
    if (!makeupModel->IsFinishedMakeupGuide())
        ShowGuideFinger();
    else
        Get("NextHint")->SetActive(true);
    RefreshCompleteMarks();
}

const MakeupModelProgress* CharacerReadyUI::Progress() const {
    return makeupModel->GetMakeupModelProgress(GameControl::I()->ModelIndex);
}

void CharacerReadyUI::LoadCharacterModel() {
    const int modelIndex = GameControl::I()->ModelIndex;
    const auto* character = CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(modelIndex);
    if (!character) return;
    HomeStage::LoadFigure(
        character->ModelName, Get("CharacterRoot"), 273,
        [modelIndex, colors = gameObject->GetComponentBelow<PersonColors>()](Ref<SceneObject> figure) {
            GameControl::I()->recoverMakeupStep(figure, modelIndex, true);
            if (colors) colors->SuitHair(*figure);
        });
}

// What to press next

void CharacerReadyUI::ShowGuideFinger() { MoveFinger(Tweens::MoveY(Get("FingerImg"), 1, 0.5f)); }

void CharacerReadyUI::MoveFinger(Engine::Tween way) {
    Get("FingerTip")->SetActive(true);
    Tweens::Scale(Get("TipsBg"), 1.2f, 0.5f).SetLoops(-1);
    way.SetEase(Ease::Linear).SetLoops(-1, Loop::PingPong);
}

void CharacerReadyUI::OpenLater() {
    BaseUI::OpenLater();
    const bool isAllDone = GetArg<bool>(0);
    if (isAllDone) ShowFinishEffect();
}

void CharacerReadyUI::ShowFinishEffect() {
    Get<ParticleSystem>("FnishEffect")->Play();
    const auto characters = CharacterModelConfigManager::Instance().GetCharacterModelList(true);
    if (characters.empty() || characters[0]->ModelIndex != GameControl::I()->ModelIndex) return;
    // After the first character the finger shows the way to the next.
    Get("FingerTip")->SetPosition(Get("BtnHome")->Position());
    MoveFinger(Tweens::MoveLocalY(Get("FingerImg"), -122, 0.5f));
}

void CharacerReadyUI::RefreshCompleteMarks() {
    const auto* progress = Progress();
    if (!progress) return;
    Get("ManicureComplete")->SetActive(progress->isCompleteManicure);
    Get("MakeupComplete")->SetActive(progress->isCompleteMakeup);
    Get("DressupComplete")->SetActive(progress->isCompleteDressup);
    const char* next = !progress->isCompleteMakeup     ? "gameply_button_icon01"
                       : !progress->isCompleteDressup  ? "gameply_button_icon02"
                       : !progress->isCompleteManicure ? "gameply_button_icon03"
                                                       : nullptr;
    if (next)
        UIExtension::SetSprite(Get<Image>("TipsStepImg"), next, UIAtlasName::UIAtlas_Loading, true);
    else
        Get("NeedDoTips")->SetActive(false);
}

// The buttons

void CharacerReadyUI::BindButtons() {
    static constexpr Click<CharacerReadyUI> clicks[] = {
        {"BtnSetting", &CharacerReadyUI::OpenSetting},     {"BtnHome", &CharacerReadyUI::GoHome},
        {"BtnMakeup", &CharacerReadyUI::ChooseMakeup},     {"BtnDressup", &CharacerReadyUI::ChooseDressup},
        {"BtnManicure", &CharacerReadyUI::ChooseManicure}, {"TipsStepImg", &CharacerReadyUI::ChooseNextStep},
    };
    BindClicks(this, clicks);
}

void CharacerReadyUI::ChooseNextStep() {
    const auto* progress = Progress();
    if (!progress || !progress->isCompleteMakeup) return ChooseMakeup();
    if (!progress->isCompleteDressup) return ChooseDressup();
    progress->isCompleteManicure ? ChooseMakeup() : ChooseManicure();
}

void CharacerReadyUI::ChooseMakeup() { GameControl::I()->GotoMakeup(false); }
void CharacerReadyUI::ChooseDressup() { GameControl::I()->GotoDressup(); }
void CharacerReadyUI::ChooseManicure() {
    if (GameScreens::Exists("ManicureMainUI")) ManicureGameControl::I()->StartManicure();
}
void CharacerReadyUI::OpenSetting() { GameScreens::Open("SettingUI"); }

void CharacerReadyUI::GoHome() { MainMenu::GoHome(); }

} // namespace Velmira2::UI::MainMenu
