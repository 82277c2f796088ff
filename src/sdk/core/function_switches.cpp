// The switches of VexSDKManager: what tells each one's state, and what a click on its buttons does.

#include "engine/scene/scene_object.h"
#include "engine/widgets/widgets.h"
#include "presentation/sdk/video_btn_manager.h"
#include "sdk/core/bridge.h"
#include "sdk/core/vex_sdk_manager.h"

namespace VexSDK {

using namespace GameFrame;

namespace {

struct Switch {
    bool (*isOpen)() = nullptr;
    void (*click)() = nullptr;
};

void AdsVideoFunction() {
    if (VexSDKManager::CloseAdsTips ||
        VexSDKManager::Instance()->GetSDKOpenFunctionState(SDKOpenFunction::VideoIsReady, false))
        return;
    ToolBridge::ShowToast(Services::Presentation().FrameworkText("Sdk_NoAdsTips"));
}

const std::map<SDKOpenFunction, Switch> Switches = {
    {SDKOpenFunction::InstallVersion, {AppInfoBridge::IsInstallVersion}},
    {SDKOpenFunction::FirstStartVer, {AppInfoBridge::IsFirstStartVer}},
    {SDKOpenFunction::IsWifi, {AppInfoBridge::IsWifi}},
    {SDKOpenFunction::isRootSystem, {AppInfoBridge::IsRootSystem}},
    {SDKOpenFunction::ShowMoreGameStatic, {AppInfoBridge::ShowMoreGameStatic}},
    {SDKOpenFunction::AdsVideo, {AdsBridge::IsCanShowVideo, AdsVideoFunction}},
    {SDKOpenFunction::DesignMode, {[] { return AppInfoBridge::GetDesignModeStatic() == 0; }}},
    {SDKOpenFunction::ShowShare, {AppUserBridge::IsShowShare_Override}},
    {SDKOpenFunction::ShowLogin, {AppUserBridge::ShowLogin_Override, [] { AppUserBridge::LoginComStatic(1); }}},
    {SDKOpenFunction::ShowFeedback, {AppUserBridge::IsShowFeedback, AppUserBridge::ShowFeedback}},
    {SDKOpenFunction::GDPRUser,
     {AppUserBridge::IsRequestLocationInEeaOrUnknownStatic, AppUserBridge::ShowGDPRDialogStatic}},
    {SDKOpenFunction::ShowPolicy, {ToolBridge::IsShowPolicy, ToolBridge::GotoPrivacyPolicyStatic}},
    {SDKOpenFunction::ShowUserProtocol, {ToolBridge::IsShowPolicy, ToolBridge::GotoTermsServiceStatic}},
    {SDKOpenFunction::ShowRealName, {ToolBridge::IsShowRealNameRegistration}},
    {SDKOpenFunction::ShowContactInfo, {ToolBridge::IsShowContactInformation}},
    {SDKOpenFunction::VideoIsReady, {AdsBridge::isVideoReady}},
    {SDKOpenFunction::ShowEvaluate, {AppUserBridge::IsShowEvaluate}},
    {SDKOpenFunction::ShowGameBanHao,
     {[] { return ToolBridge::GetGameBanHaoType() == 0; }, ToolBridge::ShowGameBanHao}},
    {SDKOpenFunction::isSupportIap, {IapBridge::IsSupportPayStatic}},
    {SDKOpenFunction::isNeedResotre, {IapBridge::IsNeedResotreStatic, IapBridge::StartRestoreStatic}},
    {SDKOpenFunction::ShowOppoGameCenter,
     {ToolBridge::CanShowOppoGameCenterStatic, ToolBridge::OpenOppoGameCenterStatic}},
    {SDKOpenFunction::DrawVideo,
     {[] { return AdsBridge::GetDrawVideoButtonStatusStatic() == 1; }, AdsBridge::ShowDrawVideoStatic}},
    {SDKOpenFunction::PrivacyRecall,
     {AppInfoBridge::ShowPrivacyRecallStatic, AppInfoBridge::OpenPrivacyRecallActStatic}},
};

} // namespace

bool VexSDKManager::GetSDKOpenFunctionState(SDKOpenFunction function, bool isRefresh) {
    if (auto held = dicFunctionState.find(function); held != dicFunctionState.end() && !isRefresh) return held->second;
    const auto known = Switches.find(function);
    return dicFunctionState[function] = known != Switches.end() && known->second.isOpen();
}

bool VexSDKManager::IsReviewed() { return !Instance()->GetSDKOpenFunctionState(SDKOpenFunction::DesignMode, false); }

// Buttons that are bound before the end of the frame in which the SDK starts only show the state.
Routine VexSDKManager::InitSDKOpenFunction() {
    co_await EndOfFrame();
    for (auto& [function, entry] : Switches) {
        if (entry.click) dicFunctionAction[function] = entry.click;
    }
}

void VexSDKManager::BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons, const Args&) {
    for (auto& button : buttons) {
        if (auto action = dicFunctionAction.find(function); action != dicFunctionAction.end())
            button->onClick.Add(action->second);
        dicFunctionBtns[function].push_back(button);
        button->sceneObject->SetActive(GetSDKOpenFunctionState(function, false));
    }
    CheckNull(function);
}

void VexSDKManager::CheckNull(SDKOpenFunction function) {
    std::erase_if(dicFunctionBtns[function], [](auto& button) { return !button; });
}

void VexSDKManager::CheckVideoIsReady() {
    if (GetSDKOpenFunctionState(SDKOpenFunction::AdsVideo, false)) ChangeVideoBtnState(AdsBridge::isVideoReady());
}

void VexSDKManager::ChangeVideoBtnState(bool IsReady) {
    if (!GetSDKOpenFunctionState(SDKOpenFunction::AdsVideo, false)) return;
    dicFunctionState[SDKOpenFunction::VideoIsReady] = IsReady;
    CheckNull(SDKOpenFunction::AdsVideo);
    const auto buttons = dicFunctionBtns[SDKOpenFunction::AdsVideo]; // a button may bind or destroy others
    for (auto& button : buttons) {
        if (auto video = button.As<IVexVideoBtn>())
            video->SetButtonState(IsReady ? BtnState::Active : BtnState::ActiveNotClick);
    }
}

} // namespace VexSDK
