#include "play/makeup/hair_cut.h"

#include "engine/base/random.h"
#include "engine/base/time.h"
#include "engine/widgets/collider.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(HairCutTrigger)
DEFINE_TYPE(HairCutCompleteCheck)

void HairCutTrigger::OnCreate() {
    MsgDispatcher::AddEventListener(GameEvent::Start_Hair_Cut, On<&HairCutTrigger::OnStartHairCut>(this));
    MsgDispatcher::AddEventListener(GameEvent::Start_Wash_Hair, On<&HairCutTrigger::OnStartWashHair>(this));
    pieces = sceneObject->GetComponentsBelow<SpriteRenderer>(true);
}

void HairCutTrigger::OnDestroy() {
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
        if (strand) strand->canHairCut = can;
    }
}

// The fall

void HairCutTrigger::CutAndFall() {
    fallSequence.Kill();
    Tweens::KillAll(sceneObject);
    UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::SNIP});
    PlaceCutEffects();
    const Vec3 from = sceneObject->LocalPosition();
    const float drift = direction == HairDirection::Left ? Random::Range(-1.0f, 0.2f) : Random::Range(-0.2f, 1.0f);
    const float depth = 5 + Random::Range(0.5f, 1.0f) * float(pieces.size());
    fallSequence = Sequence();
    fallSequence.Append(Tweens::MoveLocal(sceneObject, {from.x + drift, from.y - depth, 0}, 1))
        .InsertCall(0.2f, [this] { swaying = true; })
        .InsertCall(0.3f, [this] { FadePieces(); })
        .InsertCall(0.9f, [this] { EndFall(); });
}

// At the upper corner, where the blades meet.
void HairCutTrigger::PlaceCutEffects() {
    const auto box = sceneObject->GetComponent<BoxCollider>();
    const Vec3 at = sceneObject->LocalPosition();
    const Vec2 corner = box ? box->center + box->size / 2 : Vec2();
    for (auto& effect : {hairCutEffect, lightEffect}) {
        if (!effect) continue;
        const auto object = effect->sceneObject;
        object->SetParent(sceneObject->Parent());
        object->SetLocalScale(Vec3::One());
        object->SetLocalPosition({at.x + corner.x, at.y + corner.y, 0});
        object->SetActive(true);
    }
}

void HairCutTrigger::FadePieces() {
    for (auto& piece : pieces) {
        if (piece && piece->sceneObject->IsActive()) Tweens::Alpha(piece, 0.8f, 0.5f);
    }
}

void HairCutTrigger::OnUpdate() {
    if (!swaying) return;
    if (swayTimer < 0.2f) {
        swayTimer += Time::Delta();
        return;
    }
    swayTimer = 0;
    sceneObject->SetLocalEuler({0, 0, Random::Range(-3.0f, 3.0f) + sceneObject->LocalRotation().z});
}

void HairCutTrigger::EndFall() {
    for (auto& effect : {hairCutEffect, lightEffect}) {
        if (effect) effect->sceneObject->SetActive(false);
    }
    swaying = false;
    for (auto& piece : pieces) {
        if (piece) piece->sceneObject->SetActive(false);
    }
    SetGroupCanHairCut(true);
    fallSequence.Kill();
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
