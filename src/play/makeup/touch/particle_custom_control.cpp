#include "play/makeup/touch/particle_custom_control.h"

#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2 {

using GameFrame::MsgDispatcher;

DEFINE_TYPE(ParticleCustomControl)

void ParticleCustomControl::OnCreate() {
    if (_particleSystem) _particleSystem->playOnCreate = _particleSystem->loop = false;
}

void ParticleCustomControl::OnStart() {
    MsgDispatcher::AddEventListener(GameEvent::ParticalSystem_Emit_Custom_Num,
                                    On<&ParticleCustomControl::OnEmitCustomNum>(this));
}

void ParticleCustomControl::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GameEvent::ParticalSystem_Emit_Custom_Num,
                                       On<&ParticleCustomControl::OnEmitCustomNum>(this));
}

void ParticleCustomControl::OnEmitCustomNum(const Args& arguments) {
    if (_particleSystem) _particleSystem->Emit(arguments.Get<int>(0));
}

} // namespace Velmira2
