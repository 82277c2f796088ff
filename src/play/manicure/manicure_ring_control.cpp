#include "play/manicure/manicure_ring_control.h"

#include "engine/motion/tween.h"
#include "engine/scene/layers.h"
#include "engine/system/random.h"
#include "engine/widgets/collider.h"
#include "game/play/game_helper.h"

namespace Velmira2 {

using namespace ManicureGameEvent;

DEFINE_TYPE(ManicureRingControl)

void ManicureRingControl::SetParams(Ref<SceneObject> preview, Ref<SceneObject> location,
                                    const ManicureItemConfig& row) {
    previewRing = preview;
    binding = location;
    lastBinding = nullptr;
    texturePath = "Manicure/ring" + std::to_string(row.TextureIndex) + ".png";
    UPDATE_MANICURE_RING.Send(Ref<ManicureRingControl>(this));
}

void ManicureRingControl::OnPointerDown(PointerEvent& event) {
    if (isFixed || finger || !binding) return;
    finger = event.finger;
    lastBinding = binding;
    sceneObject->SetParent(binding->Parent(), true);
    Tweens::KillAll(sceneObject);
    Tweens::Rotate(sceneObject, binding->LocalEuler(), 0.1f).SetEase(Ease::Linear);
    // A hop aside: it has been chosen.
    const Vec3 aside{float(Random::Range(-15, 15)), float(Random::Range(-15, 15)), 0};
    Tweens::MoveLocal(sceneObject, binding->LocalPosition() + aside, 0.1f).SetEase(Ease::Linear);
    SELECT_MANICURE_RING.Send(Ref<ManicureRingControl>(this));
}

void ManicureRingControl::OnDrag(PointerEvent& event) {
    if (finger == event.finger) Follow(event.position);
}

void ManicureRingControl::Follow(Vec2 screen) {
    Tweens::KillAll(sceneObject);
    const Vec2 place = GameHelper::ScreenPosToLocalPos(sceneObject->Parent(), screen);
    sceneObject->SetLocalPosition({place.x, place.y, 0});
    const auto over = Pick(*PointerCamera(*sceneObject), screen, Layers::Named("ManicureRingRect"));
    const auto location = over ? over->sceneObject->Parent() : nullptr;
    binding = location && !location->ChildAt(WornRing) ? location : nullptr;
    previewRing->SetActive(bool(binding));
    if (!binding) return;
    previewRing->SetLocalPosition(binding->LocalPosition());
    previewRing->SetRotation(binding->Rotation());
}

void ManicureRingControl::OnPointerUp(PointerEvent& event) {
    if (finger != event.finger) return;
    const bool wasPaused = !event.mayClick; // nobody let go
    if (wasPaused && !binding && !lastBinding->ChildAt(WornRing)) binding = lastBinding;
    LetGo();
}

void ManicureRingControl::LetGo() {
    finger.reset();
    previewRing->SetActive(false);
    Tweens::KillAll(sceneObject);
    if (binding) {
        sceneObject->SetParent(binding, true);
        Tweens::MoveLocal(sceneObject, {}, 0.1f).SetEase(Ease::Linear);
        Tweens::Rotate(sceneObject, {}, 0.1f).SetEase(Ease::Linear);
    } else {
        Tweens::MoveLocalY(sceneObject, -2000, 1).OnComplete([ring = sceneObject] { SceneObject::Destroy(ring); });
    }
    UPDATE_MANICURE_RING.Send(Ref<ManicureRingControl>(this));
}

void ManicureRingControl::Fix() {
    if (finger) LetGo();
    isFixed = true;
}

} // namespace Velmira2
