#pragma once
// "ScratchArea": the dashed frame around the part that is painted. It follows the part, gets the step's own outline,
// and in the nose steps it is the place that the tool must reach before it paints by itself.

#include "engine/drawing/graphic.h"

#include <functional>

namespace Velmira2::UI::MainMenu {

class MainUI;

class ScratchFrame {
public:
    explicit ScratchFrame(MainUI& screen) : screen(screen) {}

    Ref<SceneObject> Area() const;
    Routine SetScratchArea(Ref<SpriteRenderer> part, std::function<void()> then);
    void SetScratchAreaVisible(bool isVisible);

    void ArmTwoStrokes() { ArmStrokes({0.2f, -0.2f}); } // right and left of the nose
    void ArmOneStroke() { ArmStrokes({0}); }            // along its bridge

private:
    void ArmStrokes(std::vector<float> sides);
    Routine PaintByItself(std::vector<float> sides);
    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
