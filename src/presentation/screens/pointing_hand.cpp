#include "presentation/screens/pointing_hand.h"

#include "engine/motion/rest.h"

namespace GameFrame {

DEFINE_TYPE(PointingHand)

void PointingHand::OnUpdate() {
    const bool isAwake = !IsAtRest(*sceneObject);
    for (int i = 0; i < sceneObject->ChildCount(); ++i) sceneObject->Child(i)->SetActive(isAwake);
}

} // namespace GameFrame
