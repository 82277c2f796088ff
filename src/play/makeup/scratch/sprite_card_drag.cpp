#include "play/makeup/scratch/sprite_card_drag.h"

#include "engine/scene/scene_object.h"
#include "game/base/game_event.h"
#include "game/play/game_helper.h"
#include "kernel/events/input_manager.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(SpriteCardDrag)

void SpriteCardDrag::OnCreate() {
    InputManager::AddTouchBeginListener(On<&SpriteCardDrag::OnTouchBegin>(this));
    InputManager::AddTouchMoveListener(On<&SpriteCardDrag::OnTouchMove>(this));
}

void SpriteCardDrag::OnDestroy() {
    InputManager::RemoveTouchBeginListener(On<&SpriteCardDrag::OnTouchBegin>(this));
    InputManager::RemoveTouchMoveListener(On<&SpriteCardDrag::OnTouchMove>(this));
}

void SpriteCardDrag::OnTouchMove(float x, float y) {
    if (!CanDrag) return;
    const Vec2 way = GameHelper::ScreenPosToLocalPos(sceneObject, {x, y}) -
                     GameHelper::ScreenPosToLocalPos(sceneObject, startPosition);
    if (way.x <= 0 || way.y <= 0 || way.Length() <= 150) return;
    CanDrag = false;
    MsgDispatcher::SendMessage(GameEvent::Finish_SpriteCard_Drag);
}

} // namespace Velmira2
