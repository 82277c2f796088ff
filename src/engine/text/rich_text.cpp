#include "engine/text/rich_text.h"

#include "engine/base/colors.h"
#include "engine/base/numbers.h"

#include <unicode/utf8.h>

namespace Engine {

namespace {

// What the open tags say, the innermost last.
struct Tags {
    struct Open {
        std::string_view name;
        float size;
        bool isBold;
        std::optional<Color> color;
    };
    std::vector<Open> open;
    float baseSize;

    Open Now() const { return open.empty() ? Open{"", 1, false, std::nullopt} : open.back(); }

    // Whether it was a tag.
    bool Take(std::string_view tag) {
        if (tag.starts_with('/')) {
            if (open.empty() || open.back().name != tag.substr(1)) return false;
            open.pop_back();
            return true;
        }
        const auto equals = tag.find('=');
        const auto name = tag.substr(0, equals);
        auto value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        Open next = Now();
        next.name = name;
        if (name == "b" && equals == tag.npos) {
            next.isBold = true;
        } else if (name == "color" && ParseColor(value)) {
            next.color = ParseColor(value);
        } else if (auto size = ToNumber<float>(value); name == "size" && size && *size > 0 && baseSize > 0) {
            next.size = *size / baseSize;
        } else {
            return false;
        }
        open.push_back(next);
        return true;
    }
};

} // namespace

std::vector<Letter> ReadLetters(std::string_view utf8, const TextStyle& style) {
    std::vector<Letter> letters;
    Tags tags{{}, style.fontSize};
    int place = 0;
    const auto size = int32_t(utf8.size());
    for (int32_t i = 0; i < size;) {
        if (style.isRich && utf8[size_t(i)] == '<') {
            const auto end = utf8.find('>', size_t(i));
            if (end != utf8.npos && tags.Take(utf8.substr(size_t(i) + 1, end - size_t(i) - 1))) {
                place += int(end) + 1 - i;
                i = int32_t(end) + 1;
                continue;
            }
        }
        UChar32 code = 0;
        U8_NEXT_OR_FFFD(reinterpret_cast<const uint8_t*>(utf8.data()), i, size, code);
        const auto now = tags.Now();
        if (code != '\r') letters.push_back({char32_t(code), place, now.size, now.isBold, now.color});
        place += code > 0xffff ? 2 : 1;
    }
    return letters;
}

} // namespace Engine
