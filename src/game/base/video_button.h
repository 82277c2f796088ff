#pragma once
// Buttons that offer a rewarded video. A screen binds one to its row of "VideoBtnConfig" and gives the reward itself:
//
//     button->ResetVideoBtnData(1001);
//     button->AddVideoPlayCallBack([](bool isWatched) { … });

#include "engine/widgets/widgets.h"
#include "presentation/sdk/video_btn_manager.h"

namespace VexSDK {
class ReportManager;
}

namespace GameFrame {

namespace Tools {

// What both kinds share: the row, the reports, the cool-downs.
class VideoBtn : public IVexVideoBtn {
public:
    int videoID = 0;
    bool AutoCallBtnShow = true; // reports a show whenever it is enabled

    void ResetVideoBtnData(int id);
    void SetVideoBtnData(const std::string& videoName, const std::string& param1, const std::string& param2);
    void AddVideoPlayCallBack(Delegate<bool> isWatched) { videoPlayEvent.Add(std::move(isWatched)); }
    void AddVideoBtnEvent(Delegate<bool> isReady) { clickEvent.Add(std::move(isReady)); } // at each click
    void RemoveVideoBtnListeners();
    bool CheckCanShowVideo(); // shows a button of the kind Condition, or hides it
    BtnState ButtonState() const { return state; }
    void SetButtonState(BtnState state) override;
    void VideoBtnShow(bool isShown) override; // reports it only

protected:
    struct Texts {
        std::string name, param1, param2;
    };
    virtual Component& Host() = 0;
    virtual double& PlayCooldownEnd() = 0; // of its class, in unscaled time
    void Prepare();                        // when it is made
    bool IsOffered() const { return isAdsVideoOpen && btnData; }
    void HideUnlessOffered();
    void Arm(); // when it is enabled
    void Click(const Action& ownClick);

    // For buttons with a sound, a look or a report of their own
    virtual void PlayClickSound();
    virtual void ShowNotReadyLook(bool isNotReady) {}
    virtual void ReportRewardWithoutLabel() {} // for a watched video whose row has no label

    const VideoBtnData* btnData = nullptr;

private:
    enum class BtnReportState { None, Create, Ready };
    void ReadRow();
    Routine ReadyCheckTask();
    void MarkReady();
    using VideoReport = void (VexSDK::ReportManager::*)(const std::string&, const std::string&, const std::string&);
    static void ReportVideo(VideoReport report, const Texts& texts);
    static void ReportRewardSuccess(const VideoBtnData& row, const Texts& texts);

    VideoBtnEvent clickEvent, videoPlayEvent;
    BtnState state = BtnState::Hide;
    BtnReportState btnReportState = BtnReportState::None;
    Texts texts;
    bool isAdsVideoOpen = true, hasCustomReportData = false;
    double clickCooldownEnd = 0;
};

// On a screen
class UIVideoBtn : public Button, public VideoBtn {
public:
    TYPE(UIVideoBtn, Button, videoID, AutoCallBtnShow)
    void OnCreate() override { Prepare(); }
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override { RemoveVideoBtnListeners(); }
    void OnPointerClick(PointerEvent& event) override;

protected:
    Component& Host() override { return *this; }
    double& PlayCooldownEnd() override { return playCooldownEnd; }

private:
    static inline double playCooldownEnd = 0;
    double nextEnableTime = 0;
};

// On a scene object with a collider
class ModelVideoBtn : public Component, public VideoBtn, public PointerClickHandler {
public:
    TYPE(ModelVideoBtn, Component, videoID, AutoCallBtnShow, UseThisMousDwon)
    bool UseThisMousDwon = true; // a tap on the object is a click
    void ClickVideoBtn() {
        Click([] {});
    }
    void OnCreate() override { Prepare(); }
    void OnStart() override;
    void OnEnable() override { Arm(); }
    void OnDestroy() override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    Component& Host() override { return *this; }
    double& PlayCooldownEnd() override { return playCooldownEnd; }

private:
    void OnVideoButtonStatus(const Args& arguments);
    static inline double playCooldownEnd = 0;
};

} // namespace Tools

// A plain button with a click of its own while no video is ready.
class VexVideoBtn : public Button {
public:
    TYPE(VexVideoBtn, Button)
    Listeners<> TSonClick;
    void SetButtonState(BtnState newState) { state = newState; }
    void OnPointerClick(PointerEvent& event) override;
    void OnDestroy() override { TSonClick.Clear(); }

private:
    BtnState state = BtnState::Active;
};

} // namespace GameFrame
