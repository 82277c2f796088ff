#pragma once
// Plays a score: all its notes in one room.

#include "synth_score.h"

namespace Synth {

struct Sound {
    Samples left, right;
};

Sound Play(const Score& score);

} // namespace Synth
