#pragma once
// The next guest, after a game: either she is here, with fireworks and two ways on, or a dark shape shows how far the
// player has come towards her. Opened with her model index, "unlock" or "", and the way on after the shape.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class CharacterUnlockUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(CharacterUnlockUI, GameFrame::BaseUI)
    CharacterUnlockUI() { OpenAnim = GameFrame::EUIAnim::FadeIn; }
    void InitializeLater() override;
    void OpenLater() override;
    void Dispose() override;

private:
    bool IsUnlocked() const { return GetArg<std::string>(1) == "unlock"; }
    int ShownModel() const;

    void ShowUnlockInfo();
    void AnnounceNewModel();
    void ShowUnlockProgress();
    void ShowUnlockButtons();

    void ContinueCurrentCharacter();
    void SelectNewModel();
    void OnClickAnyTouch();

    Sequence appearing, counting;
};

} // namespace Velmira2::UI::MainMenu
