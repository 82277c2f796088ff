#pragma once
// A component without any work of its own: a scene may name it.

#include "engine/scene/component.h"

namespace GameFrame {

class TimerHelper : public Component {
public:
    SHARED_TYPE(TimerHelper, Component)
};

} // namespace GameFrame
