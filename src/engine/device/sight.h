#pragma once
// What a person would see of a scene object, and reach with a finger: for who drives the game from outside.

#include "engine/scene/scene_object.h"

namespace Engine {

struct Sight {
    Ref<SceneObject> object; // absent: there is none of that name
    std::string hidden;      // why it isn't shown; empty when it is

    bool IsShown() const { return object && hidden.empty(); }

    // NAME, or the ending of a "/"-path, is the first shown one in the order of the hierarchy, NAME#2 the second. Those
    // that aren't shown come behind them.
    static Sight Find(std::string_view name);
    // Shown is what is active in the tree, without a zero scale above it, opaque, and, if it takes touches, reached by
    // a tap in its middle.
    static Sight Of(SceneObject& object);
};

Rect ScreenArea(const SceneObject& object); // pixels
// What a tap there goes to; nothing when nobody takes it.
Ref<SceneObject> TappedAt(Vec2 screen);

} // namespace Engine
