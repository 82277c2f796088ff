#pragma once
// The bar of the start. It fills in two and a half seconds, while the home screen gets ready below, and fades away.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class GameLoadUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(GameLoadUI, GameFrame::BaseUI)
    GameLoadUI() {
        UINode = GameFrame::EUINode::UIPopup;
        CloseAnim = GameFrame::EUIAnim::FadeOut;
    }
    void InitializeLater() override;
    void Dispose() override;

private:
    Engine::Tween progress;
};

} // namespace Velmira2::UI::MainMenu
