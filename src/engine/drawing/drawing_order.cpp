#include "engine/drawing/drawing_order.h"

#include "engine/drawing/graphic.h"
#include "engine/scene/world.h"

#include <unordered_map>

namespace Engine {

namespace {

enum Role : uint16_t {
    Draws = 1,
    IsWidget = 2,
    SortsCanvas = 4,
    Fades = 8,
    GroupsSorting = 16,
    ClipsRect = 32,
    Masks = 64,
    ComesWhole = 128,
};

// What a component of that class does to the picture: asked of the first one only.
uint16_t RoleOf(Component& component) {
    static auto& known = *new std::unordered_map<const Type*, uint16_t>;
    auto [found, isNew] = known.try_emplace(&component.GetType());
    if (isNew) {
        auto when = [&](auto* is, Role role) { return is ? role : 0; };
        found->second = uint16_t(
            when(dynamic_cast<Drawable*>(&component), Draws) | when(dynamic_cast<Graphic*>(&component), IsWidget) |
            when(dynamic_cast<Canvas*>(&component), SortsCanvas) | when(dynamic_cast<CanvasGroup*>(&component), Fades) |
            when(dynamic_cast<SortingGroup*>(&component), GroupsSorting) |
            when(dynamic_cast<RectMask*>(&component), ClipsRect) | when(dynamic_cast<Mask*>(&component), Masks) |
            when(dynamic_cast<AppearsWhole*>(&component), ComesWhole));
    }
    return found->second;
}

int64_t Key(bool isOverlay, std::string_view layer, int order) {
    return (int64_t(isOverlay) << 48) + (int64_t(SortingLayers::IndexOf(layer)) << 32) + order;
}

void ClipTo(Picture::Surround& surround, const SceneObject& object) {
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
    for (Vec2 corner : object.WorldCorners()) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    if (surround.isClipped) {
        min = {std::max(min.x, surround.clipMin.x), std::max(min.y, surround.clipMin.y)};
        max = {std::min(max.x, surround.clipMax.x), std::min(max.y, surround.clipMax.y)};
    }
    surround.isClipped = true;
    surround.clipMin = min;
    surround.clipMax = max;
}

} // namespace

class PictureWalk {
public:
    explicit PictureWalk(Picture& picture) : picture(picture) {}

    // What the tree above says.
    struct Above {
        int64_t key = Key(false, "Default", 0);
        float alpha = 1;
        uint32_t surround = 0;
        AppearsWhole* whole = nullptr;
        bool isOnCanvas = false, isOverlay = false, isGrouped = false;
    };

    void Visit(SceneObject& object, Above above) {
        if (!object.isActiveInTree || object.scale.x == 0 || object.scale.y == 0) return;
        uint16_t roles = 0;
        for (auto* component : object.components) {
            if (component->IsActiveAndEnabled()) roles |= RoleOf(*component);
        }
        if (roles & SortsCanvas) TakeCanvas(object, above);
        if (roles & Fades) {
            for (auto& group : object.GetComponents<CanvasGroup>()) {
                if (group->IsActiveAndEnabled()) above.alpha *= group->alpha;
            }
            if (above.alpha <= 0) return;
        }
        if (roles & ComesWhole) above.whole = &*object.GetComponent<AppearsWhole>();
        if (!(roles & GroupsSorting)) return Add(object, above, roles);

        const int64_t groupKey = above.key;
        const size_t first = picture.shown.size();
        above.key = Key(above.isOverlay, "Default", 0);
        above.isGrouped = true;
        Add(object, above, roles);
        Sort(first);
        for (size_t i = first; i < picture.shown.size(); ++i) picture.shown[i].key = groupKey;
    }

    void AddBelow(SceneObject& object, const Above& above) {
        for (size_t i = 0; i < object.children.size(); ++i) Visit(*object.children[i], above);
    }

    void Sort(size_t first) {
        auto isBefore = [](const Picture::Shown& a, const Picture::Shown& b) { return a.key < b.key; };
        const auto begin = picture.shown.begin() + ptrdiff_t(first), end = picture.shown.end();
        if (!std::is_sorted(begin, end, isBefore)) std::stable_sort(begin, end, isBefore);
    }

private:
    static void TakeCanvas(SceneObject& object, Above& above) {
        const auto canvas = object.GetComponent<Canvas>();
        const bool isRoot = !above.isOnCanvas;
        above.isOnCanvas = true;
        if (isRoot) above.isOverlay = canvas->isOverlay;
        if (isRoot || canvas->overrideSorting) {
            above.key = Key(above.isOverlay, canvas->sortingLayer, canvas->sortingOrder);
        }
    }

    void Add(SceneObject& object, const Above& above, uint16_t roles) {
        if (roles & Draws) {
            for (auto* component : object.components) {
                const uint16_t role = RoleOf(*component);
                if (role & Draws && component->IsActiveAndEnabled()) {
                    AddDrawable(static_cast<Drawable&>(*component), above, role & IsWidget, roles & Masks);
                }
            }
        }
        Above below = above;
        if (roles & (ClipsRect | Masks)) below.surround = Surround(object, above.surround, roles);
        AddBelow(object, below);
    }

    void AddDrawable(Drawable& drawable, const Above& above, bool isWidget, bool isMask) {
        int64_t key = above.key;
        if (!isWidget && drawable.HasOwnSorting()) {
            const auto [layer, order] = drawable.OwnSorting();
            const int64_t own = Key(above.isOverlay, layer, order);
            if (!above.isOnCanvas || above.isGrouped || own != Key(above.isOverlay, "Default", 0)) key = own;
        }
        const bool isMaskable = !isWidget || static_cast<Graphic&>(drawable).maskable;
        const auto mask = isMask ? drawable.sceneObject->GetComponent<Mask>() : nullptr;
        picture.shown.push_back({&drawable, key, isMaskable ? above.surround : 0, above.alpha, isWidget,
                                 above.isOverlay, mask && !mask->showGraphic, above.whole});
    }

    uint32_t Surround(SceneObject& object, uint32_t outer, uint16_t roles) {
        Picture::Surround surround = picture.surrounds[outer];
        if (roles & ClipsRect) ClipTo(surround, object);
        if (roles & Masks && object.GetComponent<Graphic>()) surround.masks.push_back(&*object.GetComponent<Mask>());
        picture.surrounds.push_back(std::move(surround));
        return uint32_t(picture.surrounds.size() - 1);
    }

    Picture& picture;
};

void Picture::Collect() {
    shown.clear();
    surrounds.assign(1, {});
    PictureWalk walk(*this);
    for (auto& root : World::Get().Roots()) {
        if (root) walk.Visit(*root, {});
    }
    walk.Sort(0);
}

std::vector<Drawable*> DrawOrder() {
    Picture picture;
    picture.Collect();
    std::vector<Drawable*> order;
    order.reserve(picture.shown.size());
    for (auto& shown : picture.shown) order.push_back(shown.drawable);
    return order;
}

bool IsUnmasked(const Drawable& drawable, Vec2 world) {
    if (auto* graphic = dynamic_cast<const Graphic*>(&drawable); graphic && !graphic->maskable) return true;
    for (auto object = drawable.sceneObject->Parent(); object; object = object->Parent()) {
        if (auto clip = object->GetComponent<RectMask>(); clip && clip->IsActiveAndEnabled()) {
            if (!object->GetRect().Contains(object->PointToLocal(world))) return false;
        }
        if (auto mask = object->GetComponent<Mask>(); mask && mask->IsActiveAndEnabled()) {
            auto shape = object->GetComponent<Graphic>();
            if (shape && !shape->IsHit(object->PointToLocal(world))) return false;
        }
    }
    return true;
}

} // namespace Engine
