#pragma once
// The finger that plays. It came down on the picture, not on a widget, or left the strip of buttons at the top; until
// it lifts, no other finger and no palm counts. Only one that lies still, as the hand that holds the tablet, gives way.
// Whatever follows a finger asks here, so that the paint never goes where the tool doesn't.

#include "engine/base/delegate.h"
#include "engine/base/math.h"

#include <optional>

namespace Velmira2 {

class LeadingFinger {
public:
    static std::optional<Vec2> Position(); // pixels, as it is told; nothing when none is down
    static std::optional<Vec2> Touch();    // where it truly is

    // With its place in pixels, in each frame before the components' calls: when it has come down, while it stays, and
    // once it has lifted or was taken away.
    static inline Listeners<float, float> onBegin, onStay, onEnd;

    // Until it lifts, it is told as if it were so many pixels aside: for a tool that is held differently.
    static void Shift(Vec2 pixels);

    // From a listener of onBegin that has no use for it: the next finger may lead.
    static void Decline();

    static constexpr float TopStrip = 300; // canvas units
    static constexpr float RestTime = 2;   // seconds until a newer finger may take its place
};

} // namespace Velmira2
