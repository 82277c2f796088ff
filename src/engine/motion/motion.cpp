/*
 * Enters the movers of tweens, animations and particles into the tween phase during static
 * initialization.
 */
#include "engine/motion/motion.h"

#include "engine/motion/tween_state.h"
#include "engine/system/frame.h"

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
