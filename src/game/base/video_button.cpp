#include "game/base/video_button.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/sdk/sdk_extension.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/core/vex_sdk_manager.h"
#include "services/ads_manager.h"

namespace GameFrame {

using VexSDK::AdsManager;
using VexSDK::ReportManager;
using VexSDK::VexSDKManager;

namespace Tools {

namespace {
constexpr double PlayCooldownSeconds = 5, ClickCooldownSeconds = 1, EnableGuardSeconds = 0.5;
}

// The row

void VideoBtn::ReadRow() {
    isAdsVideoOpen = SDKExtension::IsOpen(SDKOpenFunction::AdsVideo);
    if (hasCustomReportData) return;
    btnData = VideoBtnManager::GetVideoBtnData(videoID);
    if (btnData) texts = {btnData->ReportLable, btnData->Video_param1, btnData->Video_param2};
}

void VideoBtn::Prepare() {
    ReadRow();
    if (!btnData || btnData->showType == BtnShowType::Condition) Host().sceneObject->SetActive(false);
}

void VideoBtn::ResetVideoBtnData(int id) {
    if (id == videoID) {
        CLog::Log(Format("设置的ID与已有的ID是一样的=[{0}]", id));
        return;
    }
    videoID = id;
    ReadRow();
    HideUnlessOffered();
}

void VideoBtn::SetVideoBtnData(const std::string& videoName, const std::string& param1, const std::string& param2) {
    texts = {videoName, param1, param2};
    hasCustomReportData = true;
}

void VideoBtn::HideUnlessOffered() {
    if (!IsOffered()) Host().sceneObject->SetActive(false);
}

void VideoBtn::RemoveVideoBtnListeners() {
    clickEvent.Clear();
    videoPlayEvent.Clear();
}

// Readiness

void VideoBtn::Arm() {
    HideUnlessOffered();
    if (!IsOffered()) return;
    if (AutoCallBtnShow) VideoBtnShow(true);
    if (btnData->showType != BtnShowType::Condition) Host().StartRoutine([this] { return ReadyCheckTask(); });
}

Routine VideoBtn::ReadyCheckTask() {
    co_await Seconds(1);
    ReportManager::Instance->TrackVideo(1);
    btnReportState = BtnReportState::Create;
    if (SDKExtension::IsOpen(SDKOpenFunction::VideoIsReady)) MarkReady();
}

void VideoBtn::MarkReady() {
    ReportManager::Instance->TrackVideo(2);
    btnReportState = BtnReportState::Ready;
}

void VideoBtn::SetButtonState(BtnState newState) {
    if (!btnData) return;
    state = newState;
    if (state == BtnState::Active && btnReportState == BtnReportState::Create) MarkReady();
    if (state != BtnState::Hide) ShowNotReadyLook(state == BtnState::ActiveNotClick);
    if (state == BtnState::Hide) Host().sceneObject->SetActive(false);
}

bool VideoBtn::CheckCanShowVideo() {
    ReadRow();
    if (!IsOffered()) return false;
    if (btnData->showType != BtnShowType::Condition) return true;
    ReportManager::Instance->TrackVideo(1);
    btnReportState = BtnReportState::Create;
    const bool isReady = SDKExtension::IsOpen(SDKOpenFunction::VideoIsReady, true);
    Host().sceneObject->SetActive(isReady);
    state = isReady ? BtnState::Active : BtnState::ActiveNotClick;
    if (isReady) MarkReady();
    return isReady;
}

// The click and its video

void VideoBtn::PlayClickSound() {
    if (btnData->AudioId != -1) PlaySound(btnData->AudioId);
}

void VideoBtn::Click(const Action& ownClick) {
    if (!btnData) return;
    PlayClickSound();
    const double now = Time::Unscaled();
    if (now < PlayCooldownEnd()) {
        CLog::Log(Format("目前正处于视频播放CD中:{0}", float(PlayCooldownEnd() - now)));
        return;
    }
    if (now < clickCooldownEnd) {
        CLog::Log(Format("目前正处于视频点击CD中{0}", float(clickCooldownEnd - now)));
        return;
    }
    clickCooldownEnd = now + ClickCooldownSeconds;
    ReportManager::Instance->TrackVideo(3);
    ReportVideo(&ReportManager::NewReportVideoClick, texts);
    clickEvent(state == BtnState::Active);
    ownClick();
    if (state != BtnState::Active) return;
    PlayCooldownEnd() = now + PlayCooldownSeconds;
    ReportVideo(&ReportManager::NewReportVideoPlay, texts);
    // The button may be gone when the video ends; what was watched is reported all the same.
    AdsManager::Instance->ShowVide(int(btnData->VideFlag), [this, self = Ref<Component>(&Host()), row = *btnData,
                                                            shown = texts](const std::string&, bool isWatched) {
        if (self && row.showType == BtnShowType::MultipleShow) {
            btnReportState = BtnReportState::None;
            if (self->IsActiveAndEnabled()) self->StartRoutine([this] { return ReadyCheckTask(); });
        }
        if (isWatched)
            ReportRewardSuccess(row, shown);
        else
            ReportVideo(&ReportManager::NewReportVideoFail, shown);
        if (self && isWatched && row.ReportLable.empty()) ReportRewardWithoutLabel();
        if (self) videoPlayEvent(isWatched);
    });
}

// Reports

void VideoBtn::VideoBtnShow(bool isShown) {
    const bool isReady = AdsManager::isVideoReady();
    if (!isShown)
        ReportManager::Instance->NewReportVideoUnable(texts.name);
    else if (isReady)
        ReportVideo(&ReportManager::NewReportVideoShow, texts);
    else
        ReportManager::Instance->NewReportVideoNoAds(texts.name);
}

void VideoBtn::ReportVideo(VideoReport report, const Texts& texts) {
    (*ReportManager::Instance.*report)(texts.name, texts.param1, texts.param2);
}

void VideoBtn::ReportRewardSuccess(const VideoBtnData& row, const Texts& texts) {
    ReportVideo(&ReportManager::NewReportVideoSuccess, texts);
    const std::string game = AppSetting::MineGameName();
    const std::string key = row.VideFlag == VideFlag::Flag1   ? "videoreward"
                            : row.VideFlag == VideFlag::Flag2 ? "videoalive"
                            : row.VideFlag == VideFlag::Flag3 ? "videounlock"
                                                              : "";
    auto& reports = *ReportManager::Instance;
    reports.ReportEvent(key, game, 1);
    if (!row.ReportLable.empty()) reports.ReportEvent(key.empty() ? "" : key + "_" + game, row.ReportLable, 1);
}

// On a screen

void UIVideoBtn::OnStart() {
    HideUnlessOffered();
    if (!IsOffered() || btnData->showType == BtnShowType::Condition) return;
    SDKExtension::BindFunctionBtn(SDKOpenFunction::AdsVideo, Ref<Button>(this));
    VexSDKManager::Instance()->CheckVideoIsReady();
}

void UIVideoBtn::OnEnable() {
    Button::OnEnable();
    if (Time::Now() < nextEnableTime) {
        CLog::Log("激励视频多次激活，CD未好");
        return;
    }
    nextEnableTime = Time::Now() + EnableGuardSeconds;
    Arm();
}

void UIVideoBtn::OnPointerClick(PointerEvent& event) {
    Click([&] { Button::OnPointerClick(event); });
}

// On a scene object

void ModelVideoBtn::OnStart() {
    HideUnlessOffered();
    if (!IsOffered() || btnData->showType == BtnShowType::Condition) return;
    MsgDispatcher::AddEventListener(GlobalEventType::VideoButtonStatus, On<&ModelVideoBtn::OnVideoButtonStatus>(this));
    SetButtonState(SDKExtension::IsOpen(SDKOpenFunction::VideoIsReady, true) ? BtnState::Active
                                                                             : BtnState::ActiveNotClick);
}

void ModelVideoBtn::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GlobalEventType::VideoButtonStatus,
                                       On<&ModelVideoBtn::OnVideoButtonStatus>(this));
    RemoveVideoBtnListeners();
}

void ModelVideoBtn::OnPointerClick(PointerEvent&) {
    if (!UseThisMousDwon) return;
    Engine::Log::Info("点击OnMouseDown");
    ClickVideoBtn();
}

void ModelVideoBtn::OnVideoButtonStatus(const Args& arguments) {
    const std::string status = arguments.Get<std::string>(0);
    if (status == "0") SetButtonState(BtnState::Hide);
    if (status == "1") SetButtonState(BtnState::ActiveNotClick);
    if (status == "2") SetButtonState(BtnState::Active);
}

} // namespace Tools

void VexVideoBtn::OnPointerClick(PointerEvent& event) {
    if (state == BtnState::Active) Button::OnPointerClick(event);
    if (state == BtnState::ActiveNotClick) TSonClick();
}

} // namespace GameFrame
