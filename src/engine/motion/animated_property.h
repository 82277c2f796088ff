#pragma once
// What an animation can move of a node.

#include "engine/motion/animation.h"

namespace Engine {

struct AnimatedProperty {
    std::string_view name;
    AnimationKey (*read)(SceneObject& node);
    void (*write)(SceneObject& node, const AnimationKey& key);
    bool isStep = false; // holds until the next key
    bool isSprite = false;

    static const AnimatedProperty* Find(std::string_view name); // nothing when there is none
};

} // namespace Engine
