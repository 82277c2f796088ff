#pragma once
// The tags in a text.

#include "engine/text/text.h"

#include <optional>

namespace Engine {

struct Letter {
    char32_t code = 0;
    int place = 0;  // in UTF-16 units of the whole text, tags included
    float size = 1; // of the style's font size
    bool isBold = false;
    std::optional<Color> color;
};

// Tags that aren't known or never end are letters like others.
std::vector<Letter> ReadLetters(std::string_view utf8, const TextStyle& style);

} // namespace Engine
