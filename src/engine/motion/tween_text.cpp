// Text that is typed in letter by letter.

#include "engine/motion/tween_state.h"
#include "engine/text/text.h"

namespace Engine {

namespace {

// The length of the tag that begins here; 0 when it is no tag.
size_t TagAt(std::string_view text) {
    const size_t end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return 0;
    std::string_view name = text.substr(1, end - 1);
    if (name.starts_with('/')) name.remove_prefix(1);
    name = name.substr(0, name.find('='));
    for (auto known : {"b", "color", "size"}) {
        if (name == known) return end + 1;
    }
    return 0;
}

size_t LetterAt(std::string_view text) {
    size_t length = 1;
    while (length < text.size() && (text[length] & 0xC0) == 0x80) ++length;
    return length;
}

// The first letters, with every tag of the text, so that what is open is closed again.
std::string Typed(std::string_view text, size_t letters, bool isRich) {
    std::string typed;
    while (!text.empty()) {
        const size_t tag = isRich ? TagAt(text) : 0;
        const size_t length = tag ? tag : LetterAt(text);
        if (tag || letters > 0) typed += text.substr(0, length);
        if (!tag && letters > 0) --letters;
        text.remove_prefix(length);
    }
    return typed;
}

size_t CountLetters(std::string_view text, bool isRich) {
    size_t letters = 0;
    while (!text.empty()) {
        const size_t tag = isRich ? TagAt(text) : 0;
        letters += !tag;
        text.remove_prefix(tag ? tag : LetterAt(text));
    }
    return letters;
}

} // namespace

Tween Tweens::Type(Ref<Text> label, std::string text, float seconds) {
    auto show = [label, text = std::move(text)](float part) {
        if (part >= 1) {
            label->text = text;
            return;
        }
        const auto letters = size_t(std::max(part, 0.0f) * float(CountLetters(text, label->isRich)));
        label->text = Typed(text, letters, label->isRich);
    };
    return Make<float>(
        Ref<Object>(label), [] { return 0.0f; }, show, 1, seconds);
}

} // namespace Engine
