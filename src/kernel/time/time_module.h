#pragma once
// Time and its timers, each known by an id from one counter:
// - loop timers repeat a step of frame time and can be paused;
// - engine timers run once over a duration of frame time, or every second or minute;
// - countdowns, deadlines and ticks follow the wall clock.
// The first two stand still while the application has no focus.

#include "engine/base/value.h"
#include "engine/system/time.h"
#include "kernel/modules/game_frame_module.h"

#include <map>

namespace GameFrame {

class TimeModule : public GameFrameModule {
public:
    SHARED_TYPE(TimeModule, GameFrameModule)
    using CompleteHandler = std::function<void(int id)>;
    using EveryHandle = std::function<void(int id, int remaining)>;
    using IntCall = std::function<void(int)>;
    using FloatCall = std::function<void(float)>;

    int Priority() const override { return ModulePriority::TimeModule; }
    void OnModuleInit(const Args&) override;
    void OnModuleStart() override;
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    // The callback gets the step; on a game pause, with useGamePause, what of it has passed.
    int AddLoopTimer(int step, bool useGamePause, IntCall callback, bool startNow, bool useTimeScale);
    int AddLoopTimer(float step, bool useGamePause, bool useTimeScale, bool startNow, FloatCall callback);
    int AddLoopTimer(int step, IntCall callback, bool startNow, bool useTimeScale) {
        return AddLoopTimer(step, false, std::move(callback), startNow, useTimeScale);
    }
    void RemoveLoopTimer(int id, const IntCall& onRemoved = nullptr);
    void PauseLoopTimer(int id, const IntCall& onPaused = nullptr);
    void PlayLoopTimer(int id);
    void ResetLoopTimer(int id, bool resetTotal);
    int GetLoopTimerValue(int id); // whole seconds since its creation

    int AddEngineTimer(float duration, bool useTimeScale, Action onComplete, FloatCall onUpdate = nullptr,
                       Action onSecond = nullptr);
    int AddEngineEverySecondTimer(bool useTimeScale, Action callback);
    int AddEngineEveryMinuteTimer(bool useTimeScale, Action callback);
    void RemoveEngineTimer(int id);

    // -1 without a first handler.
    int SetCountDown(int seconds, CompleteHandler onComplete, EveryHandle onEvery = nullptr);
    int SetCountDownByMillisecond(int milliseconds, CompleteHandler onComplete, EveryHandle onEvery = nullptr);
    int SetDeadLine(int seconds, CompleteHandler onComplete, EveryHandle onEvery = nullptr);
    int SetDeadLineMs(double milliseconds, CompleteHandler onComplete, EveryHandle onEvery = nullptr);
    int SetDeadLineStr(const std::string& seconds, CompleteHandler onComplete, EveryHandle onEvery = nullptr);
    int SetEverySecond(EveryHandle handle, int interval);
    int SetEveryMilliSecond(EveryHandle handle, int interval);
    int SetEveryMinute(EveryHandle handle, int interval);
    void RemoveTime(int id);

    // Milliseconds and seconds since the epoch on the local clock; the first with the server's offset.
    double GetNowTime() const;
    int64_t GetNowTimeLong() const;
    int GetNowTimeInt() const { return int(GetNowTimeLong()); }
    double RealtimeSinceStartup() const { return realtimeAtUpdate * 1000; }
    static int GetToDayZeroTime();  // the coming midnight
    static int GetNextDayTwoTime(); // the one after it
    void SetServerTime(double seconds);
    static void SetStartTime(int year, int month, int day);
    static LocalTime DefaultEpoch(); // 1970-01-01 08:00:00

private:
    struct LoopTimer {
        float step = 0;
        bool useGamePause = false, useTimeScale = true, isPaused = false;
        FloatCall call;
        float elapsed = 0, total = 0;
    };
    struct EngineTimer {
        float duration = 0;
        bool useTimeScale = true, repeats = false;
        Action onComplete;
        FloatCall onUpdate;
        float elapsed = 0;
    };
    struct Tick {
        EveryHandle handle;
        int interval = 1;
        float passed = 0;
    };
    struct CountDown {
        CompleteHandler complete;
        double deadline = 0;
        bool isSpan = false; // counted from its start, not a time on the clock
    };
    using Ticks = std::map<int, Tick>;
    // Walked in the order of the ids, which is that of registration. What is added in a step joins in the next.
    template <class T> struct Timers {
        std::map<int, std::shared_ptr<T>> active, added;
        void Join() {
            active.merge(added);
            added.clear();
        }
        bool Erase(int id) { return active.erase(id) + added.erase(id) > 0; }
    };

    LoopTimer* FindLoop(int id, const char* warning);
    int AddCountDown(CountDown countDown, EveryHandle onEvery, Ticks& ticks);
    int AddTick(Ticks& ticks, EveryHandle handle, int interval);
    int Remaining(int id, double now, int unit) const;
    void RunTicks(Ticks& ticks, double now, double passed, int unit);
    void StepCountDowns(double now);
    double FollowClock();
    void StepLoops(float frameTime, float unscaledFrameTime);
    void StepEngine(Timers<EngineTimer>& timers);
    void DropTimers();
    void OnPause(const Args& arguments);
    void OnFocus(const Args& arguments);

    Timers<LoopTimer> loops;
    Timers<EngineTimer> once, seconds, minutes;
    std::map<int, CountDown> countDowns;
    Ticks everySecond, everyMilli, everyMinute;
    double lastSecondTick = 0, lastMilliTick = 0, lastMinuteTick = 0, lastClock = 0, realtimeAtUpdate = 0;
    int lastTimerId = 0;
    bool timersRunning = true;
    static inline double serverOffsetMs = 0;
    static inline bool serverTimeSet = false;
    static LocalTime clockEpoch;
};

} // namespace GameFrame
