#pragma once
// The device that makes sounds heard. It may go, as headphones do, or the service behind it; then the game is silent
// until there is one again.

#include "engine/sound/audio.h"

namespace Engine {

OnDevice MakeBuffer(int format, const std::vector<char>& samples, int rate); // on any thread
void DeleteBuffer(OnDevice buffer);

} // namespace Engine
