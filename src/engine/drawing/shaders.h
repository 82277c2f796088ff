#pragma once
// The programs behind the fixed effects of materials.

#include "engine/drawing/material.h"

namespace Engine::Shaders {

// Makes the effect's program current, with the values that the material has now. A shape only leaves out what is
// transparent.
void Use(Effect effect, bool isShape, const Material* material, Vec2 viewCenter, Vec2 viewHalf);
void Bind(int unit, const Texture* texture); // nothing: white

} // namespace Engine::Shaders
