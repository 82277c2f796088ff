#pragma once
// What the home screen and the choice of a game share: the backdrop and the figure of a character.

#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

// On the backdrop: it covers the canvas, also when the window changes its shape.
class SalonWall : public Component {
public:
    SHARED_TYPE(SalonWall, Component)
    void OnStart() override { OnLateUpdate(); }
    void OnLateUpdate() override;
};

namespace HomeStage {

// Loads a character's smaller drawing and puts it below the node at that height. `ready` isn't called when there is no
// such figure, or no such node any more.
void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, float height,
                std::function<void(Ref<SceneObject>)> ready);

} // namespace HomeStage

} // namespace Velmira2::UI::MainMenu
