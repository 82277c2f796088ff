#include "screens/result/character_unlock_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/text/text_form.h"
#include "play/common/person_colors.h"
#include "presentation/lang/lang_module.h"
#include "screens/result/next_game.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(CharacterUnlockUI)

namespace {

std::string Said(const std::string& key) { return GameFrameEntry::GetModule<LangModule>()->Get(key); }

} // namespace

int CharacterUnlockUI::ShownModel() const {
    const int model = GetArg<int>(0);
    return model > 0 ? model : GameControl::I()->ModelIndex;
}

void CharacterUnlockUI::InitializeLater() {
    Get("Bg")->SetActive(true);
    GameHelper::SetBannerVisibile(false);
    static constexpr Click<CharacterUnlockUI> clicks[] = {
        {"BtnContinue", &CharacterUnlockUI::ContinueCurrentCharacter},
        {"BtnSelectNewModel", &CharacterUnlockUI::SelectNewModel},
        {"BtnAnyTouch", &CharacterUnlockUI::OnClickAnyTouch, false},
    };
    BindClicks(this, clicks);
    for (auto& colors : gameObject->GetComponentsBelow<PersonColors>()) colors->newGuest = ShownModel();
    Get("Content")->SetLocalScale({0, 0, 0});
    ShowUnlockInfo();
}

void CharacterUnlockUI::ShowUnlockInfo() {
    const int model = ShownModel();
    if (IsUnlocked()) AnnounceNewModel();

    Get<Text>("ModelName")->text = Format(Said("Character.UnlockName"), Said("CharacterName." + std::to_string(model)));
    const auto* row = CharacterModelConfigManager::Instance().GetCharacterModelConfigByIndex(model);
    const bool isWoman = row && Gender(row->Gender) == Gender::Women;
    Get<Text>("TxtNew")->text = Said(isWoman ? "Character.Dressup.Her" : "Character.Dressup.Him");
    for (auto* picture : {"ImgModel", "ImgUnlockBar"})
        UIExtension::SetSprite(Get<Image>(picture), "Character_Unlock_" + std::to_string(model),
                               UIAtlasName::UIAtlas_Loading, true);
    // What covers her picture must be there before it.
    Get("ImgUnlockBar")->SetActive(!IsUnlocked());
    Get("Badge")->SetActive(IsUnlocked());
}

void CharacterUnlockUI::AnnounceNewModel() {
    GameControl::I()->LetWaitAtHome(ShownModel());
    VexSDK::ReportManager::Instance->Report("activity_reward",
                                            {{"activity_mode", std::to_string(int(GameControl::I()->PlayStepNumber))},
                                             {"activity_name", std::to_string(ShownModel())}});
}

void CharacterUnlockUI::OpenLater() {
    const auto content = Get("Content");
    appearing.Interval(0.5f)
        .Call([content] { content->SetActive(true); })
        .Append(Tweens::Scale(content, 1, 0.2f))
        .Call([this] { ShowUnlockProgress(); })
        .Interval(1)
        .Call([this] { ShowUnlockButtons(); });
}

void CharacterUnlockUI::ShowUnlockProgress() {
    if (IsUnlocked()) {
        for (auto* fireworks : {"lihua_right", "lihua_left", "lihualuoxia"}) Get(fireworks)->SetActive(true);
        return;
    }
    const auto* progress = GameControl::I()->GetMakeupModelProgress(GameControl::I()->ModelIndex);
    float share = 0;
    if (progress) {
        for (const bool isComplete :
             {progress->isCompleteMakeup, progress->isCompleteDressup, progress->isCompleteManicure})
            share += isComplete ? 0.3f : 0;
    }
    Tweens::Fill(Get<Image>("ImgUnlockBar"), 1 - share, 2);
    counting.Append(Tweens::Value(0, float(int(share * 100)), 2, [label = Get<Text>("TxtUnlockProgress")](float value) {
        if (label) label->text = std::to_string(int(value)) + " %";
    }));
    counting.Call([this] {
        Get("BtnAnyTouch")->SetActive(true);
        Get("TxtTips")->SetActive(true);
    });
}

void CharacterUnlockUI::ShowUnlockButtons() {
    if (!IsUnlocked()) return;
    Get("BtnContinue")->SetActive(true);
    Get("BtnSelectNewModel")->SetActive(true);
}

// The ways on

void CharacterUnlockUI::ContinueCurrentCharacter() { GoOnAfterGame(); }

void CharacterUnlockUI::SelectNewModel() {
    GoHome([model = ShownModel()] { GameControl::I()->ModelIndex = model; });
    VexSDK::ReportManager::Instance->Report("activity_start", {{"activity_name", std::to_string(ShownModel())}});
}

void CharacterUnlockUI::OnClickAnyTouch() {
    if (IsUnlocked()) return;
    if (const auto goOn = GetArg<Action>(2))
        goOn();
    else
        BackToGameChoice();
}

void CharacterUnlockUI::Dispose() {
    appearing.Kill();
    counting.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
