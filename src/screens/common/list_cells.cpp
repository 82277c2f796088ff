#include "screens/common/list_cells.h"

#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

Tween AppearInTurn(Ref<SceneObject> cell, int place) {
    constexpr int Together = 8; // nobody waits for what lies further down
    cell->SetLocalScale({0, 0, 0});
    return Tweens::Scale(cell, 1, 0.3f).SetEase(Ease::OutBack).SetDelay(0.05f * float(std::min(place, Together)));
}

Routines::Wait UntilShown(Ref<Image> image, const std::string& sprite) {
    return Until([=] { return !image || (image->sprite && image->sprite->name == sprite); });
}

} // namespace Velmira2::UI::MainMenu
