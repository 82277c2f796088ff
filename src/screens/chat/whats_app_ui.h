#pragma once
// Before her first look a guest writes what she wants, and shows the scene that she would like to sit in.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class WhatsAppUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(WhatsAppUI, GameFrame::BaseUI)
    void InitializeLater() override;

private:
    void StandOnBanner();
    void ShowCustomer();
    void Write(const std::string& bubble, const std::string& languageKey);
    Routine TalkRoutine();
    void PopBubble(Ref<SceneObject> bubble);
    void Babble(Ref<SceneObject> bubble);
    void ShowNewest();
    void StartGame();
};

} // namespace Velmira2::UI::MainMenu
