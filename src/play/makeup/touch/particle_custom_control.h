#pragma once
// Particles that come only when they are asked for, as many as the event says.

#include "engine/base/value.h"
#include "engine/motion/particles.h"

namespace Velmira2 {

class ParticleCustomControl : public Component {
public:
    SHARED_TYPE(ParticleCustomControl, Component, _particleSystem)
    Ref<ParticleSystem> _particleSystem;
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnEmitCustomNum(const Args& arguments);
};

} // namespace Velmira2
