#include "play/makeup/sliding_widget.h"

#include "engine/drawing/canvas.h"
#include "engine/motion/animation.h"
#include "engine/widgets/widgets.h"

namespace Velmira2::UI::MainMenu {

SlidingWidget::SlidingWidget(Ref<SceneObject> widget, Edge edge, Pace pace)
    : widget(widget), edge(edge), pace(pace), rest(widget ? widget->AnchoredPosition() : Vec2()),
      isShown(widget && widget->IsActive()) {}

void SlidingWidget::Show(bool isVisible, bool isAnimated, Action then) {
    if (!widget || isShown == isVisible) return;
    isShown = isVisible;
    slide.Kill();
    const bool wasOutside = !widget->IsActive();
    widget->SetActive(true);
    if (!isAnimated) {
        widget->SetAnchoredPosition(rest);
    } else if (wasOutside) {
        widget->SetAnchoredPosition(Outside());
    }
    const auto button = edge == Edge::Bottom ? nullptr : widget->GetComponent<Button>();
    // The widget lives as long as its tween, this object may not.
    const auto arrive = [widget = widget, button, isVisible, then] {
        if (button) button->interactable = true;
        widget->SetActive(isVisible);
        if (then) then();
    };
    if (!isAnimated) return arrive();
    if (button) button->interactable = false;
    slide = isVisible ? Tweens::MoveAnchored(widget, rest, pace.in) : Tweens::MoveAnchored(widget, Outside(), pace.out);
    slide.SetEase(pace.ease).OnComplete(arrive);
}

// Just beyond the screen's edge. At the sides its anchor may stand further in: in a wide window, that is.
Vec2 SlidingWidget::Outside() const {
    const Vec2 size = widget->GetRect().Size(), pivot = widget->Pivot();
    if (edge == Edge::Bottom) return {rest.x, (pivot.y - 1) * size.y};
    const auto parent = widget->Parent();
    const Rect room = parent->GetRect();
    const auto corners = widget->GetComponentAbove<Canvas>()->Root()->sceneObject->WorldCorners();
    if (edge == Edge::Left) return {parent->PointToLocal(corners[0]).x - room.x + (pivot.x - 1) * size.x, rest.y};
    return {parent->PointToLocal(corners[2]).x - room.Max().x + pivot.x * size.x, rest.y};
}

void InvitingButton::Show(bool isVisible, bool isAnimated, Action then) {
    if (IsShown() != isVisible) Invite(isVisible);
    SlidingWidget::Show(isVisible, isAnimated, std::move(then));
}

void InvitingButton::Invite(bool isWorthIt) {
    if (widget) widget->GetComponent<Animator>()->Play(isWorthIt ? "ask" : "rest");
}

void InvitingButton::Jump() { widget->GetComponent<Animator>()->Play("jump", 1); }

} // namespace Velmira2::UI::MainMenu
