#pragma once
// The short notices above every other screen: each new one lifts those before it. Opened by the first tip, it stays.

#include "engine/text/text.h"
#include "game/base/tip_control.h"
#include "presentation/screens/base_ui.h"

#include <deque>

namespace Velmira2::UI::MainMenu {

class TipTextUI : public GameFrame::BaseUI, public TipScreen {
public:
    SHARED_TYPE(TipTextUI, GameFrame::BaseUI)
    TipTextUI() { UINode = GameFrame::EUINode::UITip; }
    void InitializeLater() override;
    void PushTip(const std::string& languageKey, TipPlace place = TipPlace::Above) override;

private:
    static constexpr float hideDelay = 0.1f; // from the begin of its disappearance to its end
    void AddTipToQueue(Ref<SceneObject> tip);
    void LiftOlderTips();
    Routine TipShowRoutine(Ref<SceneObject> tip);
    Routine TipHideRoutine(Ref<SceneObject> tip);
    void PlayTipHide(Ref<SceneObject> tip);

    TipAnima inAnima{}, outAnima{};
    std::deque<Ref<SceneObject>> tipQueue; // the oldest first, without those that are leaving
    Ref<SceneObject> tipTemplate;
    float above = 0; // its height in the layout
};

} // namespace Velmira2::UI::MainMenu
