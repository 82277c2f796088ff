/*
 * Carries coroutines over frames with two shared lists: sleepers that wait and runs being resumed
 * right now. Awaiting a wait adds a sleeper; the two phase hooks wake those that are due, and
 * Resume carries each to its next wait or its end. A run on the running list can't be destroyed
 * under its own feet, so Stop marks it and Resume finishes it once control is back.
 */
#include "engine/scene/routine.h"

#include "engine/scene/component.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

namespace Engine {

namespace Routines {

namespace {

struct Sleeper {
    std::coroutine_handle<> waiter;
    RunPtr run;
    Wait wait;
    int since;
    uint64_t number; // tells it from a later one whose coroutine lies in the same place
};

std::vector<Sleeper>& Sleepers() {
    static auto& sleepers = *new std::vector<Sleeper>;
    return sleepers;
}

std::vector<RunPtr>& Running() {
    static auto& running = *new std::vector<RunPtr>;
    return running;
}

// Emptying root first makes a repeated call return at once, even one from a destructor that
// root.destroy() runs. The sleepers go before the coroutine, or their handles would dangle.
void Finish(const RunPtr& run) {
    if (!run->root) return;
    auto root = std::exchange(run->root, {});
    std::erase_if(Sleepers(), [&](auto& sleeper) { return sleeper.run == run; });
    root.destroy();
}

void Resume(std::coroutine_handle<> waiter, const RunPtr& run) {
    // A stack, since a resumed routine may start another one inside its own step.
    Running().push_back(run);
    waiter.resume();
    Running().pop_back();
    if (!run->root) return; // a task looks after itself
    if (run->root.done()) {
        // Copied out first, because Finish destroys the promise that holds the error.
        const auto error = Routine::Handle::from_address(run->root.address()).promise().error;
        Finish(run);
        if (error) LogUnhandled(error, "routine");
    } else if (run->isStopped) {
        Finish(run);
    }
}

bool IsDue(Sleeper& sleeper) {
    // A wait lasts at least until the following frame: one begun in frame 10 is looked at from
    // frame 11, even with Seconds(0).
    if (sleeper.since == Time::Frame()) return false;
    switch (sleeper.wait.until) {
    case Wait::Until::NextFrame:
        return true;
    case Wait::Until::Time:
        return Time::Now() >= sleeper.wait.time;
    case Wait::Until::EndOfFrame:
        return false;
    case Wait::Until::Condition: {
        bool holds = false;
        // A condition that fails ends the wait, and what waited goes on to meet the failure itself.
        return !Guard("condition of a routine", [&] { holds = sleeper.wait.condition(); }) || holds;
    }
    }
    return true;
}

// What wakes may start and stop others, so the sleepers are looked up anew each time. A wait made meanwhile is for the
// next frame.
template <class Due> void Wake(Due due) {
    std::vector<uint64_t> candidates;
    for (auto& sleeper : Sleepers()) candidates.push_back(sleeper.number);
    for (auto number : candidates) {
        auto find = [&] {
            return std::find_if(Sleepers().begin(), Sleepers().end(), [&](auto& s) { return s.number == number; });
        };
        auto found = find();
        if (found == Sleepers().end()) continue;
        Sleeper copy = *found; // a condition may start or stop routines
        if (!due(copy)) continue;
        found = find();
        if (found == Sleepers().end()) continue;
        // Taken out before it is resumed, since the coroutine may sleep again or end inside the
        // call.
        Sleepers().erase(found);
        Resume(copy.waiter, copy.run);
    }
}

const bool installed = [] {
    InPhase(Phase::Routines, [] { Wake(IsDue); });
    InPhase(Phase::EndOfFrame, [] { Wake([](Sleeper& s) { return s.wait.until == Wait::Until::EndOfFrame; }); });
    return true;
}();

} // namespace

void Wait::Sleep(std::coroutine_handle<> waiter, RunPtr run, Wait wait) {
    static uint64_t count = 0;
    Sleepers().push_back({waiter, std::move(run), std::move(wait), Time::Frame(), ++count});
}

void LogUnhandled(std::exception_ptr error, const char* what) {
    Guard(what, [&] { std::rethrow_exception(error); });
}

void Stop(const RunPtr& run) {
    if (!run->root) return;
    // One that runs stops at its next wait.
    const bool isRunning = std::find(Running().begin(), Running().end(), run) != Running().end();
    if (isRunning)
        run->isStopped = true;
    else
        Finish(run);
}

// Gathers first, as Stop changes the sleeper list. A run found twice does no harm: the second Stop
// meets an empty root or sets the same mark.
void StopAllOn(const Component* host) {
    std::vector<RunPtr> runs;
    for (auto& run : Running()) {
        if (run->hostAddress == host) runs.push_back(run);
    }
    for (auto& sleeper : Sleepers()) {
        if (sleeper.run->hostAddress == host) runs.push_back(sleeper.run);
    }
    for (auto& run : runs) Stop(run);
}

void Reset() {
    while (!Sleepers().empty()) {
        // A copy keeps the run alive, and the list is read afresh each round because ending one
        // coroutine may remove other sleepers.
        auto sleeper = Sleepers().back();
        Sleepers().pop_back();
        if (sleeper.run->root)
            Finish(sleeper.run);
        else
            sleeper.run->task.destroy();
    }
}

} // namespace Routines

// The deadline is fixed when this is called, not when the result is awaited.
Routines::Wait Seconds(double scaled) { return {Routines::Wait::Until::Time, Time::Now() + scaled, nullptr}; }

namespace {
// The callable lives in this coroutine's frame as a parameter; a lambda coroutine reaches its
// captures through it and would otherwise outlive them.
Routine Keep(std::function<Routine()> make) { co_await make(); }
} // namespace

RoutineHandle RoutineHandle::Start(Ref<Component> host, std::function<Routine()> make) {
    return Start(host, Keep(std::move(make)));
}

RoutineHandle RoutineHandle::Start(Ref<Component> host, Routine routine) {
    RoutineHandle started;
    started.run = std::make_shared<Routines::Run>();
    started.run->root = routine.handle;
    started.run->hostAddress = &*host;
    // Set before the first step, because a wait inside it reads the run from the promise.
    routine.handle.promise().run = started.run;
    // The run owns the coroutine from here on; left in place, the handle would be destroyed with
    // the Routine parameter.
    const auto root = std::exchange(routine.handle, {});
    Routines::Resume(root, started.run);
    return started;
}

void RoutineHandle::Stop() {
    if (run) Routines::Stop(run);
}

} // namespace Engine
