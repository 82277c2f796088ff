#pragma once
// A widget that slides in from an edge of the screen and out again. What counts is what was asked last: a show during
// the slide out turns it round. Its button takes no tap while it moves; the shutter's, at the bottom, does.

#include "engine/motion/tween.h"

namespace Velmira2::UI::MainMenu {

struct Pace { // seconds
    float in = 0.5f, out = 0.5f;
    Ease ease = Ease::Default;
};

class SlidingWidget {
public:
    enum class Edge { Left, Right, Bottom };
    SlidingWidget() = default;
    SlidingWidget(Ref<SceneObject> widget, Edge edge, Pace pace = {}); // it rests where it stands now

    void Show(bool isVisible, bool isAnimated, Action then = nullptr); // `then`: when it has arrived
    bool IsShown() const { return isShown; }                           // or on its way in

protected:
    Ref<SceneObject> widget;

private:
    Vec2 Outside() const;

    Edge edge = Edge::Right;
    Pace pace;
    Vec2 rest;
    bool isShown = false;
    Tween slide;
};

// One that leads on (parts/asking_button.xml): while it is there it breathes, and after a moment a glove taps on it.
class InvitingButton : public SlidingWidget {
public:
    using SlidingWidget::SlidingWidget;
    void Show(bool isVisible, bool isAnimated, Action then = nullptr);
    void Invite(bool isWorthIt); // with new patience; or it only waits
    void Jump();                 // nobody overlooks it
};

} // namespace Velmira2::UI::MainMenu
