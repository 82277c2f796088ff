#pragma once
// A swipe up and to the right, anywhere on the screen, that takes the card away.

#include "engine/scene/component.h"

namespace Velmira2 {

class SpriteCardDrag : public Component {
public:
    SHARED_TYPE(SpriteCardDrag, Component)
    bool CanDrag = false;
    void SetSpriteCardCanDrag(bool can) { CanDrag = can; }
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnTouchBegin(float x, float y) { startPosition = {x, y}; }
    void OnTouchMove(float x, float y);
    Vec2 startPosition;
};

} // namespace Velmira2
