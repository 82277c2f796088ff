#pragma once
// Animations that a layout brings along: named clips of keys for the nodes below.
//
//     <clips><clip name="idle" length="2" loop="true"><track node="head" property="rotation" keys="0:0 1:3 2:0"/>
//     <event at="1.5" name="blink"/></clip></clips>
//
// Properties: position, x, y, scale, scaleX, scaleY, rotation, alpha, active, sprite. Keys are time:value[:ease].

#include "engine/delegate.h"
#include "engine/graphic.h"
#include "engine/value.h"

#include <map>

namespace Engine {

struct AnimationKey {
    float time = 0;
    Vec3 value;
    std::string text; // for a sprite
};
struct AnimationTrack {
    std::string node, property; // the node's path below the animated object, "" for itself
    std::vector<AnimationKey> keys;
};
struct AnimationClip {
    std::string name;
    float length = 0;
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<std::pair<float, std::string>> events;
};

class AnimationSet : public Asset {
public:
    TYPE(AnimationSet, Asset)
    AnimationSet() = default;
    explicit AnimationSet(const std::string& xml); // throws for a broken one
    std::vector<AnimationClip> clips;
    const AnimationClip* Find(std::string_view name) const;
};

// Plays states of its set; the first clip starts when the object becomes active.
class Animator : public Component {
public:
    TYPE(Animator, Component, animations, speed, playOnEnable)
    Ptr<AnimationSet> animations;
    float speed = 1; // 0 holds the frame
    bool playOnEnable = true;

    void Play(const std::string& clip, int layer = 0, float normalizedTime = 0);
    float Length(const std::string& clip) const; // 0 when there is none
    void OnEnable() override;
    void OnUpdate() override;
    Listeners<const std::string&> onEvent;

private:
    std::string playing;
    float time = 0;
};

// One playing of a skeletal animation.
class TrackEntry : public Counted {
public:
    TYPE(TrackEntry, Counted)
    std::string animation;
    bool loop = false;
    float time = 0, timeScale = 1;
    Action complete; // once for one that doesn't loop; it may start the next
};

// A body of parts moved by named animations, with set-up values to go back to.
class Skeleton : public Component {
public:
    TYPE(Skeleton, Component, animations, startAnimation, startLoop, timeScale)
    Ptr<AnimationSet> animations;
    std::string startAnimation;
    bool startLoop = true;
    float timeScale = 1; // 0 freezes

    Ptr<TrackEntry> SetAnimation(int track, const std::string& name, bool loop); // absent when it has none of that name
    void ClearTracks();
    void SetToSetupPose();
    float Duration(const std::string& name) const; // 0 when the skeleton lacks it
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::map<int, Ptr<TrackEntry>> tracks;
    std::vector<std::pair<Ref<SceneObject>, std::array<Vec3, 3>>> setup;
};

} // namespace Engine
