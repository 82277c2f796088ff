#pragma once
// Lets the character below its object live: she breathes, sways a little on her feet, blinks, also when she is touched,
// and now and then waves. Everybody has a time of her own.

#include "engine/motion/animation.h"
#include "engine/widgets/pointer.h"

namespace Velmira2::UI::MainMenu {

class FigureLife : public Component, public PointerDownHandler {
public:
    SHARED_TYPE(FigureLife, Component)
    void OnUpdate() override;
    void OnPointerDown(PointerEvent&) override { untilBlink = 0; }

private:
    bool FindFigure(); // she is loaded late, and loaded anew when her look is reset
    void Breathe();
    void Gesture();

    Ref<Animator> figure;
    Vec3 place, size; // as she was put there
    float time = 0, untilBlink = 0, untilWave = 0;
};

} // namespace Velmira2::UI::MainMenu
