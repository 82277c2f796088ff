#include "engine/system/time.h"
#include "engine/widgets/widgets.h"

namespace Engine {

namespace {

// Along one axis: the way back of a content that leaves a gap in the view. A smaller one belongs where its pivot says.
float WayBackOf(float viewLow, float viewSize, float low, float size, float pivot) {
    if (size < viewSize) {
        low -= (viewSize - size) * pivot;
        size = viewSize;
    }
    if (low > viewLow) return viewLow - low;
    return std::max(0.f, viewLow + viewSize - (low + size));
}

// The further a content is pulled over its edge, the less it follows.
float Stretch(float over, float viewSize) {
    return viewSize <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(over) * 0.55f / viewSize + 1)) * viewSize, over);
}

// Moves a value towards its goal as a damped spring does, without ever overshooting.
float Spring(float from, float to, float& speed, float reach, float seconds) {
    const float omega = 2 / std::max(reach, 0.0001f), x = omega * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = from - to, push = (speed + omega * change) * seconds;
    const float now = to + (change + push) * decay;
    if ((now - to) * change <= 0) {
        speed = 0;
        return to;
    }
    speed = (speed - omega * push) * decay;
    return now;
}

constexpr float Still = 1; // units a second, too slow to see

} // namespace

Rect ScrollView::ContentArea() const {
    Rect area = content->GetRect();
    const SceneObject& view = View();
    for (Ref<SceneObject> at = content; at && &*at != &view; at = at->Parent()) {
        const Vec2 position = at->LocalPosition(), scale = at->LocalScale();
        const Vec2 low = position + area.Min() * scale, size = area.Size() * scale;
        area = {low.x, low.y, size.x, size.y};
    }
    return area;
}

// How far the content must go back into the view once it has been shifted.
Vec2 ScrollView::WayBack(Vec2 shift) const {
    if (movement == Movement::Unrestricted) return {};
    const Rect view = View().GetRect(), area = ContentArea();
    const Vec2 low = area.Min() + shift, pivot = content->Pivot();
    return {horizontal ? WayBackOf(view.x, view.width, low.x, area.width, pivot.x) : 0,
            vertical ? WayBackOf(view.y, view.height, low.y, area.height, pivot.y) : 0};
}

void ScrollView::MoveTo(Vec2 position) {
    const Vec2 now = content->AnchoredPosition();
    content->SetAnchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

Vec2 ScrollView::NormalizedPosition() const {
    if (!content) return {};
    const Rect view = View().GetRect(), area = ContentArea();
    auto part = [](float low, float hidden) { return hidden > 0 ? low / hidden : 0; };
    return {part(view.x - area.x, area.width - view.width), part(view.y - area.y, area.height - view.height)};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!content) return;
    const Rect view = View().GetRect(), area = ContentArea();
    auto shift = [](float part, float low, float hidden) { return hidden > 0 ? -part * hidden - low : 0; };
    MoveTo(content->AnchoredPosition() + Vec2{shift(position.x, area.x - view.x, area.width - view.width),
                                              shift(position.y, area.y - view.y, area.height - view.height)});
}

// Under the finger

// None along an axis on which nothing can move.
Vec2 ScrollView::WayOf(Vec2 finger) const {
    if (!content) return {};
    const Vec2 hidden = ContentArea().Size() - View().GetRect().Size();
    const auto moves = [&](bool axis, float more) { return axis && (more > 1 || movement == Movement::Unrestricted); };
    return {moves(horizontal, hidden.x) ? finger.x : 0, moves(vertical, hidden.y) ? finger.y : 0};
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    const auto camera = PointerCamera(*sceneObject);
    if (isDragged || !content || !camera) return;
    isDragged = true;
    finger = event.finger;
    startPoint = camera->ScreenToLocal(View(), event.pressPosition);
    startContent = content->AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
    const auto camera = PointerCamera(*sceneObject);
    if (!isDragged || event.finger != finger || !content || !camera) return;
    const Vec2 way = camera->ScreenToLocal(View(), event.position) - startPoint;
    const Vec2 back = WayBack(startContent + way - content->AnchoredPosition());
    Vec2 to = startContent + way + back;
    if (movement == Movement::Elastic) {
        const Rect view = View().GetRect(), area = ContentArea();
        if (area.width > view.width) to.x -= Stretch(back.x, view.width);
        if (area.height > view.height) to.y -= Stretch(back.y, view.height);
    }
    MoveTo(to);
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    if (event.finger == finger) isDragged = false;
}

// On its own

void ScrollView::OnEnable() {
    if (content) lastContent = content->AnchoredPosition();
}

void ScrollView::OnDisable() { LetGo(); }

void ScrollView::LetGo() {
    isDragged = false;
    finger = -1;
    StopMovement();
}

void ScrollView::Glide(float seconds) {
    const Vec2 back = WayBack({});
    Vec2 to = content->AnchoredPosition();
    auto glide = [&](float Vec2::*axis) {
        float& speed = velocity.*axis;
        if (std::abs(back.*axis) > 0.01f) {
            if (movement == Movement::Elastic) {
                to.*axis = Spring(to.*axis, to.*axis + back.*axis, speed, elasticity, seconds);
            } else {
                to.*axis += back.*axis;
                speed = 0;
            }
        } else if (speed != 0) {
            speed = inertia ? speed * std::pow(slowdown, seconds) : 0;
            if (std::abs(speed) < Still) speed = 0;
            to.*axis += speed * seconds;
        }
    };
    glide(&Vec2::x);
    glide(&Vec2::y);
    MoveTo(to);
    if (movement == Movement::Clamped) MoveTo(content->AnchoredPosition() + WayBack({}));
}

void ScrollView::OnLateUpdate() {
    const float seconds = Time::UnscaledDelta();
    if (!content || seconds <= 0) return;
    if (isDragged) {
        const Vec2 speed = (content->AnchoredPosition() - lastContent) / seconds;
        velocity = Lerp(velocity, speed, std::min(1.f, seconds * 20));
    } else {
        Glide(seconds);
    }
    if (content->AnchoredPosition() == lastContent) return;
    lastContent = content->AnchoredPosition();
    onValueChanged(NormalizedPosition());
}

} // namespace Engine
