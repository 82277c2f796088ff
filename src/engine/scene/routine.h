#pragma once
// Work that is spread over frames, as coroutines on the main thread.
//
//     Routine Blink() { while (true) { co_await Seconds(2); co_await NextFrame(); } }   // component.StartRoutine(…)
//     Task<Ptr<Sprite>> LoadSprite(std::string name) { co_await request; co_return …; } // begins at once, may be
//     awaited
//
// A Routine runs on a component and ends with it. A Task runs on its own. Parameters are values, never references.
// Both may await: NextFrame, Seconds, EndOfFrame, Until, a request (anything with IsDone), a Routine, a Task.

#include "engine/base/counted.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {

class Component;

namespace Routines {

// One started routine or task: what stops together.
struct Run {
    std::coroutine_handle<> root;           // a routine's; empty once it ended or was stopped
    std::coroutine_handle<> task;           // a task's, which ends by itself
    const Component* hostAddress = nullptr; // only compared
    bool isStopped = false;
};
using RunPtr = std::shared_ptr<Run>;

struct Wait {
    enum class Until { NextFrame, Time, EndOfFrame, Condition } until = Until::NextFrame;
    double time = 0;
    std::function<bool()> condition;

    bool await_ready() const { return false; }
    template <class P> void await_suspend(std::coroutine_handle<P> waiter) {
        Sleep(waiter, waiter.promise().run, std::move(*this));
    }
    void await_resume() const {}
    static void Sleep(std::coroutine_handle<> waiter, RunPtr run, Wait wait);
};

struct PromiseBase {
    RunPtr run;
    std::exception_ptr error;
    std::coroutine_handle<> waiter = std::noop_coroutine();
    void unhandled_exception() { error = std::current_exception(); }

    // A request is anything that says when it is done.
    template <class R>
    requires requires(const R& r) {
        { r.IsDone() } -> std::convertible_to<bool>;
    }
    Wait await_transform(Ptr<R> request) {
        return {Wait::Until::Condition, 0, [request] { return request->IsDone(); }};
    }
    template <class A> A&& await_transform(A&& other) { return std::forward<A>(other); }
};

void LogUnhandled(std::exception_ptr error, const char* what);

} // namespace Routines

inline Routines::Wait NextFrame() { return {}; }
inline Routines::Wait EndOfFrame() { return {Routines::Wait::Until::EndOfFrame, 0, nullptr}; }
Routines::Wait Seconds(double scaled);
inline Routines::Wait Until(std::function<bool()> condition) {
    return {Routines::Wait::Until::Condition, 0, std::move(condition)};
}

class Routine {
public:
    struct promise_type : Routines::PromiseBase {
        struct Back {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> h) noexcept {
                return h.promise().waiter;
            }
            void await_resume() noexcept {}
        };
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        Back final_suspend() noexcept { return {}; }
        void return_void() {}
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& o) noexcept : handle(std::exchange(o.handle, {})) {}
    ~Routine() {
        if (handle) handle.destroy();
    }

    bool await_ready() { return false; }
    template <class P> Handle await_suspend(std::coroutine_handle<P> waiter) {
        handle.promise().waiter = waiter;
        handle.promise().run = waiter.promise().run;
        return handle;
    }
    void await_resume() {
        if (handle.promise().error) std::rethrow_exception(handle.promise().error);
    }

private:
    friend class RoutineHandle;
    explicit Routine(Handle h) : handle(h) {}
    Handle handle;
};

// Stops a started routine; stopping one that has ended does nothing.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsDone() const { return !run || !run->root; }
    void Stop();
    explicit operator bool() const { return run != nullptr; }
    bool operator==(const RoutineHandle&) const = default;

    // The first step runs inside this call. The callable is kept as long as the routine runs.
    static RoutineHandle Start(Ref<Component> host, std::function<Routine()> make);
    static RoutineHandle Start(Ref<Component> host, Routine routine);

private:
    Routines::RunPtr run;
};

namespace Routines {
void Stop(const RunPtr& run);
void StopAllOn(const Component* host);
void Reset(); // ends everything, for tests and the program's end
} // namespace Routines

template <class T> class Task {
    struct State {
        Routines::RunPtr run = std::make_shared<Routines::Run>();
        std::conditional_t<std::is_void_v<T>, bool, std::optional<T>> value{};
        std::exception_ptr error;
        bool isDone = false, isSeen = false;
        std::vector<std::coroutine_handle<>> waiters;
        ~State() {
            if (error && !isSeen) Routines::LogUnhandled(error, "unhandled error in a task");
        }
    };
    struct PromiseCommon : Routines::PromiseBase {
        std::shared_ptr<State> state = std::make_shared<State>();
        PromiseCommon() { run = state->run; }
        ~PromiseCommon() {
            // Cut off before its end, when everything ends.
            if (state) {
                for (auto waiter : std::move(state->waiters)) waiter.destroy();
            }
        }
        std::suspend_never initial_suspend() noexcept { return {}; }
        struct Finish {
            bool await_ready() noexcept { return false; }
            template <class P> void await_suspend(std::coroutine_handle<P> h) noexcept {
                auto state = std::move(h.promise().state);
                state->error = h.promise().error;
                state->isDone = true;
                h.destroy();
                auto waiters = std::move(state->waiters);
                for (auto waiter : waiters) waiter.resume();
            }
            void await_resume() noexcept {}
        };
        Finish final_suspend() noexcept { return {}; }
    };
    struct ValuePromise : PromiseCommon {
        template <class U> void return_value(U&& v) { this->state->value = std::forward<U>(v); }
    };
    struct VoidPromise : PromiseCommon {
        void return_void() {}
    };

public:
    struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {
        Task get_return_object() {
            this->run->task = std::coroutine_handle<promise_type>::from_promise(*this);
            return Task(this->state);
        }
    };

    bool IsDone() const { return state->isDone; }
    bool HasFailed() const { return state->isDone && state->error; }
    // The value of a finished task; its error is thrown.
    T Result() const {
        state->isSeen = true;
        if (state->error) std::rethrow_exception(state->error);
        if constexpr (!std::is_void_v<T>) return *state->value;
    }

    // What `co_await task` uses.
    struct Awaiter {
        std::shared_ptr<State> state;
        bool await_ready() { return state->isDone; }
        template <class P> void await_suspend(std::coroutine_handle<P> waiter) {
            // A routine may be stopped meanwhile, so it looks for the end itself; a task is told.
            if constexpr (requires { waiter.promise().state; }) {
                state->waiters.push_back(waiter);
            } else {
                Routines::Wait::Sleep(waiter, waiter.promise().run,
                                      {Routines::Wait::Until::Condition, 0, [s = state] { return s->isDone; }});
            }
        }
        T await_resume() { return Task(state).Result(); }
    };
    Awaiter operator co_await() const { return {state}; }

private:
    explicit Task(std::shared_ptr<State> s) : state(std::move(s)) {}
    std::shared_ptr<State> state;
};

} // namespace Engine
