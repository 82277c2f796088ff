#pragma once
// What the home screen and the choice of a game share: the backdrop and the figure of a character.

#include "engine/graphic.h"

#include <functional>

namespace Velmira2::UI::MainMenu::HomeStage {

void FitBackground(Ref<SpriteRenderer> backdrop); // over the whole canvas, whatever its shape
void PlayClickSound();

// Loads a character's figure and puts it below the node at that height. `ready` isn't called when there is no such
// figure, or no such node any more.
void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, float height,
                std::function<void(Ref<SceneObject>)> ready);
// In the look that was saved for her.
void Dress(Ref<SceneObject> figure, int modelIndex, bool withWings);

} // namespace Velmira2::UI::MainMenu::HomeStage
