// What can be tweened.

#include "engine/motion/tween_state.h"

namespace Engine {

namespace {

// Turns by moving the three Euler angles as plain numbers, each axis on its own, so the way round
// depends on the numbers in start and end.
class Rotation : public ValueTween<Vec3> {
public:
    // Relative is left to ValueTween::Begin, which adds the goal to the start. Beyond360 changes
    // no numbers, so going from 0 to 720 makes two full turns.
    explicit Rotation(Turn t) : turn(t) { isRelative = turn == Turn::Relative; }

protected:
    // The base has to run first, as it reads start and sets end. Just the start is rewritten
    // afterwards, so the tween still finishes on the angles asked for.
    void Begin() override {
        ValueTween::Begin();
        if (turn != Turn::Shortest) return;
        // The same rotation, written so that the numbers go the short way.
        auto near = [](float from, float to) { return from + 360 * std::ceil((to - from - 180) / 360); };
        // Leaves end - start above -180 and at most 180 on each axis. From 350 to 10, ceil(-520 /
        // 360) is -1, so the start becomes -10 and the way is 20 degrees forward instead of 340
        // back.
        start = {near(start.x, end.x), near(start.y, end.y), near(start.z, end.z)};
    }

private:
    Turn turn;
};

// A tween of one of the object's properties, or of a part of it.
template <auto Get, auto Set, class V> Tween Of(Ref<SceneObject> object, V to, float seconds) {
    // V(...) widens what getters return as a Vec2. The object is also passed as what is moved, so
    // MoveTo finds it gone and ends the tween before these functions would dereference it.
    return Tweens::Make<V>(
        Ref<Object>(object), [object] { return V(((*object).*Get)()); }, [object](V v) { ((*object).*Set)(v); }, to,
        seconds);
}

template <auto Get, auto Set, auto Axis> Tween AxisOf(Ref<SceneObject> object, float to, float seconds) {
    return Tweens::Make<float>(
        Ref<Object>(object), [object] { return ((*object).*Get)().*Axis; },
        [object](float v) {
            // Read afresh at every step, so the other axes keep what was written to them
            // meanwhile; MoveX and MoveY can run on one object side by side.
            auto whole = ((*object).*Get)();
            whole.*Axis = v;
            ((*object).*Set)(whole);
        },
        to, seconds);
}

// A tween of a field.
template <auto Field, class T, class V> Tween OfField(Ref<T> owner, V to, float seconds) {
    return Tweens::Make<V>(
        Ref<Object>(owner), [owner] { return (*owner).*Field; }, [owner](V v) { (*owner).*Field = v; }, to, seconds);
}

// The tweens of scales: they can be ended without the others of their object.
std::vector<std::pair<Ref<SceneObject>, Tween>>& Scaling() {
    // Never destroyed, so the list can still be used while other statics are torn down at exit.
    static auto& tweens = *new std::vector<std::pair<Ref<SceneObject>, Tween>>;
    return tweens;
}

Tween OfScale(Ref<SceneObject> object, Tween tween) {
    // Ended ones are dropped whenever a new one comes, which keeps the list from growing with
    // every scale tween ever made.
    std::erase_if(Scaling(), [](auto& other) { return !other.second.IsActive(); });
    Scaling().emplace_back(object, tween);
    return tween;
}

template <class T> Tween AlphaOf(Ref<T> owner, float to, float seconds) {
    return Tweens::Make<float>(
        Ref<Object>(owner), [owner] { return owner->color.a; }, [owner](float a) { owner->color.a = a; }, to, seconds);
}

} // namespace

namespace Tweens {

using O = SceneObject;

Tween Float(std::function<float()> get, std::function<void(float)> set, float to, float seconds) {
    // There is no moved object whose loss could end this tween, and KillAll finds it only by what
    // SetTarget has named.
    return Make<float>({}, std::move(get), std::move(set), to, seconds);
}
Tween Value(float from, float to, float seconds, std::function<void(float)> set) {
    return Make<float>(
        {}, [from] { return from; }, std::move(set), to, seconds);
}

Tween Move(Ref<O> o, Vec3 to, float s) { return Of<&O::Position, &O::SetPosition>(o, to, s); }
Tween MoveX(Ref<O> o, float to, float s) { return AxisOf<&O::Position, &O::SetPosition, &Vec3::x>(o, to, s); }
Tween MoveY(Ref<O> o, float to, float s) { return AxisOf<&O::Position, &O::SetPosition, &Vec3::y>(o, to, s); }
Tween MoveLocal(Ref<O> o, Vec3 to, float s) { return Of<&O::LocalPosition, &O::SetLocalPosition>(o, to, s); }
Tween MoveLocalX(Ref<O> o, float to, float s) {
    return AxisOf<&O::LocalPosition, &O::SetLocalPosition, &Vec3::x>(o, to, s);
}
Tween MoveLocalY(Ref<O> o, float to, float s) {
    return AxisOf<&O::LocalPosition, &O::SetLocalPosition, &Vec3::y>(o, to, s);
}
Tween MoveAnchored(Ref<O> o, Vec2 to, float s) {
    return Of<&O::AnchoredPosition, &O::SetAnchoredPosition>(o, Vec3(to), s);
}
Tween MoveAnchoredX(Ref<O> o, float to, float s) {
    return AxisOf<&O::AnchoredPosition, &O::SetAnchoredPosition, &Vec2::x>(o, to, s);
}
Tween MoveAnchoredY(Ref<O> o, float to, float s) {
    return AxisOf<&O::AnchoredPosition, &O::SetAnchoredPosition, &Vec2::y>(o, to, s);
}
Tween Size(Ref<O> o, Vec2 to, float s) { return Of<&O::SizeDelta, &O::SetSizeDelta>(o, Vec3(to), s); }
Tween Scale(Ref<O> o, Vec3 to, float s) { return OfScale(o, Of<&O::LocalScale, &O::SetLocalScale>(o, to, s)); }
Tween Scale(Ref<O> o, float to, float s) { return Scale(o, Vec3(to, to, to), s); }
Tween ScaleX(Ref<O> o, float to, float s) {
    return OfScale(o, AxisOf<&O::LocalScale, &O::SetLocalScale, &Vec3::x>(o, to, s));
}
Tween ScaleY(Ref<O> o, float to, float s) {
    return OfScale(o, AxisOf<&O::LocalScale, &O::SetLocalScale, &Vec3::y>(o, to, s));
}

void KillScale(Ref<O> object) {
    // Goes through a copy, because Kill runs OnKill calls, and one that starts another scale tween
    // would change the list under the loop.
    for (auto& [scaled, tween] : std::vector(Scaling())) {
        if (scaled == object) tween.Kill();
    }
}

Tween Rotate(Ref<O> o, Vec3 to, float seconds, Turn turn) {
    // Built by hand, as Make creates a plain ValueTween that knows nothing of turns.
    auto tween = std::make_shared<Rotation>(turn);
    tween->moved = Ref<Object>(o);
    tween->get = [o] { return o->LocalEuler(); };
    tween->set = [o](Vec3 degrees) { o->SetLocalEuler(degrees); };
    tween->goal = to;
    tween->length = seconds;
    Enlist(tween);
    return Tween(tween);
}

Tween ColorTo(Ref<Graphic> g, Color to, float s) { return OfField<&Graphic::color>(g, to, s); }
Tween ColorTo(Ref<SpriteRenderer> r, Color to, float s) { return OfField<&SpriteRenderer::color>(r, to, s); }
Tween Alpha(Ref<Graphic> g, float to, float s) { return AlphaOf(g, to, s); }
Tween Alpha(Ref<SpriteRenderer> r, float to, float s) { return AlphaOf(r, to, s); }
Tween Alpha(Ref<CanvasGroup> group, float to, float s) { return OfField<&CanvasGroup::alpha>(group, to, s); }
Tween FadedAlpha(Ref<Graphic> g, float to, float s) { return OfField<&Graphic::fadedAlpha>(g, to, s).SetUnscaled(); }
Tween Fill(Ref<Image> image, float to, float s) { return OfField<&Image::fillAmount>(image, to, s); }

// The interval sets the sequence's length and the call is put at its end. Returning a Tween slices
// the Sequence, which loses nothing, since the handle is just the shared state.
Tween DelayedCall(float seconds, Action call) { return Sequence().Interval(seconds).Call(std::move(call)); }

} // namespace Tweens
} // namespace Engine
