#pragma once
// The hair that the player rubs: tufts of foam grow under the finger, one beside the other. It is also a grid of
// places. Two seconds after the last new place it looks whether enough of them were rubbed. Each touch on foam, on
// her face or beside her finds one that is still dry; a finger that stays finds one then.

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"
#include "engine/widgets/pointer.h"

#include <bitset>

namespace Velmira2 {

class WashHairTrigger : public Component, public PointerDownHandler, public PointerEnterHandler {
public:
    SHARED_TYPE(WashHairTrigger, Component)
    void SetPressParams(Action pressed, Action completed); // a grid without foam; the first is called at each rub
    void LeaveOutBareSkin(const SpriteRenderer& hair);     // no foam there
    void LatherAll();                                      // what the finger has left out
    bool CanPress() const { return canPress; }
    void SetComponentCanPress(bool can) { canPress = can; }
    void TouchTrigger(); // rubs where fingers are, or at the edge that is nearest to the one that leads

    void OnFixedUpdate() override { TouchTrigger(); } // also under a finger that rests
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;

private:
    static constexpr int Columns = 3, Rows = 3, Enough = Columns * Rows - 3;
    static constexpr int Fineness = 32; // of the outline, in both directions
    static constexpr float Apart = 78;  // the tufts, which overlap
    void PressAt(Vec2 screen);
    void Rub(Vec2 place);
    Vec2 NearestDry(Vec2 from) const;
    Vec2 Middle(int cell, int columns, int rows) const; // of a cell, row by row
    bool IsBare(Vec2 place) const;
    bool IsLathered(Vec2 place, float apart = Apart) const;
    void Lather(Vec2 place, float apart = Apart);
    Routine CheckLater();

    Action onPress, onComplete;
    std::bitset<Columns * Rows> visitedCells;
    std::bitset<Fineness * Fineness> bareSkin;
    std::vector<Vec2> tufts;
    RoutineHandle check;
    bool canPress = false;
    bool isBeside = false; // a finger
};

} // namespace Velmira2
