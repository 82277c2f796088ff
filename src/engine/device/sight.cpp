#include "engine/device/sight.h"

#include "engine/base/numbers.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/widgets/collider.h"
#include "engine/widgets/pointer.h"

namespace Engine {

namespace {

// "list/item" fits every "item" whose parent is a "list".
bool Fits(const SceneObject& object, std::string_view path) {
    const auto slash = path.rfind('/');
    if (object.name != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
    const auto parent = object.Parent();
    return slash == path.npos || slash == 0 || (parent && Fits(*parent, path.substr(0, slash)));
}

// Takes the "#2" off a name.
int TakeNumber(std::string_view& name) {
    const auto mark = name.rfind('#');
    if (mark == name.npos) return 1;
    const auto number = ToNumber<int>(name.substr(mark + 1));
    if (!number || *number < 1) return 1;
    name = name.substr(0, mark);
    return *number;
}

template <class... Handler> bool Handles(const SceneObject& object) {
    auto handles = [](auto handler) {
        auto component = handler.template As<Component>();
        return component && component->IsActiveAndEnabled();
    };
    return (handles(object.GetComponent<Handler>()) || ...);
}

Rect LocalArea(const SceneObject& object) {
    if (const auto box = object.GetComponent<BoxCollider>()) {
        const Vec2 low = box->center - box->size * 0.5f;
        return {low.x, low.y, box->size.x, box->size.y};
    }
    const auto drawable = object.GetComponent<Drawable>();
    return drawable ? drawable->LocalBounds() : object.GetRect();
}

float GroupAlpha(const SceneObject& object) {
    float alpha = 1;
    for (const SceneObject* at = &object; at;) {
        if (const auto group = at->GetComponent<CanvasGroup>(); group && group->IsEnabled()) alpha *= group->alpha;
        const auto parent = at->Parent();
        at = parent ? &*parent : nullptr;
    }
    return alpha;
}

// Its own picture can't be seen, and isn't there only to be touched.
bool IsTransparent(const SceneObject& object) {
    if (const auto sprite = object.GetComponent<SpriteRenderer>()) return sprite->color.a <= 0;
    const auto graphic = object.GetComponent<Graphic>();
    return graphic && !graphic->raycast && graphic->color.a * graphic->fadedAlpha <= 0;
}

std::string WhyOutOfReach(const SceneObject& object) {
    const Vec2 middle = ScreenArea(object).Center(), screen = Application::ScreenSize();
    if (!Rect{0, 0, screen.x, screen.y}.Contains(middle)) return "lies outside the screen";
    const auto tapped = TappedAt(middle);
    if (!tapped) return "takes no touches now";
    return tapped->IsBelow(object) ? "" : "is covered by \"" + tapped->name + "\"";
}

} // namespace

Rect ScreenArea(const SceneObject& object) {
    const auto camera = PointerCamera(object);
    if (!camera) return {};
    const Rect area = LocalArea(object);
    Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (Vec2 corner : {area.Min(), area.Max(), Vec2{area.x, area.Max().y}, Vec2{area.Max().x, area.y}}) {
        const Vec2 at = camera->WorldToScreen(object.PointToWorld(corner));
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Ref<SceneObject> TappedAt(Vec2 screen) {
    const auto system = EventSystem::Current();
    const auto hits = system ? system->HitAll(screen) : std::vector<PointerHit>();
    return hits.empty() ? nullptr : hits.front().object;
}

Sight Sight::Of(SceneObject& object) {
    const Vec3 scale = object.LossyScale();
    std::string hidden;
    if (!object.IsActiveInTree()) {
        hidden = "is inactive";
    } else if (scale.x == 0 || scale.y == 0) {
        hidden = "is scaled to zero";
    } else if (GroupAlpha(object) < 0.99f || IsTransparent(object)) {
        hidden = "is transparent";
    } else if (Handles<PointerClickHandler, PointerDownHandler, PointerUpHandler, DragHandler>(object)) {
        hidden = WhyOutOfReach(object);
    }
    return {&object, hidden};
}

Sight Sight::Find(std::string_view name) {
    int number = TakeNumber(name);
    std::vector<Sight> hidden;
    Sight found;
    for (auto& root : World::Get().Roots()) {
        if (!root) continue;
        root->Visit([&](SceneObject& object) {
            if (found.object || !Fits(object, name)) return !found.object;
            Sight sight = Of(object);
            if (!sight.IsShown()) {
                hidden.push_back(std::move(sight));
            } else if (--number == 0) {
                found = std::move(sight);
            }
            return true;
        });
        if (found.object) return found;
    }
    return number <= int(hidden.size()) ? hidden[size_t(number) - 1] : found;
}

} // namespace Engine
