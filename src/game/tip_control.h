#pragma once
// Short notices that float up over the current screen: TipControl::I()->ShowTip("Tips.Saved").

#include "engine/scene_object.h"
#include "kernel/control_base.h"

namespace Velmira2 {

enum class TipAnima { TipAnima_None = 1, TipAnima_Scale, TipAnima_ScaleX, TipAnima_ScaleY, TipAnima_Alpha };
enum class ShowUIType { ShowIn = 1, ShowOut };

// What the screen of the tips, TipTextUI, offers.
class TipScreen {
public:
    virtual ~TipScreen() = default;
    virtual void PushTip(const std::string& languageKey) = 0;
};

class TipControl : public GameFrame::ControlBase<TipControl> {
public:
    SHARED_TYPE(TipControl, GameFrame::IControl)
    static constexpr TipAnima DefaultTipAnima = TipAnima::TipAnima_Alpha; // in which the screen is opened
    static constexpr float animaInTime = 0.3f, stayTime = 2.5f;
    static constexpr int tipMaxCount = 3; // one more, and the oldest goes

    void ShowTip(const std::string& languageKey);
    void PlayTipAnima(Ref<SceneObject> target, TipAnima kind, ShowUIType direction, float seconds);
    void OnDispose() override { ForgetInstance(); }
};

} // namespace Velmira2
