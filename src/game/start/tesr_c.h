#pragma once
// Keys of test builds: P halts everything that runs on scaled time, and lets it go on; Q, W and E each end an engine
// timer.

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"
#include "kernel/modules/control_base.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/global_data.h"
#include "kernel/time/time_module.h"
#include "kernel/tools/clog.h"

namespace Velmira2 {

class TesrC : public GameFrame::ControlBase<TesrC> {
public:
    TYPE(TesrC, GameFrame::IControl)
    int RedDotTest1Count = 0, RedDotTest2Count = 0;           // of the red-dot demonstration
    int testTimerIdQ = 0, testTimerIdW = 0, testTimerIdE = 0; // 0: none

    void OnInit() override {
        GameFrame::CLog::Log("TesrC->OnInit");
        Engine::Log::Info("开始计时器");
    }
    void Updata(float, float) override {
        if (GameFrame::GlobalData::IsReleaseVersion() || Gui::IsTyping()) return;
        if (Input::WentKeyDown(int(KeyCode::P))) Time::SetScale(Time::Scale() == 0 ? 1 : 0);
        const std::pair<KeyCode, int> timers[] = {
            {KeyCode::Q, testTimerIdQ}, {KeyCode::W, testTimerIdW}, {KeyCode::E, testTimerIdE}};
        for (auto& [key, timer] : timers) {
            if (Input::WentKeyDown(int(key)))
                GameFrame::GameFrameEntry::GetModule<GameFrame::TimeModule>()->RemoveEngineTimer(timer);
        }
    }
    void OnDispose() override {
        GameFrame::CLog::Log("TesrC->OnDispose");
        ForgetInstance();
    }
};

} // namespace Velmira2
