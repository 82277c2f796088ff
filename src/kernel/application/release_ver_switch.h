#pragma once
// Hides a scene object that is only for test builds.

#include "engine/scene/component.h"

namespace GameFrame {

class ReleaseVerSwitch : public Component {
public:
    SHARED_TYPE(ReleaseVerSwitch, Component)
    void OnStart() override;
};

} // namespace GameFrame
