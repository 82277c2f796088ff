/*
 * Moves the clips of animators and skeletons. Components join a list when they are enabled, and
 * MoveAnimations walks both lists, animators first. Each Move adds the scaled time step, shows the
 * pose through BoundClip and only then calls handlers for events or ends, since a handler may
 * start another animation. Starting a clip binds it to its nodes and shows it at once. A skeleton
 * also remembers set-up values, so that a change of animation can put back what the last one
 * moved.
 */
#include "engine/motion/animation.h"

#include "engine/motion/motion.h"
#include "engine/motion/rest.h"
#include "engine/system/time.h"

#include <fmt/format.h>

namespace Engine {

namespace {

// Made with new and never freed, so the list stays usable while other static objects are destroyed
// at exit.
auto& Animators() {
    static auto& all = *new Movers<Animator>;
    return all;
}
auto& Skeletons() {
    static auto& all = *new Movers<Skeleton>;
    return all;
}

// A component without a set is treated like one whose set lacks the name.
const AnimationClip* Find(const Ptr<AnimationSet>& set, const std::string& name) {
    return set ? set->Find(name) : nullptr;
}

const AnimationClip* FindOrSay(const Component& owner, const Ptr<AnimationSet>& set, const std::string& name) {
    auto* clip = Find(set, name);
    if (!clip) Log::Warning(fmt::format("\"{}\" has no animation \"{}\"", owner.sceneObject->name, name));
    return clip;
}

float LengthOf(const AnimationClip* clip) { return clip ? clip->length : 0; }

} // namespace

void MoveAnimations() {
    Animators().Move();
    Skeletons().Move();
}

// Animator

void Animator::OnEnable() {
    Animators().Add(this);
    if (playOnEnable && animations && !animations->clips.empty()) Play(animations->clips.front().name);
}

void Animator::Play(const std::string& name, int layer, float normalizedTime) {
    auto* clip = FindOrSay(*this, animations, name);
    if (!clip) return;
    auto& playing = layers[layer] = {BoundClip(animations, *clip, *sceneObject), normalizedTime * clip->length};
    Show(playing);
}

// With length 2 and patience 1 a round takes 3 seconds: time 0.5 shows 0, time 2.5 shows 1.5, and
// time 3.5 waits at 0 again. Without a wait the time goes on unwrapped, and BoundClip::Show wraps
// it.
void Animator::Show(const Playing& playing) const {
    const double wait = Patience(playing.clip);
    const double at =
        wait > 0 ? std::max(0.0, std::fmod(playing.time, playing.clip->length + wait) - wait) : playing.time;
    playing.clip.Show(at, playing.clip->loop);
}

float Animator::Length(const std::string& clip) const { return LengthOf(Find(animations, clip)); }

void Animator::Move() {
    // Layers that were started from another set end here once the set is exchanged; their nodes
    // keep the values last shown.
    std::erase_if(layers, [&](auto& layer) { return layer.second.clip.Set() != animations; });
    // The numbers are copied first, so a layer that a handler adds meanwhile begins to move in the
    // next frame.
    std::vector<int> now;
    for (auto& [layer, playing] : layers) now.push_back(layer);
    for (int layer : now) Move(layer);
}

void Animator::Move(int layer) {
    Playing& playing = layers[layer];
    // The copy also holds the set, so the name given to Play and the events walked in Tell stay
    // valid after the layer is overwritten.
    const BoundClip clip = playing.clip; // an event may play another
    // Only loops rest. With patience the time goes back to 0 once, and the later frames find it
    // there and do nothing; without patience the loop holds its frame.
    if (clip->loop && IsAtRest(*sceneObject)) {
        if (patience > 0 && playing.time > 0) Play(clip->name, layer); // a visit that was cut short comes anew
        return;
    }
    const double before = playing.time, step = Time::Delta() * speed;
    // A clip that doesn't loop stops at either end, where the time no longer changes and the next
    // line returns. The time of a loop keeps growing, which lets Tell count its rounds.
    const double end = clip->loop ? before + step : std::clamp<double>(before + step, 0, clip->length);
    if (end == before) return;
    // A loop played backwards enters the round from behind: length 2, no patience, from 0.1 by
    // -0.3 gives 1.8.
    playing.time = end < 0 ? end + clip->length + Patience(clip) : end;
    Show(playing);
    // The very first step looks from just before its start, or an event at exactly that time would
    // be missed.
    Tell(clip, std::exchange(playing.isFresh, false) ? before - 1e-6 : before, end);
}

// Tells the events after `from` and up to `to`, so two steps that meet never tell one twice. For
// length 2 without patience, an event at 1.5 and a step from 3.4 to 3.6, the round starts at 2 and
// the event is due at 3.5. Playing backwards tells none.
void Animator::Tell(const BoundClip& clip, double from, double to) {
    const double wait = Patience(clip), round = clip->length + wait;
    if (clip->events.empty() || round <= 0) return;
    for (double start = std::max(0.0, std::floor(from / round)) * round; start <= to; start += round) {
        for (auto& [at, name] : clip->events) {
            const double due = start + wait + at;
            if (due > from && due <= to) Guard("animation event", [&] { onEvent(name); });
        }
        // Otherwise a clip of length 2 that arrives at 2 would find a second round there and tell
        // an event at 0 again.
        if (!clip->loop) break;
    }
}

// Skeleton

void Skeleton::OnCreate() {
    // Must come before the start animation is shown, or its first frame would be taken for the
    // set-up pose.
    LearnSetup();
    if (!startAnimation.empty() && tracks.empty()) SetAnimation(0, startAnimation, startLoop);
}

void Skeleton::OnEnable() { Skeletons().Add(this); }

// Reads the present value of each node and property that some clip of the set moves, once for each
// pair. It reads again only after the set was exchanged.
void Skeleton::LearnSetup() {
    if (learned == animations) return;
    learned = animations;
    setup.clear();
    for (auto& clip : animations->clips) {
        for (auto& value : BoundClip(animations, clip, *sceneObject).Values()) {
            auto isSame = [&](auto& known) { return known.node == value.node && known.property == value.property; };
            if (std::none_of(setup.begin(), setup.end(), isSame)) setup.push_back(value);
        }
    }
}

Ptr<TrackEntry> Skeleton::SetAnimation(int track, const std::string& name, bool loop) {
    auto* clip = FindOrSay(*this, animations, name);
    if (!clip) return nullptr;
    LearnSetup();
    // On a track not used before, the last clip is empty and there is nothing to put back.
    const BoundClip last = std::exchange(tracks[track].clip, BoundClip(animations, *clip, *sceneObject));
    for (auto& moved : last.Values()) {
        for (auto& value : setup) {
            if (value.node == moved.node && value.property == moved.property) BoundClip::Show({value});
        }
    }
    // A new entry for each playing lets Move tell it from an earlier one on the same track, even
    // under the same name.
    auto entry = New<TrackEntry>();
    entry->animation = name;
    entry->loop = loop;
    tracks[track].entry = entry;
    tracks[track].clip.Show(0, loop);
    return entry;
}

void Skeleton::ClearTracks() { tracks.clear(); }
void Skeleton::SetToSetupPose() { BoundClip::Show(setup); }
float Skeleton::Duration(const std::string& name) const { return LengthOf(Find(animations, name)); }

void Skeleton::Move() {
    const auto now = tracks; // an end may play another
    for (auto& [number, track] : now) {
        // Passes over tracks that a handler cleared or replaced during this walk; a replacement
        // moves from the next frame.
        if (auto found = tracks.find(number); found != tracks.end() && found->second.entry == track.entry) Move(track);
    }
}

void Skeleton::Move(Track track) {
    TrackEntry& entry = *track.entry;
    // A loop with a handler goes on even at rest, since somebody may wait for its end.
    if (entry.loop && !entry.complete && IsAtRest(*sceneObject)) return;
    const float length = track.clip->length;
    const float before = entry.time, step = Time::Delta() * timeScale * entry.timeScale;
    const bool isOver = !entry.loop && before >= length;
    if (step <= 0 || (isOver && length > 0)) return;
    entry.time = entry.loop ? before + step : std::min(before + step, length);
    track.clip.Show(entry.time, entry.loop);
    // A loop of length 2 that goes from 1.9 to 2.1 passes from round 0 to round 1 and has ended
    // once. A step across several rounds still makes one call.
    const bool hasEnded =
        entry.loop ? length > 0 && std::floor(entry.time / length) > std::floor(before / length) : entry.time >= length;
    if (!hasEnded || !entry.complete) return;
    // A copy, because the handler may put another into the entry while it runs.
    const Action complete = entry.complete;
    Guard("animation end", complete);
}

} // namespace Engine
