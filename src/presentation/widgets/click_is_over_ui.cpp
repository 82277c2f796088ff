#include "presentation/widgets/click_is_over_ui.h"

#include "engine/widgets/gui.h"
#include "engine/widgets/pointer.h"

namespace GameFrame {

ClickIsOverUI& ClickIsOverUI::Instance() {
    static auto& instance = *new ClickIsOverUI;
    return instance;
}

// What can be painted and cut are colliders: they don't count.

bool ClickIsOverUI::IsPointerOverUIObject(Vec2 screen) const {
    const auto events = EventSystem::Current();
    return !events || Gui::Covers(screen) || std::ranges::any_of(events->HitAll(screen), &PointerHit::isGraphic);
}

bool ClickIsOverUI::IsPointerOverUIObject(Ref<Canvas> canvas, Vec2 screen) const {
    const auto events = EventSystem::Current();
    return events && std::ranges::any_of(events->HitAll(screen), [&](const PointerHit& hit) {
               return hit.isGraphic && hit.object->GetComponentAbove<Canvas>() == canvas;
           });
}

} // namespace GameFrame
