#include "play/makeup/scratch/face_peel.h"

#include "engine/motion/tween.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_helper.h"
#include "kernel/events/msg_dispatcher.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(PeeledImage)
DEFINE_TYPE(FacePeel)

// The rectangle is cut along the fold; what lies on the other side of it is left out.
void PeeledImage::Draw(Painter& painter) {
    if (!sprite) return;
    const Rect area = sceneObject->GetRect(), uv = sprite->Uv();
    const auto beyondFold = [&](Vec2 p) { return p.x * way.x + p.y * way.y - fold; };
    const Vec2 corners[] = {area.Min(), {area.x, area.Max().y}, area.Max(), {area.Max().x, area.y}};
    std::vector<Vec2> shape;
    for (int i = 0; i < 4; ++i) {
        const Vec2 a = corners[i], b = corners[(i + 1) % 4];
        const float beyondA = beyondFold(a), beyondB = beyondFold(b);
        if ((beyondA < 0) == isBack) shape.push_back(a);
        if ((beyondA < 0) != (beyondB < 0)) shape.push_back(Lerp(a, b, beyondA / (beyondA - beyondB)));
    }
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (const Vec2 p : shape) {
        const Vec2 shown = isBack ? p - way * (2 * beyondFold(p)) : p;
        const Vec2 part = (p - area.Min()) * Vec2{uv.width / area.width, uv.height / area.height};
        // Darker at the fold: so it looks bent.
        const float light = isBack ? Lerp(0.82f, 1, std::min(1.0f, -beyondFold(p) / area.height)) : 1;
        vertices.push_back({shown, Pack(color * Color{light, light, light, 1}), uv.Min() + part});
    }
    for (uint16_t i = 2; i < shape.size(); ++i) indices.insert(indices.end(), {0, uint16_t(i - 1), i});
    painter.Mesh(sceneObject->ToWorld(), vertices, indices, sprite->texture, material);
}

void FacePeel::OnEnable() {
    isOff = false;
    tugs = 0;
    shownAt = float(Time::Unscaled());
    finger.reset();
    Fold({});
}

void FacePeel::Fold(Vec2 by) {
    pull = by;
    const float length = pull.Length();
    const Vec2 way = length > 0 ? pull / length : Vec2{0, 1};
    // From the round outline on: at the rectangle's corner there is nothing to see.
    const Rect area = front->sceneObject->GetRect();
    const Vec2 middle = area.Center(), half = area.Size() / 2;
    const float edge = middle.x * way.x + middle.y * way.y - (half * way).Length();
    for (auto& page : {front, back}) {
        page->way = way;
        page->fold = length > 0 ? edge + 1.6f * length : -1e6f; // what is folded over catches up with the finger
    }
}

namespace {
const Touch* FindTouch(int finger) {
    const auto touch = std::ranges::find(Input::Touches(), finger, &Touch::finger);
    return touch == Input::Touches().end() ? nullptr : &*touch;
}
} // namespace

void FacePeel::Follow(const PointerEvent& event) {
    constexpr float Slip = 20;
    const bool isPulled = finger && pull.Length() > Slip; // else it may be the hand that holds the tablet
    const bool hasPainted = event.pressTime < shownAt;    // the stroke that finished it
    if (isPulled || isOff || hasPainted || !FindTouch(event.finger)) return;
    finger = event.finger;
    start = event.position;
    startTime = Time::Unscaled();
    Tweens::KillAll(sceneObject);
    if (glove) glove->SetActive(false);
}

void FacePeel::OnUpdate() {
    if (!finger || isOff) return;
    const auto* touch = FindTouch(*finger);
    const auto at = [&](Vec2 screen) { return GameHelper::ScreenPosToLocalPos(front->sceneObject, screen); };
    if (touch) Fold(at(touch->position) - at(start));
    if (pull.Length() > 100) return FlyOff(); // 150 canvas units
    if (touch && !touch->IsOver()) return;
    finger.reset();
    const double seconds = Time::Unscaled() - startTime;
    const bool isFlung = pull.Length() > 30 && pull.Length() > 300 * seconds;
    if (!isFlung) Loosen(at(start));
    isFlung || tugs == EnoughTugs ? FlyOff() : SpringBack();
}

// A tap lifts the side that it touches.
void FacePeel::Loosen(Vec2 place) {
    constexpr float Lifted = 60;
    ++tugs;
    const Vec2 inward = front->sceneObject->GetRect().Center() - place;
    if (pull.Length() < Lifted) Fold(inward.Length() > 1 ? inward * (Lifted / inward.Length()) : Vec2{0, Lifted});
}

void FacePeel::FlyOff() {
    isOff = true;
    PlaySound(AudioParams::PEEL);
    const float from = pull.Length();
    Tweens::Value(from, 700, 0.5f, [this, way = pull / from](float length) { Fold(way * length); })
        .SetEase(Ease::InQuad)
        .SetTarget(sceneObject)
        .OnComplete([] { MsgDispatcher::SendMessage(GameEvent::Finish_SpriteCard_Drag); });
}

void FacePeel::SpringBack() {
    Tweens::Value(1, 0, 0.3f, [this, from = pull](float part) { Fold(from * part); }).SetTarget(sceneObject);
    Tweens::DelayedCall(2, [glove = glove] {
        if (glove) glove->SetActive(true);
    }).SetTarget(sceneObject);
}

} // namespace Velmira2
