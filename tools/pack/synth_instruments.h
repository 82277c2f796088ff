#pragma once
// The instruments that scores call by name.

#include "synth_voice.h"

#include <map>
#include <string>

namespace Synth {

const std::map<std::string, Voice>& Instruments();

} // namespace Synth
