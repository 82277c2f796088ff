#include "kernel/time/time_module.h"

#include "engine/base/numbers.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/time/game_frame_host.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(TimeModule)

using namespace std::chrono;

LocalTime TimeModule::DefaultEpoch() { return LocalTime(hours(8)); }
LocalTime TimeModule::clockEpoch = TimeModule::DefaultEpoch();

void TimeModule::OnModuleInit(const Args&) {
    clockEpoch = DefaultEpoch();
    DropTimers();
    CompleteInit();
}

void TimeModule::OnModuleStart() {
    timersRunning = GameFrameHost::Instance()->HasFocus;
    MsgDispatcher::AddEventListener(GlobalEventType::NewGamePause, On<&TimeModule::OnPause>(this));
    MsgDispatcher::AddEventListener(GlobalEventType::GameFocus, On<&TimeModule::OnFocus>(this));
}

void TimeModule::OnModuleShutdown() {
    MsgDispatcher::RemoveEventListener(GlobalEventType::NewGamePause, On<&TimeModule::OnPause>(this));
    MsgDispatcher::RemoveEventListener(GlobalEventType::GameFocus, On<&TimeModule::OnFocus>(this));
    DropTimers();
    IsInitialized = false;
}

void TimeModule::DropTimers() {
    loops = {};
    once = seconds = minutes = {};
    countDowns.clear();
    everySecond.clear();
    everyMilli.clear();
    everyMinute.clear();
    lastTimerId = 0;
    lastSecondTick = lastMinuteTick = 0;
}

void TimeModule::OnPause(const Args& arguments) {
    if (!arguments.Get<bool>(0)) return;
    // Hands over what has passed of the step.
    const auto now = loops.active;
    for (auto& [id, timer] : now) {
        if (!timer->useGamePause) continue;
        const float passed = std::exchange(timer->elapsed, 0);
        if (timer->call) timer->call(passed);
    }
}

void TimeModule::OnFocus(const Args& arguments) { timersRunning = arguments.Get<bool>(0); }

void TimeModule::OnModuleUpdate(float frameTime, float unscaledFrameTime) {
    realtimeAtUpdate = Time::Real();
    const double now = FollowClock();
    StepCountDowns(now);
    if (now - lastSecondTick >= 1000) RunTicks(everySecond, now, now - std::exchange(lastSecondTick, now), 1000);
    if (now > lastMilliTick) RunTicks(everyMilli, now, now - std::exchange(lastMilliTick, now), 1);
    if (now - lastMinuteTick >= 60000 && !everyMinute.empty()) {
        RunTicks(everyMinute, now, now - std::exchange(lastMinuteTick, now), 60000);
    }
    StepLoops(frameTime, unscaledFrameTime);
    for (auto* timers : {&once, &seconds, &minutes}) timers->Join();
    for (auto* timers : {&seconds, &once, &minutes}) StepEngine(*timers);
}

// Loop timers

int TimeModule::AddLoopTimer(int step, bool useGamePause, IntCall callback, bool startNow, bool useTimeScale) {
    FloatCall call;
    if (callback) call = [callback](float passed) { callback(int(passed)); };
    return AddLoopTimer(float(step), useGamePause, useTimeScale, startNow, std::move(call));
}

int TimeModule::AddLoopTimer(float step, bool useGamePause, bool useTimeScale, bool, FloatCall callback) {
    CLog::Log("当前循环计时器个数：" + std::to_string(loops.active.size()));
    loops.added[++lastTimerId] =
        std::make_shared<LoopTimer>(LoopTimer{step, useGamePause, useTimeScale, false, std::move(callback)});
    return lastTimerId;
}

TimeModule::LoopTimer* TimeModule::FindLoop(int id, const char* operation) {
    auto found = loops.active.find(id);
    if (found != loops.active.end()) return found->second.get();
    CLog::Warning(std::string(operation) + "，未找到对应ID[" + std::to_string(id) + "]的数据类");
    return nullptr;
}

void TimeModule::RemoveLoopTimer(int id, const IntCall& onRemoved) {
    auto found = loops.active.find(id);
    const int passed = found == loops.active.end() ? -1 : int(found->second->elapsed);
    if (!loops.Erase(id)) CLog::Warning("RemoveLoopTimer，未找到对应ID[" + std::to_string(id) + "]的数据类");
    if (passed >= 0 && onRemoved) onRemoved(passed);
}

void TimeModule::PauseLoopTimer(int id, const IntCall& onPaused) {
    auto* timer = FindLoop(id, "PauseLoopTimer");
    if (!timer) return;
    timer->isPaused = true;
    if (onPaused) onPaused(int(timer->elapsed));
}

void TimeModule::PlayLoopTimer(int id) {
    if (auto* timer = FindLoop(id, "PlayLoopTimer错误")) timer->isPaused = false;
}

void TimeModule::ResetLoopTimer(int id, bool resetTotal) {
    auto* timer = FindLoop(id, "ResetLoopTimer");
    if (!timer) return;
    timer->elapsed = 0;
    if (resetTotal) timer->total = 0;
}

int TimeModule::GetLoopTimerValue(int id) {
    auto* timer = FindLoop(id, "GetLoopTimerValue");
    return timer ? int(timer->total) : 0;
}

void TimeModule::StepLoops(float frameTime, float unscaledFrameTime) {
    loops.Join();
    const auto now = loops.active;
    for (auto& [id, timer] : now) {
        // A frame above a second was no play.
        const float amount = timer->useTimeScale ? frameTime : unscaledFrameTime > 1 ? 0 : unscaledFrameTime;
        if (timer->isPaused || !timersRunning) continue;
        timer->elapsed += amount;
        timer->total += amount;
    }
    for (auto& [id, timer] : now) {
        if (!loops.active.contains(id) || timer->elapsed < timer->step) continue;
        timer->elapsed = 0;
        if (timer->call) timer->call(timer->step);
    }
}

// Engine timers

int TimeModule::AddEngineTimer(float duration, bool useTimeScale, Action onComplete, FloatCall onUpdate,
                               Action onSecond) {
    once.added[++lastTimerId] = std::make_shared<EngineTimer>(
        EngineTimer{duration, useTimeScale, false, std::move(onComplete), std::move(onUpdate)});
    // The companion shares the id and ends with it.
    if (onSecond)
        seconds.added[lastTimerId] =
            std::make_shared<EngineTimer>(EngineTimer{1, useTimeScale, true, std::move(onSecond), {}});
    return lastTimerId;
}

int TimeModule::AddEngineEverySecondTimer(bool useTimeScale, Action callback) {
    seconds.added[++lastTimerId] =
        std::make_shared<EngineTimer>(EngineTimer{1, useTimeScale, true, std::move(callback), {}});
    return lastTimerId;
}

int TimeModule::AddEngineEveryMinuteTimer(bool useTimeScale, Action callback) {
    minutes.added[++lastTimerId] =
        std::make_shared<EngineTimer>(EngineTimer{60, useTimeScale, true, std::move(callback), {}});
    return lastTimerId;
}

void TimeModule::RemoveEngineTimer(int id) {
    for (auto* timers : {&once, &seconds, &minutes}) timers->Erase(id);
}

void TimeModule::StepEngine(Timers<EngineTimer>& timers) {
    if (!timersRunning) return;
    const auto now = timers.active;
    for (auto& [id, timer] : now) {
        const float amount = timer->useTimeScale ? Time::Delta() : Time::UnscaledDelta();
        if (!timers.active.contains(id) || (!timer->useTimeScale && amount > 1)) continue;
        timer->elapsed += amount;
        if (timer->onUpdate) timer->onUpdate(timer->elapsed);
        if (timer->elapsed < timer->duration || !timers.active.contains(id)) continue;
        if (timer->repeats)
            timer->elapsed -= timer->duration;
        else
            RemoveEngineTimer(id);
        if (timer->onComplete) timer->onComplete();
    }
}

// The wall clock

int TimeModule::AddTick(Ticks& ticks, EveryHandle handle, int interval) {
    if (!handle) return -1;
    ticks[++lastTimerId] = {std::move(handle), interval};
    return lastTimerId;
}

// The player or the end of summer time may set the clock back. What counts spans of time goes on as if nothing were.
double TimeModule::FollowClock() {
    const double now = GetNowTime(), back = std::exchange(lastClock, now) - now;
    if (back <= 0) return now;
    for (double* last : {&lastSecondTick, &lastMilliTick, &lastMinuteTick}) *last -= back;
    for (auto& [id, countDown] : countDowns) {
        if (countDown.isSpan) countDown.deadline -= back;
    }
    return now;
}

int TimeModule::AddCountDown(CountDown countDown, EveryHandle onEvery, Ticks& ticks) {
    if (!countDown.complete) return -1;
    countDowns[++lastTimerId] = std::move(countDown);
    if (onEvery) ticks[lastTimerId] = {std::move(onEvery)};
    return lastTimerId;
}

int TimeModule::SetCountDown(int time, CompleteHandler onComplete, EveryHandle onEvery) {
    return AddCountDown({std::move(onComplete), FollowClock() + time * 1000.0, true}, std::move(onEvery), everySecond);
}
int TimeModule::SetCountDownByMillisecond(int time, CompleteHandler onComplete, EveryHandle onEvery) {
    return AddCountDown({std::move(onComplete), FollowClock() + time, true}, std::move(onEvery), everyMilli);
}
int TimeModule::SetDeadLine(int time, CompleteHandler onComplete, EveryHandle onEvery) {
    return SetDeadLineMs(time * 1000.0, std::move(onComplete), std::move(onEvery));
}
int TimeModule::SetDeadLineMs(double time, CompleteHandler onComplete, EveryHandle onEvery) {
    return AddCountDown({std::move(onComplete), time}, std::move(onEvery), everySecond);
}
int TimeModule::SetDeadLineStr(const std::string& time, CompleteHandler onComplete, EveryHandle onEvery) {
    if (!onComplete) return -1;
    return SetDeadLineMs(ToNumber<double>(time).value() * 1000, std::move(onComplete), std::move(onEvery));
}
int TimeModule::SetEverySecond(EveryHandle handle, int interval) {
    return AddTick(everySecond, std::move(handle), interval);
}
int TimeModule::SetEveryMilliSecond(EveryHandle handle, int interval) {
    return AddTick(everyMilli, std::move(handle), interval);
}
int TimeModule::SetEveryMinute(EveryHandle handle, int interval) {
    if (handle && everyMinute.empty()) lastMinuteTick = FollowClock();
    return AddTick(everyMinute, std::move(handle), interval);
}

void TimeModule::RemoveTime(int id) {
    countDowns.erase(id);
    for (auto* ticks : {&everySecond, &everyMilli, &everyMinute}) ticks->erase(id);
}

int TimeModule::Remaining(int id, double now, int unit) const {
    auto found = countDowns.find(id);
    return found == countDowns.end() ? 0 : int(int64_t(found->second.deadline - now) / unit);
}

void TimeModule::StepCountDowns(double now) {
    std::vector<int> due;
    for (auto& [id, countDown] : countDowns) {
        if (countDown.deadline <= now) due.push_back(id);
    }
    for (int id : due) {
        const auto found = countDowns.find(id);
        if (found == countDowns.end()) continue; // removed by one before it
        const CompleteHandler complete = found->second.complete;
        RemoveTime(id);
        complete(id);
    }
}

void TimeModule::RunTicks(Ticks& ticks, double now, double passed, int unit) {
    std::vector<int> ids;
    for (auto& [id, tick] : ticks) ids.push_back(id);
    for (int id : ids) {
        auto found = ticks.find(id);
        if (found == ticks.end()) continue;
        found->second.passed += float(passed / unit);
        if (found->second.passed < found->second.interval) continue;
        found->second.passed = 0;
        const EveryHandle handle = found->second.handle;
        handle(id, Remaining(id, now, unit));
    }
}

double TimeModule::GetNowTime() const { return double((Time::Local() - clockEpoch).count()) + serverOffsetMs; }
int64_t TimeModule::GetNowTimeLong() const {
    return duration_cast<std::chrono::seconds>(Time::Local() - clockEpoch).count();
}

namespace {
int SecondsToMidnight(LocalTime epoch, int daysAhead) {
    return int(duration_cast<std::chrono::seconds>(floor<days>(Time::Local()) + days(daysAhead) - epoch).count());
}
} // namespace

int TimeModule::GetToDayZeroTime() { return SecondsToMidnight(clockEpoch, 1); }
int TimeModule::GetNextDayTwoTime() { return SecondsToMidnight(clockEpoch, 2); }

void TimeModule::SetServerTime(double time) {
    serverOffsetMs = time * 1000 - double((Time::Local() - clockEpoch).count());
    if (!std::exchange(serverTimeSet, true)) lastSecondTick = 0;
}

void TimeModule::SetStartTime(int y, int m, int d) { clockEpoch = local_days(year(y) / m / d); }

} // namespace GameFrame
