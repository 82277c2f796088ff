#pragma once
// Dialogs that ask one question and go on with what the caller gave.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

// Opened with the question's language key and the action of a yes.
class CommonTipsUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(CommonTipsUI, GameFrame::BaseUI)
    CommonTipsUI();
    void InitializeLater() override;

private:
    void OnClickContinue();
    Action continueAction;
};

struct ConfirmDialogParam : Counted {
    ENGINE_TYPE_INFO(ConfirmDialogParam, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    std::string title, content;
    Action confirmCallback;
};

// The same with texts of the caller's own. Opened with a Ptr<ConfirmDialogParam>, or with nothing: then it shows the
// layout's texts.
class ConfirmUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ConfirmUI, GameFrame::BaseUI)
    ConfirmUI() { UINode = GameFrame::EUINode::UIPopup; }
    void InitializeLater() override;

private:
    Ptr<ConfirmDialogParam> param;
};

} // namespace Velmira2::UI::MainMenu
