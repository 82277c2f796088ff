#pragma once
// A hand that shows what to press. While a dialog lies above its screen it rests: no finger reaches that now.

#include "engine/scene/component.h"

namespace GameFrame {

class PointingHand : public Component {
public:
    SHARED_TYPE(PointingHand, Component)
    void OnUpdate() override; // what lies below its object is the hand
};

} // namespace GameFrame
