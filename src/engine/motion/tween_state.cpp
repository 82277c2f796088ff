/*
 * Moves the running tweens on frame by frame and can show them at any point of their time, forth
 * or back. Run goes through the list and calls Advance; that adds the frame's time through MoveTo,
 * which works out the pass and the part of it and gives both to the virtual Show. A sequence's
 * Show drives its own tweens through the same MoveTo and Undo. Calls may kill, move or add tweens,
 * so state is tested again after them, and lists they may change are walked by index.
 */
#include "engine/motion/tween_state.h"

#include "engine/motion/rest.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

namespace Engine {

namespace {

// Sums of frame times may miss an end by this much; it counts as reached.
constexpr double Tolerance = 1e-5;
constexpr double Endless = 1e9;

std::vector<std::shared_ptr<TweenState>>& All() {
    static auto& all = *new std::vector<std::shared_ptr<TweenState>>;
    return all;
}
// Keeps a Reset made by a call from starting Run inside Run.
bool isRunning = false;

} // namespace

// One tween

double TweenState::Total() const { return length <= 0 ? delay : loops < 0 ? Endless : delay + length * loops; }

// An action may replace itself while it runs, so a copy is called.
void TweenState::Call(const Action& action) {
    if (!action) return;
    const Action now = action;
    Guard("tween", now);
}

bool TweenState::Rests() const {
    const auto object = moved.object.As<SceneObject>();
    return loops < 0 && !onStart && !onUpdate && object && IsAtRest(*object);
}

void TweenState::Advance() {
    if (isEnded) return;
    if (IsGone()) return End();
    if (!isPaused && !isComplete && !Rests()) MoveTo(time + (isUnscaled ? Time::UnscaledDelta() : Time::Delta()), true);
    if (isComplete && !isKept) End();
}

// With a length of 2, a run of 2.5 is pass 1, part 0.25, which PingPong shows as 0.75. A complete
// tween is at part 1 of its last pass, so two PingPong loops end at the start. A length of 0 goes
// the same way, which avoids dividing by it.
std::pair<int, double> TweenState::PlaceOf(double run) const {
    int pass = 0;
    double part = 1;
    if (isComplete || length <= 0) {
        pass = std::max(loops, 1) - 1;
    } else {
        pass = int(run / length);
        part = run / length - pass;
        if (loops > 0 && pass >= loops) --pass, part = 1;
    }
    return {pass, loop == Loop::PingPong && pass % 2 ? 1 - part : part};
}

void TweenState::BeginOnce() {
    if (!std::exchange(hasBegun, true)) Begin();
}

void TweenState::MoveTo(double to, bool withCalls) {
    if (isEnded) return;
    if (IsGone()) return End();
    const double total = Total();
    const double before = std::exchange(time, std::max(to > total - Tolerance ? total : to, 0.0));
    const bool wasComplete = std::exchange(isComplete, time >= total);
    // Its delay shows nothing, unless it comes back from behind it.
    if (time < delay && (before <= delay || !hasBegun)) return;
    // isStarted is never reset, so OnStart comes once, whatever restarts follow.
    if (withCalls && !std::exchange(isStarted, true)) Call(onStart);
    if (isEnded) return;
    const bool isShown = Guard("tween", [&] {
        BeginOnce();
        const auto [pass, part] = PlaceOf(std::max(time - delay, 0.0));
        Show(pass, part, withCalls);
    });
    if (!isShown) End();                        // or it would fail in every frame
    isComplete = isComplete && time >= Total(); // a call may have appended more
    if (!withCalls) return;
    if (!isEnded) Call(onUpdate);
    // wasComplete stops a kept tween from reporting twice; a restart made in OnUpdate clears
    // isComplete and so holds the report back.
    if (!isEnded && isComplete && !wasComplete) Call(onComplete);
}

void TweenState::Undo(bool withCalls) {
    time = 0;
    isComplete = false;
    if (isEnded || !hasBegun || IsGone()) return;
    if (!Guard("tween", [&] { Show(0, 0, withCalls); })) End();
}

void TweenState::Restart(bool withDelay) {
    Undo(false);
    time = withDelay ? 0 : delay;
    isPaused = false;
}

// An endless tween has no end to jump to, so it just stops where it is.
void TweenState::Kill(bool complete) {
    if (complete && loops >= 0) MoveTo(Total(), true);
    End();
}

void TweenState::KillFor(const Ref<Object>& object, bool complete) {
    if (!isEnded && (target.isSet ? target : moved).object == object) Kill(complete);
}

// Marked first, so a Kill from inside OnKill finds it ended and OnKill comes once.
void TweenState::End() {
    if (!std::exchange(isEnded, true)) Call(onKill);
}

void TweenState::Forget() { onStart = onUpdate = onComplete = onKill = nullptr; }

// A sequence

void SequenceState::Put(double at, std::shared_ptr<TweenState> tween) {
    tween->isListed = tween->isNested = true;
    lastStart = at;
    const auto behind =
        std::upper_bound(items.begin(), items.end(), at, [](double t, auto& item) { return t < item.at; });
    length = std::max(length, at + tween->Total());
    items.insert(behind, {at, std::move(tween)});
}

void SequenceState::PutInterval(double seconds) {
    lastStart = length;
    length += seconds;
}

bool SequenceState::Serves() const {
    return std::any_of(items.begin(), items.end(), [](auto& item) { return item.tween->Serves(); });
}

void SequenceState::Show(int toPass, double part, bool withCalls) {
    // A call that moves this sequence raises moves again; the loops below see the difference and
    // leave position and pass to the newer move.
    const int move = ++moves;
    if (toPass < pass) {
        UndoAll();
        pass = toPass;
        // An odd PingPong pass runs from the end to the start, so everything is first brought to
        // the end, without calls.
        if (IsBack()) Forth(length, false, move);
        withCalls = false;
    }
    // A long frame may span several passes; each is played to its end, calls included. PingPong
    // goes on from there, the others begin anew from undone tweens.
    while (pass < toPass) {
        IsBack() ? Back(0, withCalls, move) : Forth(length, withCalls, move);
        if (isEnded || moves != move) return;
        ++pass;
        if (loop != Loop::PingPong) UndoAll();
    }
    const double to = (ease == Ease::Linear ? part : Eased(ease, float(part))) * length;
    to < position ? Back(to, withCalls, move) : Forth(to, withCalls, move);
}

void SequenceState::Forth(double to, bool withCalls, int move) {
    for (size_t i = 0; i < items.size() && items[i].at <= to + Tolerance; ++i) {
        // A call at 1 has no length: going from 0.9 to 1.1 runs it, and in the next step its end,
        // 1, lies behind position and it is skipped.
        if (items[i].End() <= position + Tolerance) continue;
        // A copy, since a call may add to items and move them in memory.
        const auto tween = items[i].tween;
        tween->MoveTo(to - items[i].at, withCalls);
        if (isEnded || moves != move) return;
        if (IsLost(*tween)) return End();
    }
    position = to;
}

void SequenceState::Back(double to, bool withCalls, int move) {
    // Latest first, so that of two tweens of one value the earlier has the last word. Items not
    // yet reached are skipped, and so is a call right at the turning point, which the way forth
    // has already made.
    for (size_t i = items.size(); i-- > 0;) {
        if (items[i].at >= position - Tolerance || items[i].End() < to - Tolerance) continue;
        const auto tween = items[i].tween;
        const double within = to - items[i].at;
        within <= Tolerance ? tween->Undo(withCalls) : tween->MoveTo(within, withCalls);
        if (isEnded || moves != move) return;
        if (IsLost(*tween)) return End();
    }
    position = to;
}

void SequenceState::UndoAll() {
    for (size_t i = items.size(); i-- > 0;) items[i].tween->Undo(false);
    position = Before;
}

void SequenceState::Undo(bool withCalls) {
    TweenState::Undo(withCalls);
    // Show(0, 0) would leave position at 0 and calls standing there as made; this lets them run
    // again.
    if (!withCalls) UndoAll();
}

void SequenceState::KillFor(const Ref<Object>& object, bool complete) {
    TweenState::KillFor(object, complete);
    for (size_t i = 0; i < items.size(); ++i) items[i].tween->KillFor(object, complete);
}

void SequenceState::End() {
    TweenState::End();
    for (size_t i = 0; i < items.size(); ++i) items[i].tween->End();
}

void SequenceState::Forget() {
    TweenState::Forget();
    for (auto& item : items) item.tween->Forget();
}

// All

namespace Tweens {

void Enlist(std::shared_ptr<TweenState> tween) {
    tween->isListed = true;
    All().push_back(std::move(tween));
}

void Run() {
    auto& all = All();
    isRunning = true;
    const size_t count = all.size(); // those that calls add now begin in the next frame
    for (size_t i = 0; i < count; ++i) {
        TweenState& tween = *all[i];
        if (tween.isNested) continue;
        tween.Advance();
        // Nobody can restart it any more.
        if (tween.isComplete && all[i].use_count() == 1) tween.End();
    }
    isRunning = false;
    // What calls have captured may do anything when it ends, so it ends outside the list.
    std::vector<std::shared_ptr<TweenState>> over;
    size_t kept = 0;
    for (auto& tween : all) {
        if (tween->isEnded || tween->isNested)
            over.push_back(std::move(tween));
        else
            std::swap(all[kept++], tween);
    }
    all.resize(kept);
    for (auto& tween : over) {
        // A nested one has only changed owner; its sequence still needs its calls.
        if (tween->isEnded) tween->Forget();
    }
}

void KillAll(Ref<Object> target, bool complete) {
    if (!target) return;
    auto& all = All();
    for (size_t i = 0; i < all.size(); ++i) {
        if (!all[i]->isNested) all[i]->KillFor(target, complete);
    }
}

void Reset() {
    // Set directly instead of through End, so no OnKill is called; Run then sweeps them out, or
    // the one under way does.
    for (auto& tween : All()) tween->isEnded = true;
    if (!isRunning) Run();
}

} // namespace Tweens
} // namespace Engine
