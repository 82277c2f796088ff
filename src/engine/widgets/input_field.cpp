#include "engine/widgets/input.h"
#include "engine/widgets/widgets.h"

namespace Engine {

namespace {

bool IsContinuation(char byte) { return (byte & 0xC0) == 0x80; } // of a character of several bytes

// At most that many characters; 0: all.
std::string Limited(const std::string& text, int limit) {
    int count = 0;
    for (size_t i = 0; limit > 0 && i < text.size(); ++i) {
        if (!IsContinuation(text[i]) && ++count > limit) return text.substr(0, i);
    }
    return text;
}

} // namespace

void InputField::SetText(const std::string& to) {
    const std::string limited = Limited(to, characterLimit);
    if (limited == text) return;
    text = limited;
    Show();
    onValueChanged(text);
}

void InputField::Show() {
    if (textComponent && textComponent->text != text) textComponent->text = text;
    if (placeholder) placeholder->fadedAlpha = text.empty() ? 1 : 0;
}

void InputField::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) isEditing = true;
}

void InputField::OnSelect() { isEditing = true; }

void InputField::OnDeselect() {
    if (std::exchange(isEditing, false)) onEndEdit(text);
}

void InputField::OnUpdate() {
    if (!isEditing) return;
    std::string now = text + Input::TypedText();
    for (auto& key : Input::KeyEvents()) {
        if (!key.isDown || key.code != int(KeyCode::Backspace)) continue;
        while (!now.empty() && IsContinuation(now.back())) now.pop_back();
        if (!now.empty()) now.pop_back();
    }
    SetText(now);
    if (Input::WentKeyDown(int(KeyCode::Enter))) OnDeselect();
}

} // namespace Engine
