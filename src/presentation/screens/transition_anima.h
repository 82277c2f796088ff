#pragma once
// A black cover over everything, for the change of scenes. It takes all input while it is there.

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"

namespace GameFrame {

enum class TransitionAnimaType { None, Show, Hide };

class TransitionAnima : public Component {
public:
    SHARED_TYPE(TransitionAnima, Component)
    static Ref<TransitionAnima> I(); // made when it is first needed, and again when its object was destroyed
    static TransitionAnimaType State() { return state; }

    // Uncovers, or covers, the view in half a second. When that was asked for last anyway, onDone comes at once.
    void Show(Action onDone = nullptr) { Ask(TransitionAnimaType::Show, std::move(onDone)); }
    void Hide(Action onDone = nullptr);

    void OnUpdate() override; // uncovers the first screen of the next scene

private:
    static Ref<TransitionAnima> CreateView();
    void Ask(TransitionAnimaType wanted, Action onDone);
    void PlayTransition(bool show, Action onDone);
    void Cover(bool isCovering);

    static inline TransitionAnimaType state = TransitionAnimaType::None;
    Ref<Image> image;
    Ref<SceneObject> oldScene; // goes with the scene that was covered
};

} // namespace GameFrame
