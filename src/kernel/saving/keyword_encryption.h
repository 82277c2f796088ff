#pragma once
// Plain names of packaged folders and the names that the build gave them. The build may ship such a map; without one
// every name is itself.

#include "engine/scene/routine.h"

#include <string>

namespace GameFrame::KeywordEncryption {

std::string GetValue(const std::string& name);
Routine LoadKeywordMap();

} // namespace GameFrame::KeywordEncryption
