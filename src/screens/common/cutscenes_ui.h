#pragma once
// The curtains between two screens. The caller swaps the screens in the first callback, while nothing can be seen:
//
//     Show<CutscenesUI>({[] { … }, [] { … when they are open again }, 0.1f /* seconds closed */})

#include "engine/motion/animation.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class CutscenesUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(CutscenesUI, GameFrame::BaseUI)
    CutscenesUI() { UINode = GameFrame::EUINode::UIPopup; }
    void InitializeLater() override;
    void Dispose() override;

private:
    Routine CutsceneRoutine();
    void FitEffectScale();

    Ref<Animator> animator;
    Action coveredAction, finishedAction;
    float holdTime = 0.1f;
    RoutineHandle routine;
};

} // namespace Velmira2::UI::MainMenu
