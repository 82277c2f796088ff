#pragma once
// The settings: music, sounds and vibration on or off, and the pages that the host offers. Each press is stored at
// once.

#include "game/progress/makeup_model.h"
#include "presentation/audio/audio_data.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class SettingUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(SettingUI, GameFrame::BaseUI)
    SettingUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void RestoreVibration();
    void BindButtons();
    void BindHostPages();
    void RefreshSwitches();
    void Keep();
    void OnClickClose();
    void OnClickMusic();
    void OnClickSound();
    void OnClickVibration();
    void OnClickRestorePurchase();
    void OnRestoreSuccess(const Args&);

    Ptr<MakeupModel> makeupModel;
};

} // namespace Velmira2::UI::MainMenu
