// Showing a clip at any point of its time.

#include "engine/motion/animated_property.h"

namespace Engine {

namespace {

// Finds the keys on both sides of the time and blends them with the ease of the later one. In a
// loop of length 4 with keys at 1 and 3, the way around takes 1 - 3 + 4 = 2 seconds: time 3.5 is a
// quarter of it, time 0.5 three quarters.
AnimationKey ValueAt(const AnimationTrack& track, float time, float length, bool loop) {
    const auto& keys = track.keys;
    // The first key later than the time, so a time right on a key starts from that key.
    auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, auto& key) { return t < key.time; });
    const bool isBehind = next == keys.end(), isBefore = next == keys.begin();
    // Around the end a loop goes from its last key to its first, unless the last lies at the very end.
    const bool isAround = (isBehind || isBefore) && loop && keys.back().time < length;
    if ((isBehind || isBefore) && !isAround) return isBehind ? keys.back() : keys.front();
    const AnimationKey& from = isAround ? keys.back() : next[-1];
    const AnimationKey& to = isAround ? keys.front() : *next;
    if (track.property->isStep) return from;
    const float way = to.time - from.time + (isAround ? length : 0);
    const float done = time - from.time + (isBefore ? length : 0);
    return {.value = Lerp(from.value, to.value, Eased(to.ease, way > 0 ? done / way : 1))};
}

} // namespace

// Looks the nodes up once, here. Absent ones keep their place in the list, because it shares its
// index with the tracks.
BoundClip::BoundClip(Ptr<AnimationSet> s, const AnimationClip& c, const SceneObject& root)
    : set(std::move(s)), clip(&c) {
    for (auto& track : clip->tracks)
        nodes.push_back(track.node.empty() ? Ref<SceneObject>(const_cast<SceneObject*>(&root))
                                           : root.ChildAt(track.node));
}

void BoundClip::Show(double time, bool loop) const {
    if (!clip) return;
    const float length = clip->length;
    // Wrapped while still a double, so a loop that has run for long keeps its precision. A length
    // of 0 would make fmod give no number.
    const float at = loop && length > 0 ? float(std::fmod(time, length)) : float(time);
    for (size_t i = 0; i < nodes.size(); ++i) {
        const auto& track = clip->tracks[i];
        if (nodes[i]) track.property->write(*nodes[i], ValueAt(track, at, length, loop));
    }
}

std::vector<BoundClip::Value> BoundClip::Values() const {
    std::vector<Value> values;
    for (size_t i = 0; i < nodes.size(); ++i) {
        const auto* property = clip->tracks[i].property;
        if (nodes[i]) values.push_back({nodes[i], property, property->read(*nodes[i])});
    }
    return values;
}

void BoundClip::Show(const std::vector<Value>& values) {
    for (auto& value : values) {
        // A node may have gone since its value was read.
        if (value.node) value.property->write(*value.node, value.key);
    }
}

} // namespace Engine
