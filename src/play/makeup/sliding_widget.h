#pragma once
// A widget that slides in from an edge of the screen and out again. What counts is what was asked last: a show during
// the slide out turns it round. Its button takes no tap while it moves; the shutter's, at the bottom, does.

#include "engine/motion/tween.h"

namespace Velmira2::UI::MainMenu {

class SlidingWidget {
public:
    enum class Edge { Left, Right, Bottom };
    SlidingWidget() = default;
    SlidingWidget(Ref<SceneObject> widget, Edge edge, float seconds = 0.5f); // it rests where it stands now

    void Show(bool isVisible, bool isAnimated, Action then = nullptr); // `then`: when it has arrived
    bool IsShown() const { return isShown; }                           // or on its way in

private:
    Vec2 Outside() const;

    Ref<SceneObject> widget;
    Edge edge = Edge::Right;
    float seconds = 0.5f;
    Vec2 rest;
    bool isShown = false;
    Tween slide;
};

} // namespace Velmira2::UI::MainMenu
