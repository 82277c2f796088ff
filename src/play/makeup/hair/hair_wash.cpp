#include "play/makeup/hair/hair_wash.h"

#include "engine/content/bundle.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "engine/widgets/input.h"
#include "game/play/game_helper.h"
#include "play/common/leading_finger.h"

namespace Velmira2 {

DEFINE_TYPE(WashHairTrigger)

void WashHairTrigger::SetPressParams(Action pressed, Action completed) {
    onPress = std::move(pressed);
    onComplete = std::move(completed);
    visitedCells.reset();
    tufts.clear();
}

Vec2 WashHairTrigger::Middle(int cell, int columns, int rows) const {
    const Rect rect = sceneObject->GetRect();
    const Vec2 size{rect.width / float(columns), rect.height / float(rows)};
    return rect.Min() + size * Vec2{float(cell % columns) + 0.5f, float(cell / columns) + 0.5f};
}

void WashHairTrigger::LeaveOutBareSkin(const SpriteRenderer& hair) {
    const Rect picture = hair.sprite->rect, bounds = hair.LocalBounds();
    const int width = int(picture.width), height = int(picture.height);
    const Pixels pixels = hair.sprite->texture->ReadRect(int(picture.x), int(picture.y), width, height);
    for (int cell = 0; cell < Fineness * Fineness; ++cell) {
        const Vec2 middle = Middle(cell, Fineness, Fineness);
        const Vec2 at =
            Vec2(hair.sceneObject->PointToLocal(sceneObject->PointToWorld({middle.x, middle.y, 0}))) - bounds.Min();
        const int x = std::clamp(int(at.x / bounds.width * picture.width), 0, width - 1),
                  y = std::clamp(int(at.y / bounds.height * picture.height), 0, height - 1);
        bareSkin[size_t(cell)] = pixels.At(x, y).a < 128;
    }
}

bool WashHairTrigger::IsBare(Vec2 place) const {
    const Rect rect = sceneObject->GetRect();
    const Vec2 at = place - rect.Min();
    const int column = std::clamp(int(at.x / rect.width * Fineness), 0, Fineness - 1),
              row = std::clamp(int(at.y / rect.height * Fineness), 0, Fineness - 1);
    return bareSkin[size_t(row * Fineness + column)];
}

void WashHairTrigger::TouchTrigger() {
    for (auto& touch : Input::Touches()) PressAt(touch.position); // one of them may hold the tablet
    const auto beside = LeadingFinger::Touch();                   // on the hair none leads
    const bool wasBeside = std::exchange(isBeside, beside.has_value());
    if (!beside) return;
    const Vec2 place = GameHelper::ScreenPosToLocalPos(sceneObject, *beside), low = Middle(0, Columns, Rows),
               high = Middle(Columns * Rows - 1, Columns, Rows);
    if (!wasBeside) Rub(NearestDry(place));
    Rub({std::clamp(place.x, low.x, high.x), std::clamp(place.y, low.y, high.y)});
}

// The middle of a cell, of hair as long as there is one; none: that place.
Vec2 WashHairTrigger::NearestDry(Vec2 from) const {
    Vec2 nearest = from;
    std::pair least{true, INFINITY};
    for (int cell = 0; cell < Columns * Rows; ++cell) {
        const Vec2 middle = Middle(cell, Columns, Rows);
        const std::pair way{IsBare(middle), (middle - from).Length()};
        if (visitedCells[size_t(cell)] || way >= least) continue;
        least = way;
        nearest = middle;
    }
    return nearest;
}

void WashHairTrigger::OnPointerDown(PointerEvent& event) {
    const Vec2 place = GameHelper::ScreenPosToLocalPos(sceneObject, event.position);
    Rub(IsBare(place) || IsLathered(place) ? NearestDry(place) : place);
}

void WashHairTrigger::OnPointerEnter(PointerEvent& event) {
    if (event.pressTime > 0) PressAt(event.position); // else it only now comes down, which is told next
}

void WashHairTrigger::PressAt(Vec2 screen) { Rub(GameHelper::ScreenPosToLocalPos(sceneObject, screen)); }

void WashHairTrigger::Rub(Vec2 place) {
    const Rect rect = sceneObject->GetRect();
    const Vec2 cell{rect.width / Columns, rect.height / Rows}, at = place - rect.Min();
    const int column = int(std::ceil(at.x / cell.x)), row = int(std::ceil(at.y / cell.y)); // from 1
    if (!canPress || column < 1 || column > Columns || row < 1 || row > Rows) return;
    Lather(place);
    auto isVisited = visitedCells[size_t((row - 1) * Columns + column - 1)];
    if (!isVisited) {
        isVisited = true;
        check.Stop();
        check = StartRoutine(CheckLater());
    }
    if (onPress) onPress();
}

bool WashHairTrigger::IsLathered(Vec2 place, float apart) const {
    return std::ranges::any_of(tufts, [=](Vec2 tuft) { return (tuft - place).Length() < apart; });
}

void WashHairTrigger::Lather(Vec2 place, float apart) {
    const auto root = sceneObject->ChildAt("EffectRoot");
    const auto foam = Assets::BuiltIn<Template>("Effect_Fx_Scissor_Hair");
    if (!root || !foam || IsBare(place) || IsLathered(place, apart)) return;
    tufts.push_back(place);
    const auto tuft = foam->Instantiate(root);
    const float size = Random::Range(0.75f, 1.1f);
    tuft->SetLocalPosition(place + Vec2{Random::Range(-14.f, 14.f), Random::Range(-14.f, 14.f)});
    tuft->SetLocalScale({size, size, 1});
    tuft->SetLocalEuler({0, 0, Random::Range(-25.f, 25.f)});
    tuft->SetActive(true);
}

void WashHairTrigger::LatherAll() {
    constexpr int Half = Fineness / 2;
    constexpr float Closer = 66; // no gap is left
    for (int cell = 0; cell < Half * Half; ++cell) Lather(Middle(cell, Half, Half), Closer);
}

Routine WashHairTrigger::CheckLater() {
    co_await Seconds(2);
    if (int(visitedCells.count()) < Enough) {
        // Who rubs one place only gets on, too.
        if (const auto& touches = Input::Touches(); !touches.empty())
            Rub(NearestDry(GameHelper::ScreenPosToLocalPos(sceneObject, touches.back().position)));
        co_return;
    }
    canPress = false;
    if (onComplete) onComplete();
}

} // namespace Velmira2
