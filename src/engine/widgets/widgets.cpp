#include "engine/widgets/widgets.h"

namespace Engine {

// Selectable

bool Selectable::IsInteractable() const {
    if (!interactable) return false;
    for (Ref<SceneObject> at = sceneObject; at; at = at->Parent()) {
        const auto group = at->GetComponent<CanvasGroup>();
        if (group && group->IsEnabled() && !group->interactable) return false;
    }
    return true;
}

void Selectable::OnPointerDown(PointerEvent&) {
    const auto system = EventSystem::Current();
    if (system && IsInteractable()) system->Select(sceneObject);
}

void Selectable::OnLateUpdate() {
    Show();
    if (!target || disabledColor == Color::White()) return;
    const bool isDisabled = !IsInteractable();
    if (isDisabled == isShownDisabled) return;
    isShownDisabled = isDisabled;
    if (isDisabled) {
        enabledColor = target->color;
        target->color = enabledColor * disabledColor;
    } else if (target->color == enabledColor * disabledColor) { // else somebody has coloured it anew
        target->color = enabledColor;
    }
}

// Button

void Button::OnPointerClick(PointerEvent&) { Press(); }

void Button::Press() {
    if (IsActiveAndEnabled() && IsInteractable()) onClick();
}

// Toggle

void Toggle::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) SetOn(!isOn);
}

void Toggle::SetOn(bool on) {
    if (isOn == on) return;
    isOn = on;
    Show();
    onValueChanged(on);
}

void Toggle::Show() {
    if (mark) mark->fadedAlpha = isOn ? 1 : 0;
}

// Slider

void Slider::SetValue(float to) {
    to = std::clamp(to, std::min(minValue, maxValue), std::max(minValue, maxValue));
    if (value == to) return;
    value = to;
    Show();
    onValueChanged(value);
}

void Slider::Show() {
    const float part = maxValue == minValue ? 0 : std::clamp((value - minValue) / (maxValue - minValue), 0.f, 1.f);
    if (fillRect) fillRect->SetAnchors({0, fillRect->AnchorMin().y}, {part, fillRect->AnchorMax().y});
    if (handleRect) handleRect->SetAnchors({part, handleRect->AnchorMin().y}, {part, handleRect->AnchorMax().y});
}

void Slider::Follow(Vec2 screen) {
    const auto camera = PointerCamera(*sceneObject);
    if (!camera || !IsInteractable()) return;
    const auto part = handleRect ? handleRect : fillRect;
    const SceneObject& track = part && part->Parent() ? *part->Parent() : *sceneObject;
    const Rect area = track.GetRect();
    if (area.width <= 0) return;
    SetValue(Lerp(minValue, maxValue, (camera->ScreenToLocal(track, screen).x - area.x) / area.width));
}

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    Follow(event.position);
}

void Slider::OnDrag(PointerEvent& event) { Follow(event.position); }

// Dropdown

void Dropdown::OnPointerClick(PointerEvent&) {
    if (IsInteractable() && !options.empty()) SetValue((value + 1) % int(options.size()));
}

void Dropdown::SetValue(int to) {
    to = std::clamp(to, 0, std::max(0, int(options.size()) - 1));
    if (value == to) return;
    value = to;
    Show();
    onValueChanged(value);
}

void Dropdown::Show() {
    const bool isThere = value >= 0 && value < int(options.size());
    if (caption && isThere && caption->text != options[value]) caption->text = options[value];
}

} // namespace Engine
