#include "game/play/interstitial_rules.h"

#include "game/base/n_logger.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/tables/config_mgr.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/events/update_manager.h"
#include "kernel/time/time_helper.h"
#include "services/ads_manager.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(BannerManager)

namespace {

int64_t Now() { return TimeHelper::ToTimestampLong(Time::Local()); }

// What the tables rely on for N = -1.
int Remainder(int number, int by) { return by == 0 ? number : number % by; }

} // namespace

void SendTrigger(NOTFICTION trigger) { MsgDispatcher::SendMessage(GameEvent::MOUDLEMANAGER_EVENT, {int(trigger)}); }

void MoudleManager::RegistAddMessage() {
    MsgDispatcher::AddEventListener(GlobalEventType::AdsPlayCallBack, [this](const Args& arguments) {
        if (arguments.Get<bool>(0)) lastVideoSuccessTime = Now();
    });
    MsgDispatcher::AddEventListener(GameEvent::MOUDLEMANAGER_EVENT,
                                    [this](const Args& arguments) { MoudleTrigger(arguments.Get<int>(0)); });
    ResetCounters();
}

void MoudleManager::ResetCounters() {
    ClearCounters();
    for (auto& [id, row] : ConfigMgr::Instance().dicBannerMoudleA) counters[id];
}

void MoudleManager::MoudleTrigger(int trigger) {
    const auto counter = counters.find(trigger);
    const auto* row = ConfigMgr::Instance().dicBannerMoudleA.Get(trigger);
    if (GameHelper::NoAds() || counter == counters.end() || !row || row->condition.empty()) return;
    ++counter->second.triggers;
    const bool isDue = std::all_of(row->condition.begin(), row->condition.end(), [&](auto& pair) {
        const auto& condition = pair.datas; // [which, N]
        return condition.size() < 2 || IsMet(counter->second, MoudleCondition(condition[0]), condition[1]);
    });
    if (isDue) ShowTriggeredInterstitial(trigger, counter->second);
}

bool MoudleManager::IsMet(const Counter& counter, MoudleCondition condition, int n) const {
    const auto progress = DataManagerPool::Instance().GetModel<MakeupModel>();
    switch (condition) {
    case MoudleCondition::NONE:
        return false;
    case MoudleCondition::EXECUTE_N_TIMES:
        return counter.shows < n;
    case MoudleCondition::INTERVAL_N_SECOND:
        return (Now() - counter.lastShow) / 1000 >= n;
    case MoudleCondition::INTERVAL_N_TIMES:
        return Remainder(counter.triggers - 1, n + 1) == 0;
    case MoudleCondition::EXECUTE_N_TIMES_INTERVAL_ONE_TIMES:
        return Remainder(counter.triggers, n + 1) != 0;
    case MoudleCondition::LEVEL_GREATER_THAN_N:
        return GameControl::I()->ModelNumber() >= n;
    case MoudleCondition::BIG_STEP_GREATER_THAN_N:
        return progress->CumulateBigStepCount() > n;
    case MoudleCondition::SMALL_STEP_GREATER_THAN_N:
        return progress->CumulateSmallStepCount() > n;
    case MoudleCondition::AFTER_VIDEO_BY_N_SECEND:
        return (Now() - lastVideoSuccessTime) / 1000 >= n;
    case MoudleCondition::FINISH_ANY_PLAYPROGRESS:
        return progress->CumulatePlayProgressCount() >= n;
    default: // no restriction
        return true;
    }
}

void MoudleManager::ShowTriggeredInterstitial(int trigger, Counter& counter) {
    ++counter.shows;
    counter.lastShow = Now();
    NLogger::Log(Format("显示插屏----- {0} --------- {1}", trigger, counter.shows));
    BannerManager::I()->ShowInterstBanner();
}

void BannerManager::OnInit() {
    MsgDispatcher::AddEventListener(GameEvent::Game_Start, On<&BannerManager::OnGameStart>(this));
    MsgDispatcher::AddEventListener(GameEvent::Game_End, On<&BannerManager::OnGameEnd>(this));
}

void BannerManager::OnDispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::Game_Start, On<&BannerManager::OnGameStart>(this));
    MsgDispatcher::RemoveEventListener(GameEvent::Game_End, On<&BannerManager::OnGameEnd>(this));
    ForgetInstance();
}

namespace {
Routine InterstitialFlagTask(Ptr<BannerManager> banners) {
    co_await Seconds(1);
    banners->IsPlayInterst = true;
}
} // namespace

void BannerManager::ShowInterstBanner() {
    if (GameHelper::NoAds()) return;
    UpdateManager::Instance()->StartRoutine(InterstitialFlagTask(Ptr<BannerManager>(this)));
    VexSDK::AdsManager::Instance->ShowInterstNew("Velmira2", true);
}

} // namespace Velmira2
