#include "play/manicure/pop_in.h"

#include "engine/motion/tween.h"

namespace Velmira2::UI::MainMenu {

void PopIn(Ref<SceneObject> cell, int place) {
    Tweens::KillScale(cell);
    cell->SetLocalScale({0, 0, 0});
    Tweens::Scale(cell, 1, 0.5f).SetDelay(0.1f * float(place)).SetEase(Ease::OutBack);
}

void ShakeHead(Ref<SceneObject> picture) {
    Tweens::KillAll(picture, true); // the last shake ends where it began
    Tweens::Shake(picture, 0.4f, 12);
}

} // namespace Velmira2::UI::MainMenu
