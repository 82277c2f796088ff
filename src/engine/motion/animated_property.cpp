#include "engine/motion/animated_property.h"

namespace Engine {

namespace {

using Node = SceneObject&;
using Key = const AnimationKey&;

AnimationKey Keep(Vec3 value) { return {.value = value}; }
AnimationKey Keep(float value) { return Keep(Vec3(value, value, value)); }

// Of a group as a whole, else of the picture.
float* AlphaOf(Node node) {
    if (auto group = node.GetComponent<CanvasGroup>()) return &group->alpha;
    if (auto graphic = node.GetComponent<Graphic>()) return &graphic->color.a;
    if (auto sprite = node.GetComponent<SpriteRenderer>()) return &sprite->color.a;
    return nullptr;
}

Ptr<Sprite>* SpriteOf(Node node) {
    if (auto image = node.GetComponent<Image>()) return &image->sprite;
    if (auto sprite = node.GetComponent<SpriteRenderer>()) return &sprite->sprite;
    return nullptr;
}

void Place(Node node, float Vec2::*axis, float value) {
    Vec2 position = node.AnchoredPosition();
    position.*axis = value;
    node.SetAnchoredPosition(position);
}

void Scale(Node node, float Vec3::*axis, float value) {
    Vec3 scale = node.LocalScale();
    scale.*axis = value;
    node.SetLocalScale(scale);
}

const AnimatedProperty Properties[] = {
    {"position", [](Node n) { return Keep(Vec3(n.AnchoredPosition())); },
     [](Node n, Key key) { n.SetAnchoredPosition(key.value); }},
    {"x", [](Node n) { return Keep(n.AnchoredPosition().x); },
     [](Node n, Key key) { Place(n, &Vec2::x, key.value.x); }},
    {"y", [](Node n) { return Keep(n.AnchoredPosition().y); },
     [](Node n, Key key) { Place(n, &Vec2::y, key.value.x); }},
    {"scale", [](Node n) { return Keep(n.LocalScale()); },
     [](Node n, Key key) {
         n.SetLocalScale({key.value.x, key.value.y, n.LocalScale().z});
     }},
    {"scaleX", [](Node n) { return Keep(n.LocalScale().x); }, [](Node n, Key key) { Scale(n, &Vec3::x, key.value.x); }},
    {"scaleY", [](Node n) { return Keep(n.LocalScale().y); }, [](Node n, Key key) { Scale(n, &Vec3::y, key.value.x); }},
    {"rotation", [](Node n) { return Keep(n.LocalEuler().z); },
     [](Node n, Key key) {
         n.SetLocalEuler({n.LocalEuler().x, n.LocalEuler().y, key.value.x});
     }},
    {"alpha",
     [](Node n) {
         const float* alpha = AlphaOf(n);
         return Keep(alpha ? *alpha : 1);
     },
     [](Node n, Key key) {
         if (float* alpha = AlphaOf(n)) *alpha = key.value.x;
     }},
    {"active", [](Node n) { return Keep(n.IsActive()); }, [](Node n, Key key) { n.SetActive(key.value.x != 0); }, true},
    {"sprite",
     [](Node n) {
         const Ptr<Sprite>* sprite = SpriteOf(n);
         return AnimationKey{.sprite = sprite ? *sprite : nullptr};
     },
     [](Node n, Key key) {
         if (Ptr<Sprite>* sprite = SpriteOf(n); sprite && key.sprite) *sprite = key.sprite;
     },
     true, true},
};

} // namespace

const AnimatedProperty* AnimatedProperty::Find(std::string_view name) {
    for (auto& property : Properties) {
        if (property.name == name) return &property;
    }
    return nullptr;
}

} // namespace Engine
