#include "services/ads_manager.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/widgets/pointer.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/tools/clog.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/core/cash_data.h"
#include "sdk/core/util.h"
#include "sdk/core/vex_sdk_manager.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(AdsManager)

namespace {

constexpr double VideoInterval = 4, VideoDelay = 0.2, InterstitialPause = 0.5;

auto RealSeconds(double seconds) {
    return Until([end = Time::Unscaled() + seconds] { return Time::Unscaled() >= end; });
}

// Nobody gets touches while it lives.
class NoTouches {
public:
    NoTouches() {
        if (const auto current = EventSystem::Current()) events = current->sceneObject;
        if (events) events->SetActive(false);
    }
    ~NoTouches() {
        if (events) events->SetActive(true);
    }
    NoTouches(const NoTouches&) = delete;

private:
    Ref<SceneObject> events;
};

} // namespace

HostMessages AdsManager::Messages() {
    return {
        {"afterVideo", [this](auto& text) { afterVideo(text); }},
        {"setVideoButtonStatus", [this](auto& text) { setVideoButtonStatus(text); }},
        {"requestGameOverBigAdsCallback", [this](auto& text) { requestGameOverBigAdsCallback(text); }},
        {"showInterstitialResult",
         [this](auto& text) {
             CLog::AdsLog("Ads:收到插屏打开结果回调：" + text);
             InterstPlayCallBack(Util::DataParse(text)["result"] == "1");
         }},
        {"showInterstitialClose",
         [this](auto&) {
             CLog::AdsLog("Ads:收到插屏关闭回调");
             InterstCloseCallBack();
         }},
    };
}

void AdsManager::ShowBanner(int Pos, bool filterHighMemorySDK) {
    if (!IsOpenRemoveAds_Override()) ShowBannerStatic(Pos, filterHighMemorySDK);
}

// Full-screen ads

bool AdsManager::CheckCanShowInterst() {
    if (IsOpenRemoveAds_Override()) return false;
    const int running = ToolBridge::GetDurationTimeStatic();
    if (FirstInterstTimes > float(running)) {
        CLog::AdsLog(Format("Ads:App运行时长为[{0}],设置的插屏第一次显示时间为[{1}] 是否显示插屏[{2}]", running,
                            FirstInterstTimes, false));
        return false;
    }
    MsgDispatcher::SendMessage(GlobalEventType::ShowInterst);
    return true;
}

bool AdsManager::IsCanShowInters(const std::string& mtype) {
    return CheckCanShowInterst() && IsInterstitialReadyStatic(GameName, mtype);
}

void AdsManager::ShowInterst(bool IsPauseGame) {
    if (!CheckCanShowInterst()) return;
    ShowInterstitialStatic(GameName);
    if (IsPauseGame) StartRoutine(Wait05());
}

void AdsManager::ShowInterst(const std::string& interName, const std::string& mtype, bool IsPauseGame) {
    if (!CheckCanShowInterst()) return;
    ShowInterstitialResult(GameName, interName, mtype);
    if (IsPauseGame && IsInterstitialReadyStatic(GameName, mtype)) StartRoutine(Wait05());
}

Routine AdsManager::Wait05() {
    Log::Info("暂停游戏---开始");
    const NoTouches pause;
    Time::SetScale(0);
    co_await RealSeconds(InterstitialPause);
    Time::SetScale(1);
    Log::Info("激活游戏---开始 ");
}

// Rewarded videos

void AdsManager::ShowVide(int videFlag, VideoCallBack CallBack) {
    if (Time::Unscaled() < ShowVideoInterval) return;
    ShowVideoInterval = Time::Unscaled() + VideoInterval;
    shownVideo.clear();
    AnswerVideo("", false); // the last one, if the host never did
    videoPlayAction = std::move(CallBack);
    StartRoutine(PlayVideo(videFlag));
}

Routine AdsManager::PlayVideo(int videFlag) {
    {
        const NoTouches pause; // the button that gets the reward must still be there
        co_await RealSeconds(VideoDelay);
    }
    MsgDispatcher::SendMessage(GlobalEventType::ShowAdsVideo);
    if (AppSetting::IsVersionPackage) {
        ShowVideoInterval = Time::Unscaled();
        AnswerVideo(std::to_string(videFlag), true);
    } else if (GlobalData::JumpVideo()) {
        AnswerVideo(std::to_string(videFlag), true);
    } else {
        GlobalData::IsLookVideo = true;
        shownVideo = std::to_string(videFlag);
        ShowVideoStatic(videFlag);
    }
}

// The callback may ask for the next video.
void AdsManager::AnswerVideo(const std::string& flag, bool success) {
    if (const auto answer = std::exchange(videoPlayAction, nullptr)) answer(flag, success);
}

void AdsManager::afterVideo(const std::string& text) {
    const Answer answer = Util::DataParse(text);
    const std::string flag = answer["videoFlag"], result = answer["result"];
    Log::Info("Ads:解析视频回调：videoFlag[" + flag + "] result[" + result + "] ");
    // A late or repeated answer to another video must not reward this one.
    if (shownVideo.empty() || (!flag.empty() && flag != shownVideo)) return;
    const bool success = result == "0";
    shownVideo.clear();
    GlobalData::IsLookVideo = false;
    if (success && IsOpenAdsRepory) ReportManager::Instance->ReportVideo(flag);
    MsgDispatcher::SendMessage(GlobalEventType::AdsPlayCallBack, {success});
    AnswerVideo(flag, success);
}

void AdsManager::setVideoButtonStatus(const std::string& text) {
    const std::string status = Util::DataParse(text)["status"];
    Log::Info("Ads:收到插件视频按钮状态：status[" + status + "]");
    if (AppSetting::IsVersionPackage || VexSDKManager::IsReviewed()) return;
    Log::Info("发送按钮状态到业务层：status[" + status + "]");
    VexSDKManager::Instance()->ChangeVideoBtnState(status == "2");
    MsgDispatcher::SendMessage(GlobalEventType::VideoButtonStatus, {status});
}

// Ads bought away: the host knows it, or our own record does.

bool AdsManager::IsOpenRemoveAds_Override() {
    if (GetRemoveAdsState() == 1) {
        Log::Info("SDK去广告值为1");
        return true;
    }
    if (CashDataUtility::SDKCashData.RemoveAdsState != 1) return false;
    Log::Info("框架去广告值为1");
    return true;
}

void AdsManager::SetRemoveAds_M() {
    auto& state = CashDataUtility::SDKCashData.RemoveAdsState;
    if (state != 1) {
        state = 1;
        CashDataUtility::SaveCashData();
    }
    if (GetRemoveAdsState() == 1)
        CLog::AdsLog("Ads:已经处于去广告状态了");
    else
        SetRemoveAdsStatic();
}

void AdsManager::SetRestoreAdsStatic_Override() {
    SetRestoreAdsStatic();
    CashDataUtility::SDKCashData.RemoveAdsState = 0;
    CashDataUtility::SaveCashData();
}

} // namespace VexSDK
