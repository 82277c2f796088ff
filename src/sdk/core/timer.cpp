#include "sdk/core/timer.h"

#include "engine/system/time.h"
#include "kernel/tools/clog.h"

namespace VexSDK {

constexpr float LongestFrame = 1, StepSeconds = 30;

void Timer::Update() {
    const float delta = Engine::Time::UnscaledDelta();
    if (!m_IsStart || m_IsPause || delta > LongestFrame) return;
    m_StepTime += delta;
    m_totalTime += delta;
    if (m_StepTime >= StepSeconds) RunStep();
}

void Timer::RunStep() {
    const int step = StepTime();
    m_StepTime = 0;
    if (step == 0)
        GameFrame::CLog::Warning("上报：计时器步长为0，不触发回调");
    else if (TriggerTimerStep)
        TriggerTimerStep(step, TotalTime());
}

void Timer::Start() {
    Reset();
    m_IsPause = false;
    m_IsStart = true;
}

void Timer::Stop() {
    if (!m_IsStart) return;
    RunStep();
    m_IsPause = m_IsStart = false;
    m_totalTime = 0;
}

void Timer::Pause() {
    if (!m_IsStart) return;
    m_IsPause = true;
    RunStep();
}

void Timer::Continue() {
    if (m_IsStart) m_IsPause = false;
}

void Timer::Reset() { m_totalTime = m_StepTime = 0; }

} // namespace VexSDK
