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

Vec2 WashHairTrigger::Middle(int column, int row) const {
    const Rect rect = sceneObject->GetRect();
    return rect.Min() + Vec2{rect.width / Columns * (float(column) - 0.5f), rect.height / Rows * (float(row) - 0.5f)};
}

void WashHairTrigger::LeaveOutBareSkin(const SpriteRenderer& hair) {
    const Rect picture = hair.sprite->rect, bounds = hair.LocalBounds();
    for (int cell = 0; cell < Columns * Rows; ++cell) {
        const Vec2 middle = Middle(cell % Columns + 1, cell / Columns + 1);
        const Vec2 at =
            Vec2(hair.sceneObject->PointToLocal(sceneObject->PointToWorld({middle.x, middle.y, 0}))) - bounds.Min();
        const int x = int(picture.x + at.x / bounds.width * picture.width),
                  y = int(picture.y + at.y / bounds.height * picture.height);
        visitedCells[size_t(cell)] = hair.sprite->texture->ReadRect(x, y, 1, 1).data[0].a < 128;
    }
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
        ShowCellEffect(Middle(column, row));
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
