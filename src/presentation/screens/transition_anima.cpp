#include "presentation/screens/transition_anima.h"

#include "engine/drawing/canvas.h"
#include "engine/motion/tween.h"
#include "engine/widgets/pointer.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"

namespace GameFrame {

DEFINE_TYPE(TransitionAnima)

Ref<TransitionAnima> TransitionAnima::I() {
    static auto& instance = *new Ref<TransitionAnima>;
    if (!instance) instance = CreateView();
    return instance;
}

Ref<TransitionAnima> TransitionAnima::CreateView() {
    state = TransitionAnimaType::None;
    auto view = SceneObject::Create("TransitionAnimaView");
    view->SurviveSceneLoads();
    auto canvas = view->AddComponent<Canvas>();
    canvas->isOverlay = true;
    canvas->sortingOrder = 9999;
    view->AddComponent<Raycaster>(); // without one here nothing below takes input
    auto transition = view->AddComponent<TransitionAnima>();

    auto cover = SceneObject::Create("imgObj", view);
    cover->SetActive(false);
    cover->UseRect();
    cover->SetAnchoredPosition({0, 0});
    cover->SetSizeDelta({4000, 4000});
    transition->image = cover->AddComponent<Image>();
    transition->image->color = Color::Clear();
    cover->SetActive(true);
    return transition;
}

void TransitionAnima::Hide(Action onDone) {
    if (!oldScene) oldScene = SceneObject::Create("CoveredScene");
    Ask(TransitionAnimaType::Hide, std::move(onDone));
}

void TransitionAnima::OnUpdate() {
    if (state != TransitionAnimaType::Hide || oldScene) return;
    const auto module = GameFrameEntry::HaveModule<UIModule>();
    if (!module) return;
    for (auto& [name, screen] : module->UIList()) {
        if (screen->gameObject) return Show();
    }
}

void TransitionAnima::Ask(TransitionAnimaType wanted, Action onDone) {
    if (std::exchange(state, wanted) != wanted)
        PlayTransition(wanted == TransitionAnimaType::Show, std::move(onDone));
    else if (onDone)
        onDone();
}

void TransitionAnima::PlayTransition(bool show, Action onDone) {
    Cover(true);
    image->color = {0, 0, 0, show ? 1.0f : 0.0f};
    Tweens::ColorTo(image, {0, 0, 0, show ? 0.0f : 1.0f}, 0.5f).SetUnscaled().OnComplete([this, show, onDone] {
        if (onDone) onDone();
        if (show && state == TransitionAnimaType::Show) Cover(false); // a hide may have begun since
    });
}

void TransitionAnima::Cover(bool isCovering) {
    image->SetEnabled(isCovering);
    image->raycast = isCovering;
}

} // namespace GameFrame
