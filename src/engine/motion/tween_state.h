#pragma once
// What stands behind the handles of tween.h: something that can be shown at any point of its time, forth and back.

#include "engine/motion/tween.h"

#include <vector>

namespace Engine {

class TweenState {
public:
    // What may end before the tween does.
    struct Subject {
        Ref<Object> object;
        bool isSet = false;
        Subject() = default;
        Subject(Ref<Object> o) : object(o), isSet(true) {}
        bool IsGone() const { return isSet && !object; }
    };

    virtual ~TweenState() = default;

    Subject moved, target;
    Ease ease = Ease::Default;
    Loop loop = Loop::Restart;
    int loops = 1;
    double length = 0, delay = 0; // of one pass; before the first
    bool isUnscaled = false, isKept = false, isPaused = false, isRelative = false;
    Action onStart, onUpdate, onComplete, onKill;

    bool isListed = false; // takes part in the tween phase, unless a sequence has taken it over
    bool isNested = false;
    bool isComplete = false, isEnded = false;

    double Total() const;
    bool IsGone() const { return moved.IsGone() || target.IsGone(); }
    virtual bool Serves() const { return !IsGone(); } // there is something left to move

    void Advance();
    void MoveTo(double seconds, bool withCalls);
    // Back to before its start, as if it had never run, but for the start value that it has seen.
    virtual void Undo(bool withCalls);
    void Restart(bool withDelay);
    void Kill(bool complete);
    virtual void KillFor(const Ref<Object>& object, bool complete);
    virtual void End();
    virtual void Forget(); // all calls: they often hold the handle of their own tween

    virtual void Reverse() {}
    virtual void ChangeEnd(Vec3 end) {}

protected:
    virtual void Begin() {} // takes the start value
    // Shows a part (0 to 1) of a pass.
    virtual void Show(int pass, double part, bool withCalls) = 0;
    void BeginOnce();

    bool hasBegun = false;

private:
    static void Call(const Action& action);
    bool Rests() const; // an endless one that tells nobody
    std::pair<int, double> PlaceOf(double run) const;

    double time = 0; // the delay included
    bool isStarted = false;
};

// Brings tweens together on one line of time.
class SequenceState : public TweenState {
public:
    SequenceState() { ease = Ease::Linear; }
    void Put(double at, std::shared_ptr<TweenState> tween);
    void PutInterval(double seconds);
    double LastStart() const { return lastStart; }

    bool Serves() const override;
    void Undo(bool withCalls) override;
    void KillFor(const Ref<Object>& object, bool complete) override;
    void End() override;
    void Forget() override;

protected:
    void Show(int pass, double part, bool withCalls) override;

private:
    struct Item {
        double at;
        std::shared_ptr<TweenState> tween;
        double End() const { return at + tween->Total(); }
    };
    // Both break off when a call ends the sequence or moves it elsewhere.
    void Forth(double to, bool withCalls, int move);
    void Back(double to, bool withCalls, int move);
    bool IsBack() const { return loop == Loop::PingPong && pass % 2; }
    bool IsLost(const TweenState& tween) const { return tween.isEnded && !tween.Serves() && !Serves(); }
    void UndoAll();

    static constexpr double Before = -1; // not even what stands at 0 was reached
    std::vector<Item> items;             // by time, then in the order they came
    double lastStart = 0, position = Before;
    int pass = 0;
    int moves = 0; // tells a move that a call has started another
};

class CallState : public TweenState {
public:
    explicit CallState(Action c) : call(std::move(c)) {}
    bool Serves() const override { return false; }
    void Forget() override { call = nullptr; }

protected:
    void Show(int pass, double part, bool withCalls) override {
        if (withCalls && call) call();
    }

private:
    Action call;
};

// A value of some type, read when the tween begins and written from then on.
template <class V> class ValueTween : public TweenState {
public:
    std::function<V()> get;
    std::function<void(V)> set;
    V goal{}; // as asked for: where to, or by how much

    void Forget() override {
        TweenState::Forget();
        get = nullptr;
        set = nullptr;
    }
    void Reverse() override {
        BeginOnce();
        std::swap(start, end);
        set(start);
    }
    void ChangeEnd(Vec3 to) override {
        if constexpr (std::is_same_v<V, float>)
            end = goal = to.x;
        else if constexpr (std::is_same_v<V, Color>)
            end = goal = {to.x, to.y, to.z, goal.a};
        else
            end = goal = to;
    }

protected:
    void Begin() override {
        start = get();
        end = isRelative ? Sum(start, goal) : goal;
    }
    void Show(int pass, double part, bool) override {
        const float at = Eased(ease, float(part)) + (loop == Loop::Increment ? float(pass) : 0);
        set(at == 1 ? end : Lerp(start, end, at));
    }

    V start{}, end{};

private:
    static V Sum(V a, V b) {
        if constexpr (std::is_same_v<V, Color>)
            return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
        else
            return a + b;
    }
};

namespace Tweens {

void Enlist(std::shared_ptr<TweenState> tween); // from the next tween phase on
void Run();                                     // a tween phase

// With `moved` its life ends, too.
template <class V>
Tween Make(TweenState::Subject moved, std::function<V()> get, std::function<void(V)> set, V to, float seconds) {
    auto tween = std::make_shared<ValueTween<V>>();
    tween->moved = moved;
    tween->get = std::move(get);
    tween->set = std::move(set);
    tween->goal = to;
    tween->length = seconds;
    Enlist(tween);
    return Tween(tween);
}

} // namespace Tweens
} // namespace Engine
