#pragma once
// The figure of a character, as the home screen and the games load it and move it.

#include "engine/motion/animation.h"

namespace Velmira2::UI::MainMenu {

// Loads it and puts it below the node, flat and at that place and scale. `ready` isn't called when there is no such
// figure, or no such node any more.
void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, Vec2 place, float scale,
                std::function<void(Ref<SceneObject>)> ready);

// Plays a clip of hers, if she has it, beside those that go on: each has a layer of its own.
void PlayClip(Ref<Animator> figure, const std::string& clip, float normalizedTime = 0);
// The events of an animation are clips of hers.
void PlayEvents(Ref<Animator> animation, Ref<Animator> figure);

} // namespace Velmira2::UI::MainMenu
