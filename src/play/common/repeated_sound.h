#pragma once
// A sound that goes on as long as a brush is at work: played again and again until it is stopped.

#include "engine/motion/tween.h"

namespace Velmira2 {

class RepeatedSound {
public:
    ~RepeatedSound() { Stop(); }
    void Start(int audioId); // its row in the audio table says how soon it is repeated; without one it is silent
    void Stop() { repetition.Kill(); }

private:
    Sequence repetition;
};

} // namespace Velmira2
