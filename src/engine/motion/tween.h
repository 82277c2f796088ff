#pragma once
// Values that move over time. A tween starts from the value at its first step, in scaled time, and ends quietly,
// without its completion call, when its target is gone.
//
//     Tweens::Scale(button, 0.9f, 0.1f).SetEase(Ease::OutBack).OnComplete([] { … });
//     Sequence().Append(Tweens::Alpha(image, 0, 0.3f)).Interval(1).Call([] { … }).SetLoops(-1, Loop::PingPong);

#include "engine/base/value.h"
#include "engine/drawing/graphic.h"
#include "engine/motion/ease.h"

namespace Engine {

// Increment: each pass goes on where the last one ended; a sequence restarts.
enum class Loop { Restart, PingPong, Increment };

class SequenceState;
class Text;
class TweenState;

// A handle; copies are the same tween. Every operation on one that has ended does nothing.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> s) : state(std::move(s)) {}

    Tween& SetEase(Ease ease);
    Tween& SetLoops(int count, Loop loop = Loop::Restart); // -1: endless
    Tween& SetDelay(float seconds);
    Tween& SetUnscaled(bool unscaled = true);
    Tween& SetKeep(bool keep = true); // not ended on completion: may be restarted
    Tween& From();                    // reversed: from the target value to the value now; the start is applied at once
    Tween& SetRelative();
    Tween& SetTarget(Ref<Object> target); // for KillAll; the tweened object by default
    Tween& OnStart(Action call);
    Tween& OnUpdate(Action call);   // after the values were applied
    Tween& OnComplete(Action call); // may kill its own tween
    Tween& OnKill(Action call);     // it has ended, in whatever way

    Tween& Pause();
    Tween& Play();
    Tween& Restart(bool withDelay = true);
    void Kill(bool complete = false);
    void Complete() { Kill(true); }
    void Goto(float seconds);      // at once, without calls
    void ChangeEndValue(Vec3 end); // keeps the duration
    bool IsActive() const;
    bool IsPlaying() const;
    bool IsComplete() const;
    float Duration() const;
    explicit operator bool() const { return IsActive(); }

protected:
    friend class Sequence;
    TweenState* Use(); // nothing once it has ended
    std::shared_ptr<TweenState> state;
};

// Tweens and calls on one line of time. They belong to it from then on; it goes on without those whose target is gone
// or whose target's tweens are killed, and ends quietly when nothing is left to move. Until something is done with a
// new one it isn't active and waits.
class Sequence : public Tween {
public:
    Sequence(); // begins in the next tween phase
    Sequence& Append(Tween tween);
    Sequence& Join(Tween tween); // beside what was appended last
    Sequence& Insert(float seconds, Tween tween);
    Sequence& Interval(float seconds);
    Sequence& Call(Action call); // behind what was appended so far
    Sequence& InsertCall(float seconds, Action call);

private:
    Sequence& Put(double seconds, std::shared_ptr<TweenState> tween);
    SequenceState* Use();
};

enum class Turn { Shortest, Beyond360, Relative };

namespace Tweens {

Tween Float(std::function<float()> get, std::function<void(float)> set, float to, float seconds);
Tween Value(float from, float to, float seconds, std::function<void(float)> set);
Tween Move(Ref<SceneObject> object, Vec3 world, float seconds);
Tween MoveX(Ref<SceneObject> object, float world, float seconds);
Tween MoveY(Ref<SceneObject> object, float world, float seconds);
Tween MoveLocal(Ref<SceneObject> object, Vec3 local, float seconds);
Tween MoveLocalX(Ref<SceneObject> object, float local, float seconds);
Tween MoveLocalY(Ref<SceneObject> object, float local, float seconds);
Tween MoveAnchored(Ref<SceneObject> object, Vec2 anchored, float seconds);
Tween MoveAnchoredX(Ref<SceneObject> object, float x, float seconds);
Tween MoveAnchoredY(Ref<SceneObject> object, float y, float seconds);
Tween Size(Ref<SceneObject> object, Vec2 sizeDelta, float seconds);
Tween Scale(Ref<SceneObject> object, Vec3 scale, float seconds);
Tween Scale(Ref<SceneObject> object, float scale, float seconds);
Tween ScaleX(Ref<SceneObject> object, float scale, float seconds);
Tween ScaleY(Ref<SceneObject> object, float scale, float seconds);
Tween Rotate(Ref<SceneObject> object, Vec3 localDegrees, float seconds, Turn turn = Turn::Shortest);
// Evenly from where it is through the points; smooth: on a Catmull-Rom curve.
Tween Path(Ref<SceneObject> object, std::vector<Vec3> world, float seconds, bool smooth = false);
Tween PathLocal(Ref<SceneObject> object, std::vector<Vec3> local, float seconds, bool smooth = false);
Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds);
Tween ColorTo(Ref<SpriteRenderer> sprite, Color color, float seconds);
Tween Alpha(Ref<Graphic> graphic, float alpha, float seconds);
Tween Alpha(Ref<SpriteRenderer> sprite, float alpha, float seconds);
Tween Alpha(Ref<CanvasGroup> group, float alpha, float seconds);
Tween FadedAlpha(Ref<Graphic> graphic, float alpha, float seconds); // the fade apart from the colour, unscaled
Tween Fill(Ref<Image> image, float amount, float seconds);
Tween Type(Ref<Text> label, std::string text, float seconds); // typed in, rich tags whole
Tween Shake(Ref<SceneObject> object, float seconds, float strength);
Tween DelayedCall(float seconds, Action call);

void KillAll(Ref<Object> target, bool complete = false);
void KillScale(Ref<SceneObject> object); // those of its scale only
void Reset();

} // namespace Tweens
} // namespace Engine
