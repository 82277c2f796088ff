#pragma once
// Full-screen ads at fixed points of play. Whoever reaches one sends "MOUDLEMANAGER_EVENT" with its number; the row of
// that number says when an ad is due.

#include "game/base/game_event.h"
#include "game/progress/makeup_model.h"
#include "kernel/modules/control_base.h"

#include <map>

namespace Velmira2 {

enum class NOTFICTION {
    SMALL_STEP_NEXT = 1,
    BIG_STEP_FINISH,
    ALL_FINISH,
    GAME_AUTO_SHOWINTERST_BY_N_SECNED,
    GAME_GO_HOME,
    OPEN_GAMEOVER_UI,
    MANICURE_FINISH,
    OPEN_PHOTO_UI,
    PHOTO_UI_BACK,
};
void SendTrigger(NOTFICTION trigger);
enum class MoudelIdEnum { ADINSERT = 1 }; // the one module that the rows are for

// What the pairs [condition, N] of a row ask for.
enum class MoudleCondition {
    NONE = -1, // never
    EVERYTIME,
    EXECUTE_N_TIMES,
    INTERVAL_N_SECOND,
    INTERVAL_N_TIMES,                   // the first trigger, then every (N + 1)-th
    EXECUTE_N_TIMES_INTERVAL_ONE_TIMES, // N triggers, then one without
    LEVEL_GREATER_THAN_N,               // or equal
    BIG_STEP_GREATER_THAN_N,
    SMALL_STEP_GREATER_THAN_N,
    AFTER_VIDEO_BY_N_SECEND,
    FINISH_ANY_PLAYPROGRESS,
};

// Counts the triggers and decides. What it asked for counts as shown.
class MoudleManager : public GameFrame::BaseInstance<MoudleManager> {
public:
    void RegistAddMessage(); // once the tables are final; triggers without a row then are passed over
    void ClearCounters() { counters.clear(); }
    void ResetCounters(); // to nothing yet, for each row
    void MoudleTrigger(int trigger);

private:
    struct Counter {
        int triggers = 0, shows = 0;
        int64_t lastShow = 0; // milliseconds
    };
    bool IsMet(const Counter& counter, MoudleCondition condition, int n) const;
    void ShowTriggeredInterstitial(int trigger, Counter& counter);

    std::map<int, Counter> counters;
    int64_t lastVideoSuccessTime = 0;
};

class BannerManager : public GameFrame::ControlBase<BannerManager> {
public:
    SHARED_TYPE(BannerManager, GameFrame::IControl)
    bool IsPlayInterst = false; // an ad was asked for a second ago or more; the play screen clears it at a touch
    bool IsGameStarted = false;

    void OnInit() override;
    void ShowInterstBanner();
    void OnDispose() override;

private:
    void OnGameStart(const Args&) { IsGameStarted = true; }
    void OnGameEnd(const Args&) { IsGameStarted = false; }
};

} // namespace Velmira2
