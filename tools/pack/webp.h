#pragma once
// Pictures as the game reads them: every pixel as it was drawn.

#include "picture.h"

namespace Pack {

std::string ToWebP(const Picture& picture);

} // namespace Pack
