#include "play/manicure/manicure_finger_clone_control.h"

#include "engine/scene/layers.h"
#include "engine/system/time.h"
#include "engine/widgets/collider.h"
#include "game/play/game_helper.h"
#include "play/manicure/manicure_game_control.h"

namespace Velmira2 {

DEFINE_TYPE(ManicureFingerCloneControl)

namespace {
constexpr float HoldTime = 0.3f, QuietTime = 0.2f; // seconds
constexpr float Lift = 15;                         // above the finger that drags it
} // namespace

void ManicureFingerCloneControl::SetCanTouch(bool can) {
    canTouch = can;
    if (!can) Forget();
}

void ManicureFingerCloneControl::OnPointerDown(PointerEvent& event) {
    if (!canTouch || finger || sinceReleaseTime < QuietTime) return;
    finger = event.finger;
    holdTime = 0;
    isCarriedAway = false;
}

Ref<SceneObject> ManicureFingerCloneControl::FingerAt(Vec2 screen) const {
    const auto over = Pick(*PointerCamera(*sceneObject), screen, Layers::Named("ManicureFingerRect"));
    return over ? over->sceneObject : nullptr;
}

void ManicureFingerCloneControl::OnUpdate() {
    sinceReleaseTime += Time::Delta();
    if (!finger || isDragging) return;
    holdTime += Time::Delta();
    if (holdTime >= HoldTime && ManicureGameControl::I()->HasNail(fingerIndex)) CreateDragClone();
}

void ManicureFingerCloneControl::CreateDragClone() {
    isDragging = true;
    const auto panel = sceneObject;
    cloneTransform = SceneObject::Copy(panel, cloneParentNode);
    SceneObject::Destroy(cloneTransform->GetComponent<ManicureFingerCloneControl>());
    if (const auto circle = cloneTransform->ChildAt("ImgCircle")) circle->SetActive(false);
    cloneTransform->SetLocalPosition({});
    cloneTransform->SetLocalScale({1, 1, 1});
    cloneTransform->SetLocalEuler({});
    GameHelper::SetNodeTransparency(cloneTransform, 0.5f, true);
    cloneParentNode->SetRotation(panel->Rotation());
    cloneParentNode->SetLocalScale(panel->LocalScale());
    cloneParentNode->SetPosition(panel->Position());
    cloneParentNode->SetLocalPosition(cloneParentNode->LocalPosition() + Vec3(0, Lift, 0));
}

void ManicureFingerCloneControl::OnDrag(PointerEvent& event) {
    if (!isDragging || finger != event.finger) return;
    const Vec2 place = GameHelper::ScreenPosToLocalPos(cloneParentNode->Parent(), event.position + Vec2(0, Lift));
    cloneParentNode->SetLocalPosition({place.x, place.y, 0});
    moveFingerRectRoot = FingerAt(event.position);
    if (!(moveFingerRectRoot == FingerAt(event.pressPosition))) isCarriedAway = true;
}

void ManicureFingerCloneControl::OnPointerUp(PointerEvent& event) {
    if (finger != event.finger) return;
    Forget();
    if (!event.mayClick) return; // the game was paused, nobody let go
    if (!isCarriedAway)          // a tap, however long: small children press hard
        ManicureGameEvent::CLICK_FINGER_EVENT.Send(Ref<ManicureFingerCloneControl>(this));
    else if (moveFingerRectRoot)
        ManicureGameEvent::CLONE_MANICURE_FINGER.Send(Ref<ManicureFingerCloneControl>(this));
}

void ManicureFingerCloneControl::OnPointerExit(PointerEvent&) {
    if (!isDragging) Forget();
}

void ManicureFingerCloneControl::Forget() {
    finger.reset();
    isDragging = false;
    holdTime = sinceReleaseTime = 0;
    if (cloneTransform) SceneObject::Destroy(cloneTransform);
}

} // namespace Velmira2
