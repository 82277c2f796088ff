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

Vec2 ScratchCard::ToPicture(Vec3 world) const {
    const Rect area = Surface->LocalBounds();
    const Vec2 at = Vec2(Surface->sceneObject->PointToLocal(world)) - area.Min();
    return {at.x / area.width * textureSize.x, at.y / area.height * textureSize.y};
}

Vec3 ScratchCard::ToWorld(Vec2 pixel) const {
    const Rect area = Surface->LocalBounds();
    const Vec2 at{pixel.x / textureSize.x * area.width, pixel.y / textureSize.y * area.height};
    return Surface->sceneObject->PointToWorld(area.Min() + at);
}

// A large part is painted up to its edge. On a narrow one the brush keeps its whole breadth.
Vec3 ScratchCard::NearestOnPicture(Vec3 world) const {
    const auto nearest = [](float at, float size, float stamp) {
        const float edge = stamp < 0.4f * size ? 0 : std::min(stamp, size) / 2;
        return std::clamp(at, edge, size - edge);
    };
    const Vec2 at = ToPicture(world), stamp = BrushSize();
    return ToWorld({nearest(at.x, textureSize.x, stamp.x), nearest(at.y, textureSize.y, stamp.y)});
}

Vec3 ScratchCard::NearestLeft(Vec3 world) const {
    const Vec2 at = ToPicture(world), way = mask.NearestLeft(at, Mode == ScratchMode::Erase) - at;
    const float far = way.Length(), reach = BrushSize().x / 3; // the rim of a brush is too soft to finish anything
    return far < reach ? world : ToWorld(at + way * (1 + reach / far)); // well into it, so that no half is wasted
}

void ScratchCard::SetPointerPosition(Vec3 world) {
    if (!Surface || !Brush) return;
    const Vec2 at = ToPicture(world + GameControl::I()->CurSpinePositionOffset);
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

// How far the player is

void EraseProgress::OnUpdate() {
    if (Card && Card->IsScratching()) UpdateProgress(false);
}

void EraseProgress::UpdateProgress(bool isSilent) {
    if (isCompleted) return;
    const float hidden = Card->Hidden();
    if (!isSilent && hidden != progress) MsgDispatcher::SendMessage(GameEvent::ParticalSystem_Emit_Custom_Num, {30});
    progress = hidden;
    OnProgress(hidden, isSilent);
    isCompleted = Card->Mode == ScratchMode::Erase ? hidden >= completeRatio : hidden <= 1 - completeRatio;
    if (isCompleted) OnCompleted(hidden, isSilent);
}

} // namespace Velmira2
