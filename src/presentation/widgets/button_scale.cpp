#include "presentation/widgets/button_scale.h"

#include "engine/widgets/widgets.h"

namespace GameFrame {

DEFINE_TYPE(ButtonScale)

void ButtonScale::RememberBase() {
    if (started) return;
    if (!tweenTarget) tweenTarget = sceneObject;
    // One that is hidden, or about to grow, has no scale of its own to go back to yet.
    const Vec3 scale = tweenTarget->LocalScale();
    if (scale.x == 0 || scale.y == 0) return;
    started = true;
    baseScale = scale;
}

void ButtonScale::OnPointerDown(PointerEvent&) {
    RefreshInteractable();
    if (!IsRepeating) OnPress(true);
}

void ButtonScale::OnPointerUp(PointerEvent&) {
    if (!IsRepeating) OnPress(false);
}

void ButtonScale::OnHover(bool isOver) {
    if (!IsEnabled() || !showHover || isPressed) return;
    RememberBase();
    Tweens::Scale(tweenTarget, isOver ? baseScale * hoverScale : baseScale, hoverDuration).SetEase(Ease::InOutQuad);
}

void ButtonScale::OnPress(bool pressed) {
    isPressed = pressed;
    if (!IsEnabled() || !showPressed) return;
    RememberBase();
    const Vec3 factor = pressed ? pressedScale : IsSelected() ? hoverScale : Vec3::One();
    Tweens::Scale(tweenTarget, baseScale * factor, pressedDuration).SetEase(Ease::InOutQuad);
}

void ButtonScale::LetGo() {
    if (isPressed) OnPress(false);
}

void ButtonScale::OnHold() {
    if (!IsRepeating || pulse.IsActive()) return;
    RememberBase();
    auto to = [this](Vec3 scale) { return Tweens::Scale(tweenTarget, scale, 0.05f).SetEase(Ease::InOutQuad); };
    pulse = Sequence().Append(to(pressedScale)).Append(to(hoverScale));
}

void ButtonScale::RefreshInteractable() {
    if (const auto button = sceneObject->GetComponent<Selectable>()) showPressed = button->IsInteractable();
}

bool ButtonScale::IsSelected() const {
    const auto events = EventSystem::Current();
    return events && events->selected == sceneObject;
}

} // namespace GameFrame
