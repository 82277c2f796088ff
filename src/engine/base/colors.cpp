/*
 * Parses a colour from hex digits or from a table of names, bringing both to one 32-bit RGBA form
 * before splitting it into floats from 0 to 1, and gives nullopt for anything else.
 */
#include "engine/base/colors.h"

#include "engine/base/numbers.h"

namespace Engine {

namespace {

struct Named {
    std::string_view name;
    uint32_t color;
};

constexpr Named Names[] = {
    {"aqua", 0x00ffff},      {"black", 0x000000},   {"blue", 0x0000ff},    {"brown", 0xa52a2a},  {"cyan", 0x00ffff},
    {"darkblue", 0x0000a0},  {"fuchsia", 0xff00ff}, {"gray", 0x808080},    {"green", 0x008000},  {"grey", 0x808080},
    {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},    {"magenta", 0xff00ff}, {"maroon", 0x800000}, {"navy", 0x000080},
    {"olive", 0x808000},     {"orange", 0xffa500},  {"pink", 0xffc0cb},    {"purple", 0x800080}, {"red", 0xff0000},
    {"silver", 0xc0c0c0},    {"teal", 0x008080},    {"white", 0xffffff},   {"yellow", 0xffff00},
};

Color FromBits(uint32_t rgba) {
    auto part = [&](int shift) { return float(rgba >> shift & 0xff) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

} // namespace

std::optional<Color> ParseColor(std::string_view text) {
    if (text.starts_with('#') && (text.size() == 7 || text.size() == 9)) {
        const auto bits = ToNumber<uint32_t>(text.substr(1), 16);
        if (!bits) return std::nullopt;
        // Six digits get an opaque alpha: "#ff8000" becomes 0xff8000ff, which is 1, about 0.5, 0
        // and 1 as floats.
        return FromBits(text.size() == 7 ? *bits << 8 | 0xff : *bits);
    }
    // Names must match exactly, so "Red" finds nothing, and neither does a "#" text of another
    // length.
    for (auto& named : Names) {
        if (named.name == text) return FromBits(named.color << 8 | 0xff);
    }
    return std::nullopt;
}

} // namespace Engine
