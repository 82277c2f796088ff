#include "presentation/screens/pointing_hand.h"

#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"

namespace GameFrame {

DEFINE_TYPE(PointingHand)

namespace {

bool IsBelowDialog(const SceneObject& hand) {
    const auto module = GameFrameEntry::HaveModule<UIModule>();
    if (!module) return false;
    bool isLater = false;
    for (auto& [name, screen] : module->UIList()) {
        if (isLater && (screen->UINode == EUINode::UIWindow || screen->UINode == EUINode::UIPopup)) return true;
        isLater |= screen->gameObject && hand.IsBelow(*screen->gameObject);
    }
    return false;
}

} // namespace

void PointingHand::OnUpdate() {
    const bool isAwake = !IsBelowDialog(*sceneObject);
    for (int i = 0; i < sceneObject->ChildCount(); ++i) sceneObject->Child(i)->SetActive(isAwake);
}

} // namespace GameFrame
