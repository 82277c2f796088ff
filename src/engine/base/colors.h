#pragma once
// Colours as texts write them.

#include "engine/base/math.h"

#include <optional>
#include <string_view>

namespace Engine {

// "#RRGGBB", "#RRGGBBAA" or an English name
std::optional<Color> ParseColor(std::string_view text);

} // namespace Engine
