#pragma once
// Short notices that float up over the current screen: TipControl::I()->ShowTip("Tips.Saved").

#include "engine/scene/scene_object.h"
#include "kernel/modules/control_base.h"

namespace Velmira2 {

enum class TipAnima { TipAnima_None = 1, TipAnima_Scale, TipAnima_ScaleX, TipAnima_ScaleY, TipAnima_Alpha };
enum class ShowUIType { ShowIn = 1, ShowOut };
enum class TipPlace { Above, Middle }; // the second where the player looks at the screen's upper part

// What the screen of the tips, TipTextUI, offers.
class TipScreen {
public:
    virtual ~TipScreen() = default;
    virtual void PushTip(const std::string& languageKey, TipPlace place) = 0;
};

class TipControl : public GameFrame::ControlBase<TipControl> {
public:
    SHARED_TYPE(TipControl, GameFrame::IControl)
    static constexpr TipAnima DefaultTipAnima = TipAnima::TipAnima_Alpha; // in which the screen is opened
    static constexpr float animaInTime = 0.3f, animaOutTime = 0.3f, stayTime = 2.5f;
    static constexpr int tipMaxCount = 3; // one more, and the oldest goes

    void ShowTip(const std::string& languageKey, TipPlace place = TipPlace::Above);
    void PlayTipAnima(Ref<SceneObject> target, TipAnima kind, ShowUIType direction, float seconds);
    void CloseTips() {} // each goes by itself
    void OnDispose() override { ForgetInstance(); }

    // A value, or for a Ptr another object of its class with the same field values; what these refer to is shared.
    template <class T> static T DeepCopyByReflection(const T& source) {
        if constexpr (Types::IsPtr<T>::value) {
            if (!source) return nullptr;
            const auto copy = Make<typename Types::IsPtr<T>::Target>(source->GetType());
            for (auto* field : source->GetType().AllFields()) {
                if (copy && field->shape->copy) field->shape->copy(field->in(copy.Get()), field->in(source.Get()));
            }
            return copy;
        } else {
            return source;
        }
    }
};

} // namespace Velmira2
