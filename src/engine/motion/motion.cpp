#include "engine/motion.h"

#include "engine/frame.h"
#include "engine/tween_state.h"

namespace Engine {

namespace {
const bool isInFrame = [] {
    InPhase(Phase::Tweens, Tweens::Run);
    InPhase(Phase::Tweens, MoveAnimations);
    InPhase(Phase::Tweens, MoveParticles);
    return true;
}();
}

} // namespace Engine
