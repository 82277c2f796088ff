#pragma once
// Sizes and times of files, to see at once that nothing has changed.

#include "files.h"

#include <vector>

namespace Pack {

std::string Stamps(const std::vector<fs::path>& folders);

} // namespace Pack
