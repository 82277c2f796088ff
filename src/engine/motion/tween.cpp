/*
 * Handles for tweens and sequences: a handle shares ownership of a state and passes settings on to
 * it. The setters reach the state through Use, so on an empty handle or an ended tween they do
 * nothing and a chain of calls still works. Sequences take tweens, calls and inserted states
 * through Put, and the methods around it choose the time.
 */
#include "engine/motion/tween.h"

#include "engine/motion/tween_state.h"
#include "engine/system/log.h"

namespace Engine {

TweenState* Tween::Use() {
    if (!state || state->isEnded) return nullptr;
    // The first setting or child enlists a sequence, so it needs no call to start it.
    if (!state->isListed) Tweens::Enlist(state); // a new sequence
    return state.get();
}

Tween& Tween::SetEase(Ease ease) {
    if (auto* tween = Use()) tween->ease = ease;
    return *this;
}

Tween& Tween::SetLoops(int count, Loop loop) {
    if (auto* tween = Use()) {
        // A count of 0 means one run; any other, negative ones too, is passed on unchanged.
        tween->loops = count == 0 ? 1 : count;
        tween->loop = loop;
    }
    return *this;
}

Tween& Tween::SetDelay(float seconds) {
    if (auto* tween = Use()) tween->delay = seconds;
    return *this;
}

Tween& Tween::SetUnscaled(bool unscaled) {
    if (auto* tween = Use()) tween->isUnscaled = unscaled;
    return *this;
}

Tween& Tween::SetKeep(bool keep) {
    if (auto* tween = Use()) tween->isKept = keep;
    return *this;
}

Tween& Tween::From() {
    if (auto* tween = Use(); tween && !tween->IsGone()) tween->Reverse();
    return *this;
}

Tween& Tween::SetRelative() {
    if (auto* tween = Use()) tween->isRelative = true;
    return *this;
}

Tween& Tween::SetTarget(Ref<Object> target) {
    if (auto* tween = Use()) tween->target = target;
    return *this;
}

Tween& Tween::OnStart(Action call) {
    if (auto* tween = Use()) tween->onStart = std::move(call);
    return *this;
}

Tween& Tween::OnUpdate(Action call) {
    if (auto* tween = Use()) tween->onUpdate = std::move(call);
    return *this;
}

Tween& Tween::OnComplete(Action call) {
    if (auto* tween = Use()) tween->onComplete = std::move(call);
    return *this;
}

Tween& Tween::OnKill(Action call) {
    if (auto* tween = Use()) tween->onKill = std::move(call);
    return *this;
}

Tween& Tween::Pause() {
    if (auto* tween = Use()) tween->isPaused = true;
    return *this;
}

Tween& Tween::Play() {
    if (auto* tween = Use()) tween->isPaused = false;
    return *this;
}

Tween& Tween::Restart(bool withDelay) {
    if (auto* tween = Use()) tween->Restart(withDelay);
    return *this;
}

void Tween::Kill(bool complete) {
    const auto held = state; // a call of it may let go of this handle
    // A state that isn't listed isn't active, so Kill passes it by, where Use would enlist it.
    if (IsActive()) held->Kill(complete);
}

void Tween::Goto(float seconds) {
    // A second owner keeps the state alive until MoveTo returns, whatever happens to this handle.
    const auto held = state;
    if (auto* tween = Use()) tween->MoveTo(seconds, false);
}

void Tween::ChangeEndValue(Vec3 end) {
    if (auto* tween = Use()) tween->ChangeEnd(end);
}

// Asks without Use, because a mere question must not enlist a sequence.
bool Tween::IsActive() const { return state && state->isListed && !state->isEnded; }
bool Tween::IsPlaying() const { return IsActive() && !state->isPaused && !state->isComplete; }
bool Tween::IsComplete() const { return state && state->isComplete; }
// Still answers after the tween has ended, as long as the handle holds its state.
float Tween::Duration() const { return state ? float(state->length) : 0; }

// Sequence

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {}

// The cast relies on the constructor, which gives each sequence a SequenceState.
SequenceState* Sequence::Use() { return static_cast<SequenceState*>(Tween::Use()); }

Sequence& Sequence::Put(double seconds, std::shared_ptr<TweenState> tween) {
    // A tween belongs to one sequence at most, and a sequence can't contain itself. Empty handles
    // and ended tweens are passed over without a warning.
    if (!tween || tween->isEnded || tween->isNested || tween == state) return *this;
    if (auto* sequence = Use())
        sequence->Put(seconds, std::move(tween));
    else
        Log::Warning("A tween was put into a sequence that has ended; it runs by itself");
    return *this;
}

// Takes the length as it is before the tween goes in, so the tween starts where the sequence ended
// so far. It reads the state directly, as Join does, and needs a handle that has one.
Sequence& Sequence::Append(Tween tween) { return Put(state->length, tween.state); }
Sequence& Sequence::Join(Tween tween) { return Put(static_cast<SequenceState&>(*state).LastStart(), tween.state); }
Sequence& Sequence::Insert(float seconds, Tween tween) { return Put(seconds, tween.state); }

Sequence& Sequence::Interval(float seconds) {
    if (auto* sequence = Use()) sequence->PutInterval(seconds);
    return *this;
}

// The call becomes a state of its own, so it goes through the same checks in Put as a tween and
// starts at the present end.
Sequence& Sequence::Call(Action call) { return Put(state->length, std::make_shared<CallState>(std::move(call))); }
Sequence& Sequence::InsertCall(float seconds, Action call) {
    return Put(seconds, std::make_shared<CallState>(std::move(call)));
}

} // namespace Engine
