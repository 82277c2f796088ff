#include "screens/common/value_tween.h"

#include "engine/motion/ease.h"
#include "engine/system/time.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2::UI {

DEFINE_TYPE(Tween)

Vec3 Tween::ValueTo(Ref<SceneObject> target, bool sendFinishEvent, Update onUpdate, Action onComplete, Vec3 from,
                    Vec3 to, float duration) {
    auto tween = target->GetOrAddComponent<Tween>();
    tween->from = from;
    tween->to = to;
    tween->duration = duration;
    tween->elapsed = 0;
    tween->sendFinishEvent = sendFinishEvent;
    tween->onUpdate = std::move(onUpdate);
    tween->onComplete = std::move(onComplete);
    tween->running = true;
    tween->SetEnabled(true);
    return {};
}

void Tween::OnUpdate() {
    if (!running) return;
    elapsed += Time::Delta();
    if (const auto update = onUpdate) update(Eased());
    if (elapsed < duration) return;
    running = false;
    SetEnabled(false);
    if (const auto complete = onComplete) complete();
    if (sendFinishEvent) GameFrame::MsgDispatcher::SendMessage(GameEvent::Finish_SpriteCard_Drag);
}

Vec3 Tween::Eased() const {
    if (elapsed >= duration) return to;
    return Lerp(from, to, Engine::Eased(Ease::OutQuad, elapsed / duration));
}

} // namespace Velmira2::UI
