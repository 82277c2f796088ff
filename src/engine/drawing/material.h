#pragma once
// How a graphic is coloured on its way to the screen. There are a few fixed effects, no general shader language.

#include "engine/drawing/texture.h"

namespace Engine {

enum class Effect {
    Plain,
    Gray,   // without colour
    Light,  // brighter by "_Bright"
    Flash,  // a light that passes over
    Masked, // alpha x (1 - red of "_MaskTex"): scratch surfaces
    Additive,
    Inside, // the painter's own: only what lies on another picture
};

class Material : public Asset {
public:
    SHARED_TYPE(Material, Asset, effect)
    Effect effect = Effect::Plain;
    OrderedMap<std::string, float> numbers;
    OrderedMap<std::string, Ptr<Texture>> textures;

    float GetFloat(const std::string& name) const { return numbers.contains(name) ? numbers.find(name)->second : 0; }
    void SetFloat(const std::string& name, float value) { numbers[name] = value; }
};

} // namespace Engine
