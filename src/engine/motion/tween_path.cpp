// Tweens along a way of several points.

#include "engine/motion/tween_state.h"
#include "engine/system/random.h"

namespace Engine {

namespace {

// A line through points that can be asked for by distance. StartAt sums the lengths of small steps
// along it; At searches those sums and turns a share of the length into a step for Curve.
class Way {
public:
    Way(std::vector<Vec3> p, bool smooth) : given(std::move(p)), isSmooth(smooth) {}

    void StartAt(Vec3 start) {
        points = {start};
        for (Vec3 point : given) {
            if (point != points.back()) points.push_back(point);
        }
        lengths = {0};
        // Three points give steps 1 to 20 and so 21 sums. A single point gives no steps, which
        // matters because Curve needs two points.
        for (size_t step = 1; step < points.size() * Steps - Steps + 1; ++step) {
            lengths.push_back(lengths.back() + (Curve(step) - Curve(step - 1)).Length());
        }
    }

    // After a part of its length, so that the speed is even.
    Vec3 At(float part) const {
        // Easing may run past either end; the object then waits at the last point, or at the first
        // through the max below.
        if (part >= 1 || points.size() == 1) return points.back();
        const float length = std::max(part, 0.0f) * lengths.back();
        // The first sum beyond the length; leaving out the last entry keeps next in range. With
        // sums 0, 1, 3 and a length of 2, next is 2 and Curve is asked for step 1.5.
        const size_t next = std::upper_bound(lengths.begin(), lengths.end() - 1, length) - lengths.begin();
        const float before = lengths[next - 1], step = lengths[next] - before;
        return Curve(float(next - 1) + (step > 0 ? (length - before) / step : 0));
    }

private:
    static constexpr size_t Steps = 10; // between two points

    Vec3 Curve(float step) const {
        const size_t i = std::min(size_t(step) / Steps, points.size() - 2);
        const float t = step / Steps - float(i);
        const Vec3 a = points[i], b = points[i + 1];
        if (!isSmooth) return Lerp(a, b, t);
        // At the ends the missing neighbour is mirrored. With just two points this makes the
        // squared and cubed terms vanish, so a smooth path is straight.
        const Vec3 before = i > 0 ? points[i - 1] : a * 2 - b;
        const Vec3 after = i + 2 < points.size() ? points[i + 2] : b * 2 - a;
        return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
                (a * 3 - before - b * 3 + after) * (t * t * t)) *
               0.5f;
    }

    std::vector<Vec3> given, points;
    std::vector<float> lengths; // up to each step
    bool isSmooth;
};

template <auto Get, auto Set>
Tween Along(Ref<SceneObject> object, std::vector<Vec3> points, float seconds, bool smooth) {
    auto way = std::make_shared<Way>(std::move(points), smooth);
    // Used as the getter, which ValueTween::Begin calls once: the way is laid from where the
    // object is then, and the value tweened is the part from 0 to 1.
    auto begin = [=] {
        way->StartAt(((*object).*Get)());
        return 0.0f;
    };
    return Tweens::Make<float>(
        Ref<Object>(object), begin, [=](float part) { ((*object).*Set)(way->At(part)); }, 1, seconds);
}

} // namespace

namespace Tweens {

Tween Path(Ref<SceneObject> object, std::vector<Vec3> world, float seconds, bool smooth) {
    return Along<&SceneObject::Position, &SceneObject::SetPosition>(object, std::move(world), seconds, smooth);
}

Tween PathLocal(Ref<SceneObject> object, std::vector<Vec3> local, float seconds, bool smooth) {
    return Along<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(object, std::move(local), seconds,
                                                                              smooth);
}

Tween Shake(Ref<SceneObject> object, float seconds, float strength) {
    struct Shaking {
        Vec3 rest;
        std::vector<Vec3> offsets; // weaker and weaker, the last is none
    };
    constexpr float PerSecond = 20;
    auto shaking = std::make_shared<Shaking>();
    auto begin = [=] {
        shaking->rest = object->LocalPosition();
        // Half a second gives 10 sections: a zero, nine offsets of 0.9 down to 0.1 of the
        // strength, and a zero, so it starts and ends at rest.
        const int count = std::max(2, int(seconds * PerSecond));
        shaking->offsets = {{}};
        float angle = Random::Range(0.0f, 360.0f);
        for (int i = 1; i < count; ++i) {
            const Vec3 out = Quat::AngleAxis(angle, {0, 0, 1}) * Vec3(strength, 0);
            shaking->offsets.push_back(out * (1 - float(i) / float(count)));
            // Half a turn, give or take 60 degrees, so each offset lies roughly opposite the one
            // before.
            angle += 180 + Random::Range(-60.0f, 60.0f);
        }
        shaking->offsets.push_back({});
        return 0.0f;
    };
    auto show = [=](float part) {
        const auto& offsets = shaking->offsets;
        const float at = std::clamp(part, 0.0f, 1.0f) * float(offsets.size() - 1);
        const size_t i = std::min(size_t(at), offsets.size() - 2);
        object->SetLocalPosition(shaking->rest + Lerp(offsets[i], offsets[i + 1], at - float(i)));
    };
    // Gives each section the same time; the fading is already in the offsets.
    return Make<float>(Ref<Object>(object), begin, show, 1, seconds).SetEase(Ease::Linear);
}

} // namespace Tweens
} // namespace Engine
