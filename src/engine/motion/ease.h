#pragma once
// How a value gets from its start to its end.

namespace Engine {

enum class Ease {
    Default,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InBounce,
    OutBounce
}; // Default is OutQuad

// The way done after a part of the time; exactly 0 and 1 at its ends.
float Eased(Ease ease, float time);

} // namespace Engine
