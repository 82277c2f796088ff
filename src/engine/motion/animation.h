#pragma once
// Animations that a layout brings along: named clips of keys for the nodes below.
//
//     <clips><clip name="idle" length="2" loop="true"><track node="head" property="rotation" keys="0:0 1:3 2:0"/>
//     <event at="1.5" name="blink"/></clip></clips>
//
// Properties: position, x, y, scale, scaleX, scaleY, rotation, alpha, active, sprite. Keys are time:value[:ease], with
// the ease on the way to that key; positions are anchored ones, a position or scale may be "x,y", a sprite
// "atlas/name". A track may name several nodes that move alike. A looping clip goes on from its last key to its first.

#include "engine/base/delegate.h"
#include "engine/base/value.h"
#include "engine/drawing/graphic.h"
#include "engine/motion/ease.h"
#include "engine/scene/template.h"

#include <map>

namespace Engine {

struct AnimatedProperty; // how it is read and written

struct AnimationKey {
    float time = 0;
    Vec3 value;
    Ptr<Sprite> sprite;
    Ease ease = Ease::InOutSine;
};
struct AnimationTrack {
    std::string node; // the node's path below the animated object, "" for itself
    const AnimatedProperty* property = nullptr;
    std::vector<AnimationKey> keys;
};
struct AnimationClip {
    std::string name;
    float length = 0; // up to the last key when none is given
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<std::pair<float, std::string>> events;
};

class AnimationSet : public Asset {
public:
    SHARED_TYPE(AnimationSet, Asset)
    AnimationSet() = default;
    // Throws for a broken one. Without a finder, tracks of sprites show nothing.
    explicit AnimationSet(const std::string& xml, const AssetFinder& find = nullptr);
    std::vector<AnimationClip> clips;
    const AnimationClip* Find(std::string_view name) const;
    size_t Bytes() const override;
};

// A clip with the nodes that it moves.
class BoundClip {
public:
    BoundClip() = default;
    BoundClip(Ptr<AnimationSet> set, const AnimationClip& clip, const SceneObject& root);
    const AnimationClip* operator->() const { return clip; }
    const Ptr<AnimationSet>& Set() const { return set; }
    void Show(double time, bool loop) const;

    struct Value {
        Ref<SceneObject> node;
        const AnimatedProperty* property;
        AnimationKey key;
    };
    std::vector<Value> Values() const; // what it would change, as it is now
    static void Show(const std::vector<Value>& values);

private:
    Ptr<AnimationSet> set; // keeps the clip
    const AnimationClip* clip = nullptr;
    std::vector<Ref<SceneObject>> nodes; // one a track; absent where the object has none
};

// Plays states of its set; the first clip starts when the object becomes active.
class Animator : public Component {
public:
    SHARED_TYPE(Animator, Component, animations, speed, playOnEnable, patience)
    Ptr<AnimationSet> animations; // without it nothing moves any more
    float speed = 1;              // 0 holds the frame
    bool playOnEnable = true;
    float patience = 0; // seconds that a loop stands at its start before each round

    void Play(const std::string& clip, int layer = 0, float normalizedTime = 0); // shown at once
    float Length(const std::string& clip) const;                                 // 0 when there is none
    void OnEnable() override;
    void Move(); // in the tween phase
    Listeners<const std::string&> onEvent;

private:
    struct Playing {
        BoundClip clip;
        double time = 0;
        bool isFresh = true; // what lies at its very start is still to come
    };
    double Patience(const BoundClip& clip) const { return clip->loop ? patience : 0; }
    void Show(const Playing& playing) const;
    void Move(int layer);
    void Tell(const BoundClip& clip, double from, double to);
    std::map<int, Playing> layers;
};

// One playing of a skeletal animation.
class TrackEntry : public Counted {
public:
    SHARED_TYPE(TrackEntry, Counted)
    std::string animation;
    bool loop = false;
    float time = 0, timeScale = 1;
    Action complete; // at each end, so once for one that doesn't loop; it may start the next
};

// A body of parts moved by named animations, with set-up values to go back to.
class Skeleton : public Component {
public:
    SHARED_TYPE(Skeleton, Component, animations, startAnimation, startLoop, timeScale)
    Ptr<AnimationSet> animations;
    std::string startAnimation;
    bool startLoop = true;
    float timeScale = 1; // 0 freezes

    // Shown at once; what only the track's last animation moved goes back to its set-up value. Absent when it has none
    // of that name.
    Ptr<TrackEntry> SetAnimation(int track, const std::string& name, bool loop);
    void ClearTracks(); // the pose stays
    void SetToSetupPose();
    float Duration(const std::string& name) const; // 0 when the skeleton lacks it
    void OnCreate() override;
    void OnEnable() override;
    void Move(); // in the tween phase

private:
    struct Track {
        Ptr<TrackEntry> entry;
        BoundClip clip;
    };
    void LearnSetup();
    void Move(Track track);

    std::map<int, Track> tracks;
    Ptr<AnimationSet> learned; // whose set-up values these are
    std::vector<BoundClip::Value> setup;
};

} // namespace Engine
