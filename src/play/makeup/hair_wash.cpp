#include "play/makeup/hair_wash.h"

#include "engine/content/bundle.h"
#include "engine/scene/template.h"
#include "engine/widgets/input.h"
#include "game/play/game_helper.h"

namespace Velmira2 {

DEFINE_TYPE(WashHairTrigger)

void WashHairTrigger::SetPressParams(Action pressed, Action completed) {
    onPress = std::move(pressed);
    onComplete = std::move(completed);
    visitedCells.reset();
}

void WashHairTrigger::TouchTrigger() {
    if (Input::IsPointerDown()) PressAt(Input::PointerPosition());
}

void WashHairTrigger::PressAt(Vec2 screen) {
    const Rect rect = sceneObject->GetRect();
    const Vec2 cell{rect.width / Columns, rect.height / Rows};
    const Vec2 place = GameHelper::ScreenPosToLocalPos(sceneObject, screen) - rect.Min();
    const int column = int(std::ceil(place.x / cell.x)), row = int(std::ceil(place.y / cell.y)); // from 1
    if (!canPress || column < 1 || column > Columns || row < 1 || row > Rows) return;
    auto isVisited = visitedCells[size_t((row - 1) * Columns + column - 1)];
    if (!isVisited) {
        isVisited = true;
        ShowCellEffect(rect.Min() + cell * Vec2{float(column) - 0.5f, float(row) - 0.5f});
        check.Stop();
        check = StartRoutine(CheckLater());
    }
    if (onPress) onPress();
}

void WashHairTrigger::ShowCellEffect(Vec2 middle) {
    const auto foam = Assets::BuiltIn<Template>("Effect_Fx_Scissor_Hair");
    const auto root = sceneObject->ChildAt("EffectRoot");
    if (!foam || !root) return;
    const auto effect = foam->Instantiate(root);
    effect->SetLocalPosition(middle);
    effect->SetActive(true);
}

Routine WashHairTrigger::CheckLater() {
    co_await Seconds(2);
    if (int(visitedCells.count()) < Enough) co_return;
    canPress = false;
    if (onComplete) onComplete();
}

} // namespace Velmira2
