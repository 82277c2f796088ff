#pragma once
// What happens in a frame, and in which order. Parts of the engine take their place by adding a step to a phase.

#include <functional>

namespace Engine {

enum class Phase {
    Input,
    Scenes,   // those that are ready become active
    Requests, // what has come from the web
    Loads,    // finished loads answer
    Messages, // of the host
    Start,    // first-frame calls of components
    Pointer,  // pointer events
    Fixed,    // fixed steps
    Update,   // per-frame calls
    Routines,
    Tweens, // tweens, animation, particles
    Late,   // late calls
    Layout,
    Draw,
    Gui,
    EndOfFrame, // end-of-frame waits, in the order they were made; also in frames that are not drawn
    Destruction,
    Count
};

// Runs in every frame from now on, behind the phase's earlier steps.
void InPhase(Phase phase, std::function<void()> step);
// Moves the clocks by the unscaled seconds and runs one frame.
void RunFrame(double seconds);

} // namespace Engine
