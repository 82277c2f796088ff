#pragma once
// An image that blinks between two outlines of the area to paint.

#include "engine/drawing/graphic.h"

namespace Velmira2 {

class ScratchAreaTip : public Component {
public:
    SHARED_TYPE(ScratchAreaTip, Component)
    void OnUpdate() override;

private:
    void SwapTipSprite();
    float timer = 0;
    bool isFirst = false;
};

} // namespace Velmira2
