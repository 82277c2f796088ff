#pragma once
// Shows how a nail is copied. Opened with an argument it closes by itself.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class ManicureCopyTipsUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ManicureCopyTipsUI, GameFrame::BaseUI)
    ManicureCopyTipsUI() { UINode = GameFrame::EUINode::UIPopup; }
    void InitializeLater() override;
    void OpenLater() override;
    void Dispose() override;

private:
    void ShowOwnSkin();
    void PlayCopyDemo();
    Routine AutoCloseRoutine();
    Sequence demoSequence;
    RoutineHandle closing;
};

} // namespace Velmira2::UI::MainMenu
