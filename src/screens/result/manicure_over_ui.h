#pragma once
// The end of a manicure: the photo of the hand, its likes, and the way on.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class ManicureOverUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ManicureOverUI, GameFrame::BaseUI)
    void InitializeLater() override;
    void Dispose() override;

private:
    void OnClickNextGame();
    Sequence likesSequence;
};

} // namespace Velmira2::UI::MainMenu
