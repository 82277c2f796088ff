#include "play/makeup/scratch/scratch_card.h"

#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/leading_finger.h"

namespace Velmira2 {

using GameFrame::MsgDispatcher;

DEFINE_TYPE(ScratchCard)
DEFINE_TYPE(EraseProgress)

void ScratchCard::init(const Sprite& shown, float cutOff) {
    const Rect area = shown.rect;
    textureSize = area.Size();
    mask.Cover(shown.texture->ReadRect(int(area.x), int(area.y), int(area.width), int(area.height)),
               int(RenderTextureQuality), cutOff);
    isScratching = isAutomatic = false;
}

void ScratchCard::OnUpdate() {
    const auto game = GameControl::I();
    const auto finger = LeadingFinger::Position();
    if (std::exchange(isAutomatic, false)) return;
    if (finger && game->CurGameState == GameState::Start && game->IsSupportMakeupScrath())
        SetPointerPosition(GameHelper::ScreenPosToWorldPos(*finger));
    else
        isScratching = false;
}

void ScratchCard::AutoScratch(Vec3 world) {
    isAutomatic = true;
    SetPointerPosition(world);
}

Vec3 ScratchCard::NearestOnPicture(Vec3 world) const {
    const Rect area = Surface->LocalBounds();
    const auto nearest = [](float at, float middle, float size, float stampShare) {
        const float room = std::max(0.f, size / 2 * (1 - stampShare));
        return std::clamp(at, middle - room, middle + room);
    };
    Vec3 at = Surface->sceneObject->PointToLocal(world);
    at.x = nearest(at.x, area.Center().x, area.width, float(Brush->Width()) * BrushScale.x / textureSize.x);
    at.y = nearest(at.y, area.Center().y, area.height, float(Brush->Height()) * BrushScale.y / textureSize.y);
    return Surface->sceneObject->PointToWorld(at);
}

void ScratchCard::SetPointerPosition(Vec3 world) {
    if (!Surface || !Brush) return;
    const Vec3 tip = Surface->sceneObject->PointToLocal(world + GameControl::I()->CurSpinePositionOffset);
    const Rect area = Surface->LocalBounds();
    const Vec2 at{(tip.x - area.x) / area.width * textureSize.x, (tip.y - area.y) / area.height * textureSize.y};
    if (!std::exchange(isScratching, true)) {
        mask.SetStamp(Brush->GetPixels(), BrushScale);
        lineStart = at;
        isStartNext = true;
    }
    // Each line goes on from one of the last two points in turn, which fills what a bend encloses.
    if (isStartNext)
        lineEnd = std::exchange(lineStart, at);
    else
        lineEnd = at;
    isStartNext = !isStartNext;
    mask.Paint(lineStart, lineEnd, Mode == ScratchMode::Erase);
}

// How far she is

void EraseProgress::OnUpdate() {
    if (Card && Card->IsScratching()) UpdateProgress(false);
}

void EraseProgress::UpdateProgress(bool isSilent) {
    if (isCompleted) return;
    const float hidden = Card->Hidden();
    if (!isSilent && hidden != progress)
        MsgDispatcher::SendMessage(GameEvent::ParticalSystem_Emit_Custom_Num, {2}); // a frame: glitter, no fog
    progress = hidden;
    OnProgress(hidden, isSilent);
    isCompleted = Card->Mode == ScratchMode::Erase ? hidden >= completeRatio : hidden <= 1 - completeRatio;
    if (isCompleted) OnCompleted(hidden, isSilent);
}

} // namespace Velmira2
