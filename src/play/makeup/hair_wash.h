#pragma once
// The hair as a grid that the player rubs: foam appears wherever the finger comes for the first time. Two seconds after
// the last new place it looks whether enough of them are full.

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"
#include "engine/widgets/pointer.h"

#include <bitset>

namespace Velmira2 {

class WashHairTrigger : public Component, public PointerDownHandler, public PointerEnterHandler {
public:
    SHARED_TYPE(WashHairTrigger, Component)
    void SetPressParams(Action pressed, Action completed); // a grid without foam; the first is called at each rub
    void LeaveOutBareSkin(const SpriteRenderer& hair);     // places without hair need no foam
    bool CanPress() const { return canPress; }
    void SetComponentCanPress(bool can) { canPress = can; }
    void TouchTrigger(); // rubs where the finger is, if it is down

    void OnFixedUpdate() override { TouchTrigger(); } // also under a finger that rests
    void OnPointerDown(PointerEvent& event) override { PressAt(event.position); }
    void OnPointerEnter(PointerEvent& event) override { PressAt(event.position); }

private:
    static constexpr int Columns = 3, Rows = 3, Enough = Columns * Rows - 3;
    void PressAt(Vec2 screen);
    Vec2 Middle(int column, int row) const; // from 1, on the grid
    void ShowCellEffect(Vec2 middle);
    Routine CheckLater();

    Action onPress, onComplete;
    std::bitset<Columns * Rows> visitedCells;
    RoutineHandle check;
    bool canPress = false;
};

} // namespace Velmira2
