// Where a scene object stands: the geometry of SceneObject.

#include "engine/scene/scene_object.h"

namespace Engine {

// Raises the count here and on each ancestor, so whoever compares the root's count notices a
// change anywhere below it.
void SceneObject::Touch() {
    for (auto* object = this; object; object = object->parent) ++object->changes;
}

// Relies on ToWorld, which makes the parent known before the child: where an object is unknown,
// the walk can stop.
void SceneObject::Moved() {
    auto forget = [](auto& self, SceneObject& object) -> void {
        if (!object.isWorldKnown) return; // then nothing below is known either
        object.isWorldKnown = false;
        for (auto* child : object.children) self(self, *child);
    };
    forget(forget, *this);
    Touch();
}

// Rectangle

Vec2 SceneObject::AnchorPoint() const {
    // The pivot picks the point between the anchors. In a parent rectangle from -50 to 50, anchors
    // 0 and 1 with pivot 0.25 give -50 + 100 * 0.25 = -25.
    if (!hasRect || !parent || !parent->hasRect) return {};
    const Rect outer = parent->GetRect();
    return outer.Min() +
           outer.Size() * Vec2{Lerp(anchorMin.x, anchorMax.x, pivot.x), Lerp(anchorMin.y, anchorMax.y, pivot.y)};
}

Rect SceneObject::GetRect() const {
    if (!hasRect) return {};
    Vec2 size = sizeDelta;
    if (parent && parent->hasRect && anchorMin != anchorMax) size += parent->GetRect().Size() * (anchorMax - anchorMin);
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

void SceneObject::UseRect() {
    if (hasRect) return;
    hasRect = true;
    Moved();
}

void SceneObject::SetAnchoredPosition(Vec2 position) {
    if (AnchoredPosition() == position) return;
    anchoredX = position.x, anchoredY = position.y;
    Moved();
}

void SceneObject::SetSizeDelta(Vec2 size) {
    // Without a rectangle even an equal size goes on, because this call also gives the object its
    // rectangle.
    if (hasRect && sizeDelta == size) return;
    hasRect = true;
    sizeDelta = size;
    Moved();
}

void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
    if (hasRect && anchorMin == min && anchorMax == max) return;
    hasRect = true;
    anchorMin = min;
    anchorMax = max;
    Moved();
}

void SceneObject::SetPivot(Vec2 to) {
    if (hasRect && pivot == to) return;
    hasRect = true;
    pivot = to;
    Moved();
}

Vec2 SceneObject::OffsetMin() const { return AnchoredPosition() - sizeDelta * pivot; }
Vec2 SceneObject::OffsetMax() const { return AnchoredPosition() + sizeDelta * (Vec2{1, 1} - pivot); }

void SceneObject::SetOffsets(Vec2 min, Vec2 max) {
    // The size goes first, as the position is worked out from the new sizeDelta: offsets 10 and
    // -10 give a delta of -20 and, with pivot 0.5, a position of 10 - 10 = 0.
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + sizeDelta * pivot);
}

void SceneObject::SetSize(Vec2 size) {
    // What the parent contributes is taken off: for a wanted size of 80 where the anchors add 100,
    // sizeDelta becomes -20.
    const Vec2 stretched = GetRect().Size() - sizeDelta;
    SetSizeDelta(size - stretched);
}

std::array<Vec3, 4> SceneObject::WorldCorners() const {
    const Rect r = GetRect();
    const Matrix& m = ToWorld();
    return {m.Point({r.x, r.y}), m.Point({r.x, r.y + r.height}), m.Point({r.x + r.width, r.y + r.height}),
            m.Point({r.x + r.width, r.y})};
}

// Local place

Vec3 SceneObject::LocalPosition() const {
    const Vec2 anchor = AnchorPoint();
    return {float(anchor.x + anchoredX), float(anchor.y + anchoredY), z};
}

void SceneObject::SetLocalPosition(Vec3 position) {
    if (LocalPosition() == position) return;
    const Vec2 anchor = AnchorPoint();
    anchoredX = double(position.x) - anchor.x, anchoredY = double(position.y) - anchor.y;
    z = position.z;
    Moved();
}

// The angles are derived from the quaternion here, while SetLocalEuler keeps the ones it is given.
void SceneObject::SetLocalRotation(Quat to) {
    rotation = to;
    euler = to.Euler();
    Moved();
}

void SceneObject::SetLocalEuler(Vec3 degrees) {
    if (euler == degrees) return;
    euler = degrees;
    rotation = Quat::FromEuler(degrees);
    Moved();
}

void SceneObject::SetLocalScale(Vec3 to) {
    if (scale == to) return;
    scale = to;
    Moved();
}

// Place in the world

const Matrix& SceneObject::ToWorld() const {
    if (!isWorldKnown) {
        const Matrix own = Matrix::Place(LocalPosition(), rotation, scale);
        toWorld = parent ? parent->ToWorld() * own : own;
        isWorldKnown = true;
    }
    return toWorld;
}

// Undoes the placements from the root down, in each the position, then the rotation, then the
// scale. Unrotated at 10 with scale 2, world 14 gives (14 - 10) / 2 = 2. A scale of 0 gives 0
// instead of a division by zero.
Vec3 SceneObject::PointToLocal(Vec3 world) const {
    const Vec3 p = rotation.Inverse() * ((parent ? parent->PointToLocal(world) : world) - LocalPosition());
    auto by = [](float value, float s) { return s == 0 ? 0 : value / s; };
    return {by(p.x, scale.x), by(p.y, scale.y), by(p.z, scale.z)};
}

Vec3 SceneObject::Position() const { return ToWorld().Point({}); }

void SceneObject::SetPosition(Vec3 position) { SetLocalPosition(parent ? parent->PointToLocal(position) : position); }

Quat SceneObject::Rotation() const { return parent ? parent->Rotation() * rotation : rotation; }

void SceneObject::SetRotation(Quat to) { SetLocalRotation(parent ? parent->Rotation().Inverse() * to : to); }

// Multiplies axis by axis and leaves rotation out, so it is approximate for a turned object below
// an unevenly scaled parent.
Vec3 SceneObject::LossyScale() const { return parent ? parent->LossyScale() * scale : scale; }

} // namespace Engine
