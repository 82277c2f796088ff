#pragma once
// Lets the character below its object live: she breathes, sways a little on her feet, blinks, now and then does
// something, and giggles when she is tapped. Everybody has a time of her own.

#include "engine/motion/animation.h"
#include "engine/widgets/pointer.h"

namespace Velmira2::UI::MainMenu {

class FigureLife : public Component, public PointerDownHandler, public PointerClickHandler {
public:
    SHARED_TYPE(FigureLife, Component, acting)
    Ref<Animator> acting; // its clips move handles, and she moves with them; their events are clips of her own

    void Act(const std::string& clip);
    void OnCreate() override;
    void OnUpdate() override;
    void OnPointerDown(PointerEvent&) override { untilBlink = 0; }
    void OnPointerClick(PointerEvent&) override;

private:
    bool FindFigure(); // she is loaded late, and loaded anew when her look is reset
    void MoveBody();
    void MoveHead();
    void Gesture();

    Ref<Animator> figure;
    Ref<SceneObject> body, head, eyes; // the handles
    Vec3 place, size;                  // as she was put there
    struct Part {
        Ref<SceneObject> node;
        Vec3 place;
        bool areEyes;
    };
    std::vector<Part> headParts;
    float time = 0, untilBlink = 0, untilAct = 0;
    int acts = 0;
};

} // namespace Velmira2::UI::MainMenu
