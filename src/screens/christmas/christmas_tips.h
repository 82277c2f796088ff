#pragma once
// Four small windows around the Christmas activity: its rules, why a material is locked, the offer to send a look in,
// and the daily invitation.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class ChristmasTip : public GameFrame::BaseUI {
public:
    ENGINE_TYPE_INFO(ChristmasTip, GameFrame::BaseUI)
    const Type& GetType() const override { return TypeInfo(); }
    ChristmasTip();

protected:
    void CloseWith(const std::string& button); // with its click sound
};

class ChristmasActivityTipUI : public ChristmasTip {
public:
    SHARED_TYPE(ChristmasActivityTipUI, ChristmasTip)
    void InitializeLater() override;

private:
    void FillRuleTexts();
};

class ChristmasMainTipUI : public ChristmasTip {
public:
    SHARED_TYPE(ChristmasMainTipUI, ChristmasTip)
    void Refresh() override { CloseWith("BtnBack"); }
};

class ChristmasOverTipUI : public ChristmasTip {
public:
    SHARED_TYPE(ChristmasOverTipUI, ChristmasTip)
    void InitializeLater() override;

private:
    void UploadAndOpenActivity();
};

class ChristmasTipsUI : public ChristmasTip {
public:
    SHARED_TYPE(ChristmasTipsUI, ChristmasTip)
    void InitializeLater() override;

private:
    void NotTodayClick();
    void OpenActivity();
};

} // namespace Velmira2::UI::MainMenu
