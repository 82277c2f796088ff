#include "play/makeup/touch/rotate.h"

#include "engine/system/time.h"

namespace Velmira2 {

DEFINE_TYPE(Rotate)

void Rotate::OnStart() { euler = sceneObject->Rotation().Euler(); }

void Rotate::OnUpdate() {
    euler.y += 100 * Time::Delta();
    sceneObject->SetRotation(Quat::FromEuler(euler));
}

} // namespace Velmira2
