#pragma once
// Counts the time of play in steps of thirty seconds. Long frames, as after a return from the background, don't count.

#include <functional>

namespace VexSDK {

class Timer {
public:
    using Step = std::function<void(int stepSeconds, int totalSeconds)>;
    explicit Timer(Step step) : TriggerTimerStep(std::move(step)) {}

    void Start();
    void Stop(); // reports what is left and forgets the total
    void Pause();
    void Continue();
    void Reset();
    void Update(); // every frame
    void RunStep();
    int TotalTime() const { return int(m_totalTime); }
    int StepTime() const { return int(m_StepTime); }

private:
    Step TriggerTimerStep;
    float m_totalTime = 0, m_StepTime = 0;
    bool m_IsPause = false, m_IsStart = false;
};

} // namespace VexSDK
