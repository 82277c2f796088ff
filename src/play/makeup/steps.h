#pragma once
// The small steps of a make-up, one row each: who plays it, what a touch does in it, and the frame around what is
// painted.

#include "game/progress/step_list.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

struct StepPlay {
    using Action = void (*)(MainUI&);

    // What a touch does, beside taking the tool along.
    struct Touch {
        bool isWorking = false; // the tool plays "Loop"
        int sound = 0;
        bool isSoundRepeated = false;
        bool eyesFollow = false;
        const char* mood = nullptr; // what she feels when it comes
    };
    struct Frame {
        const char* outline;
        const char* place = nullptr; // a part of the customer; none: the painted one
        bool isMirrored = false;     // on the left
        const char* rightPlace = nullptr;
        float height = 1; // a part of the outline's own
    };

    Step step;
    Action start;
    Action startRight = nullptr, finishLeft = nullptr, finishRight = nullptr; // of what has two sides
    std::optional<Touch> touch = {};                                          // none: no tool follows the finger
    std::optional<Frame> frame = {};
};

const StepPlay* FindStep(Step step); // null for clothes, which are chosen in any order
const StepPlay* StepInPlay();

} // namespace Velmira2::UI::MainMenu
