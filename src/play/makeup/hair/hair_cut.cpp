#include "play/makeup/hair/hair_cut.h"

#include "engine/system/random.h"
#include "engine/system/time.h"
#include "engine/widgets/collider.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/leading_finger.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(HairCutTrigger)
DEFINE_TYPE(HairCutCompleteCheck)

void HairCutTrigger::OnCreate() {
    MsgDispatcher::AddEventListener(GameEvent::Start_Hair_Cut, On<&HairCutTrigger::OnStartHairCut>(this));
    MsgDispatcher::AddEventListener(GameEvent::Start_Wash_Hair, On<&HairCutTrigger::OnStartWashHair>(this));
}

void HairCutTrigger::OnDestroy() {
    fall.Kill();
    MsgDispatcher::RemoveEventListener(GameEvent::Start_Hair_Cut, On<&HairCutTrigger::OnStartHairCut>(this));
    MsgDispatcher::RemoveEventListener(GameEvent::Start_Wash_Hair, On<&HairCutTrigger::OnStartWashHair>(this));
}

void HairCutTrigger::OnPointerEnter(PointerEvent& event) {
    if (event.entered == sceneObject) startHairCut = true;
}

void HairCutTrigger::touchCompleteEvent() {
    if (std::exchange(startHairCut, false) && canHairCut) {
        SetGroupCanHairCut(false);
        CutAndFall();
    }
}

void HairCutTrigger::SetGroupCanHairCut(bool can) {
    for (auto& strand : triggerGroup) {
        if (strand) strand->SetCanHairCut(can);
    }
}

Vec2 HairCutTrigger::UpperCorner() const {
    const auto box = sceneObject->GetComponent<BoxCollider>();
    return box ? box->center + box->size / 2 : Vec2();
}

// Swaying

void HairCutTrigger::OnUpdate() {
    if (!LeadingFinger::Touch()) touchCompleteEvent();
    Sway();
}

void HairCutTrigger::Sway() {
    constexpr float Breeze = 1.3f, Beckoning = 4, PerSecond = 2.6f, AtRest = 0.01f;
    if (!canHairCut && reach < AtRest) return;
    const float wanted = !canHairCut ? 0 : isNext ? Beckoning : Breeze;
    reach = Lerp(reach, wanted, std::min(1.f, 3 * float(Time::Delta())));
    const float aside = sceneObject->LocalPosition().x; // each in its own time
    HangAt(reach * std::sin(PerSecond * float(Time::Now()) + aside));
}

// It turns around its upper end.
void HairCutTrigger::HangAt(float degrees) {
    const Vec3 root{0, UpperCorner().y, 0}, held = sceneObject->PointToWorld(root);
    sceneObject->SetLocalEuler({0, 0, degrees});
    sceneObject->SetPosition(sceneObject->Position() + held - sceneObject->PointToWorld(root));
}

// The fall

void HairCutTrigger::CutAndFall() {
    constexpr float Seconds = 0.9f;
    PlaySound(AudioParams::SNIP);
    PlaceCutEffects();
    DropPicture();
    fall = Tweens::DelayedCall(Seconds, [this] { EndFall(); });
}

void HairCutTrigger::PlaceCutEffects() {
    const Vec3 at = sceneObject->LocalPosition();
    const Vec2 corner = UpperCorner();
    for (auto& effect : {hairCutEffect, lightEffect}) {
        if (!effect) continue;
        const auto object = effect->sceneObject;
        object->SetParent(sceneObject->Parent());
        object->SetLocalScale(Vec3::One());
        object->SetLocalPosition({at.x + corner.x, at.y + corner.y, 0});
        object->SetActive(true);
    }
}

// It turns on its way down, bounces once, and lies there until the table is cleared.
void HairCutTrigger::DropPicture() {
    constexpr float Way = 0.5f, Bounce = 0.12f, Height = 34, Curled = 0.42f;
    const auto hair = sceneObject->GetComponent<SpriteRenderer>();
    const auto lock = SceneObject::Create("lock", sceneObject);
    lock->AddComponent<SpriteRenderer>()->sprite = hair->sprite;
    lock->SetParent(table, true);
    hair->SetEnabled(false);

    const Rect room = table->GetRect();
    const Vec3 place{Random::Range(room.x, room.Max().x), Random::Range(room.y, room.Max().y), 0};
    const float side = direction == HairDirection::Left ? 1 : -1;
    const Vec3 lying{0, 0, side * Random::Range(70.f, 110.f)};
    Sequence()
        .Append(Tweens::MoveLocal(lock, place, Way).SetEase(Ease::InQuad))
        .Join(Tweens::Rotate(lock, lying, Way, Turn::Beyond360).SetEase(Ease::InOutSine))
        .Join(Tweens::Scale(lock, lock->LocalScale() * Curled, Way).SetEase(Ease::InQuad))
        .Append(Tweens::MoveLocalY(lock, place.y + Height, Bounce).SetEase(Ease::OutQuad))
        .Append(Tweens::MoveLocalY(lock, place.y, Bounce).SetEase(Ease::InQuad));
}

void HairCutTrigger::EndFall() {
    for (auto& effect : {hairCutEffect, lightEffect}) {
        if (effect) effect->sceneObject->SetActive(false);
    }
    sceneObject->SetActive(false);
    SetGroupCanHairCut(true);
    MsgDispatcher::SendMessage(GameEvent::Hair_Cut_Finish_Check, {Ref<HairCutTrigger>(this)});
}

// Enough?

void HairCutCompleteCheck::OnCreate() {
    MsgDispatcher::AddEventListener(GameEvent::Hair_Cut_Finish_Check,
                                    On<&HairCutCompleteCheck::OnHairCutFinishCheck>(this));
}

void HairCutCompleteCheck::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GameEvent::Hair_Cut_Finish_Check,
                                       On<&HairCutCompleteCheck::OnHairCutFinishCheck>(this));
}

void HairCutCompleteCheck::OnHairCutFinishCheck(const Args& arguments) {
    if (IsComplete(arguments)) MsgDispatcher::SendMessage(GameEvent::Hair_Cut_Finish);
}

bool HairCutCompleteCheck::IsComplete(const Args& arguments) {
    if (mode == DetectionMode::CompleteCount) {
        const auto strand = arguments.Get<Ref<HairCutTrigger>>(0);
        ++(strand && strand->direction == HairDirection::Left ? leftCount : rightCount);
        return leftCount >= leftCompleteCount && rightCount >= rightComleteCount;
    }
    return !hairCutCompleteNodes.empty() &&
           std::ranges::none_of(hairCutCompleteNodes, [](auto& node) { return node && node->IsActive(); });
}

} // namespace Velmira2
