#include "screens/home/setting_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_event.h"
#include "game/base/tip_control.h"
#include "game/play/game_helper.h"
#include "game/shop/iap_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/global_data.h"
#include "kernel/saving/user_data_prefs.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/sdk/sdk_extension.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(SettingUI)

SettingUI::SettingUI() {
    UINode = EUINode::UIPopup;
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void SettingUI::InitializeLater() {
    MsgDispatcher::AddEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&SettingUI::OnRestoreSuccess>(this));
    makeupModel = DataManagerPool::Instance().GetModel<MakeupModel>();
    RestoreVibration();
    BindButtons();
    BindHostPages();
    Keep();
}

void SettingUI::Dispose() {
    BaseUI::Dispose();
    MsgDispatcher::RemoveEventListener(GameEvent::BUY_PRODUCT_SUCCESS, On<&SettingUI::OnRestoreSuccess>(this));
}

// On, unless the player has switched it off before.
void SettingUI::RestoreVibration() { GlobalData::SetVibration(makeupModel->VibrationOpenNums() != 0); }

void SettingUI::BindButtons() {
    static constexpr Click<SettingUI> clicks[] = {
        {"BtnClose", &SettingUI::OnClickClose},
        {"BtnMusic", &SettingUI::OnClickMusic},
        {"BtnSound", &SettingUI::OnClickSound},
        {"BtnVibration", &SettingUI::OnClickVibration},
        {"BtnResumePurchase", &SettingUI::OnClickRestorePurchase},
    };
    BindClicks(this, clicks);
    Get("BtnResumePurchase")->SetActive(GameHelper::IsSupportPay);
}

// The host opens them itself.
void SettingUI::BindHostPages() {
    constexpr std::pair<const char*, SDKOpenFunction> pages[] = {
        {"BtnContact", SDKOpenFunction::ShowFeedback},
        {"BtnPrivatePolicy", SDKOpenFunction::ShowPolicy},
        {"BtnUserTerms", SDKOpenFunction::ShowUserProtocol},
        {"BtnGDPR", SDKOpenFunction::GDPRUser},
    };
    for (auto& [outlet, function] : pages) {
        Get(outlet)->SetActive(SDKExtension::IsOpen(function));
        SDKExtension::BindFunctionBtn(function, Get<Button>(outlet));
    }
}

void SettingUI::RefreshSwitches() {
    const std::pair<const char*, bool> switches[] = {
        {"BtnMusic", GlobalData::MusicGameVolume() != 0},
        {"BtnSound", GlobalData::SoundGameVolume() != 0},
        {"BtnVibration", GlobalData::Vibration() != 0},
    };
    for (auto& [outlet, isOn] : switches) UIExtension::SetSprite(Get<Image>(outlet), isOn ? "on" : "off", "Setting");
}

void SettingUI::OnClickMusic() {
    AudioManager::Instance().SetMusicGameVolume(VoiceType::Music, GlobalData::MusicGameVolume() == 0 ? 1 : 0);
    Keep();
}

void SettingUI::OnClickSound() {
    AudioManager::Instance().SetMusicGameVolume(VoiceType::Sound, GlobalData::SoundGameVolume() == 0 ? 1 : 0);
    Keep();
}

void SettingUI::OnClickVibration() {
    const bool isOn = GlobalData::Vibration() == 0;
    GlobalData::SetVibration(isOn);
    makeupModel->SetVibrationOpenNums(isOn);
    Keep();
}

// At once: the game may be killed at any time.
void SettingUI::Keep() {
    UserDataPrefs::OnSave();
    RefreshSwitches();
}

void SettingUI::OnClickRestorePurchase() { DataManagerPool::Instance().GetModel<IapModel>()->RequestRestore(); }
void SettingUI::OnRestoreSuccess(const Args&) { TipControl::I()->ShowTip("Restore Successful"); }

void SettingUI::OnClickClose() {
    Get("ImgMask")->SetActive(false);
    CloseSelf();
}

} // namespace Velmira2::UI::MainMenu
