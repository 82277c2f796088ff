#include "engine/widgets/collider.h"

#include "engine/drawing/drawing_order.h"
#include "engine/drawing/graphic.h"

namespace Engine {

namespace {

auto& Enabled() {
    static auto& all = *new std::vector<Ref<Collider>>;
    return all;
}

int DepthOf(Ref<SceneObject> around, const std::vector<Drawable*>& order) {
    for (; around; around = around->Parent()) {
        for (int i = int(order.size()) - 1; i >= 0; --i) {
            if (order[i]->sceneObject->IsBelow(*around)) return i;
        }
    }
    return -1;
}

} // namespace

void Collider::OnEnable() { Enabled().push_back(this); }
void Collider::OnDisable() { std::erase(Enabled(), Ref<Collider>(this)); }

bool Collider::ContainsWorld(Vec3 world) const {
    const Vec3 scale = sceneObject->LossyScale();
    return scale.x != 0 && scale.y != 0 && Contains(Vec2(sceneObject->PointToLocal(world)));
}

std::vector<Collider::Hit> Collider::At(Vec3 world) {
    std::erase_if(Enabled(), [](auto& collider) { return !collider; });
    std::vector<Hit> hits;
    std::vector<Drawable*> order;
    for (auto& collider : Enabled()) {
        if (!collider->ContainsWorld(world)) continue;
        if (order.empty()) order = DrawOrder();
        const int depth = DepthOf(collider->sceneObject, order);
        hits.insert(std::ranges::upper_bound(hits, depth, std::greater(), &Hit::depth), {collider, depth});
    }
    return hits;
}

bool BoxCollider::Contains(Vec2 local) const {
    const Vec2 from = local - center;
    return std::abs(from.x) <= size.x / 2 && std::abs(from.y) <= size.y / 2;
}

// A ray to the right crosses the outline an odd number of times from inside.
bool PolygonCollider::Contains(Vec2 p) const {
    bool isInside = false;
    for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
        const Vec2 a = points[i], b = points[last];
        if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) isInside = !isInside;
    }
    return isInside;
}

Ref<Collider> Pick(const Camera& camera, Vec2 screen, int layer) {
    for (auto& hit : Collider::At(camera.ScreenToWorld(screen))) {
        if (layer < 0 || hit.collider->sceneObject->layer == layer) return hit.collider;
    }
    return nullptr;
}

} // namespace Engine
