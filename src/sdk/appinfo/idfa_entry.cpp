#include "sdk/appinfo/idfa_entry.h"

#include "engine/scene/scene_object.h"
#include "engine/system/time.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/tools/clog.h"
#include "presentation/widgets/ui_extension.h"
#include "sdk/core/bridge.h"
#include "sdk/core/vex_sdk_manager.h"

namespace VexSDK {

using namespace GameFrame;
using enum IDFAEnterState;

DEFINE_TYPE(IDFAMono)

IDFAEnterState IDFAHelper::RefreshIDFAState() {
    const int state = AppInfoBridge::GetATTrackStateStatic();
    if (state == NoId) return iDFAState = NoIDFA;
    const bool isAllowed = state == Allowed;
    if (isAllowed)
        ReportIDFAEvent("Open");
    else if (GlobalData::IDFAIsOpen() == 1)
        ReportIDFAEvent("Close");
    GlobalData::SetIDFAIsOpen(isAllowed);
    if (GlobalData::IDFAReceiveAward() != 0) return iDFAState = ReceiveAward;
    return iDFAState = isAllowed ? NoReceiveAward : NoOpenIDFA;
}

bool IDFAHelper::RefreshIDFAEnterState() {
    const std::string parameter = AppInfoBridge::GetOnlineConfigParams("IDFA_Game_" + AppSetting::MineGameName());
    RefreshIDFAState();
    if (parameter != "1") {
        CLog::SDKLog("IDFA:在线参数配置错误");
        return false;
    }
    if (VexSDKManager::IsReviewed()) {
        CLog::SDKLog("IDFA:审核状态，不开启入口");
        return false;
    }
    CLog::SDKLog(Format("IDFA:iDFAState={0}", iDFAState));
    return isShowIDFAEnter = iDFAState == NoOpenIDFA || iDFAState == NoReceiveAward;
}

void IDFAHelper::ClickIDFAEnterBtn() { ReportIDFAEvent("Show"); }

void IDFAHelper::ClickOpenIDFA() {
    if (iDFAState != NoOpenIDFA) return;
    ReportIDFAEvent("Click");
    if (AppInfoBridge::GetATTrackStateStatic() == NotYetAsked)
        AppInfoBridge::ShowAllowedUserATTrackStatic();
    else
        AppInfoBridge::ShowPreferences();
}

void IDFAHelper::MarkIDFAOpened() {
    if (iDFAState == NoReceiveAward) GlobalData::SetIDFAIsOpen(1);
}

void IDFAHelper::ReceiveIDFAAward() {
    GlobalData::SetIDFAReceiveAward(1);
    UserDataPrefs::OnSave();
    iDFAState = ReceiveAward;
}

void IDFAHelper::ReportIDFAEvent(const std::string& action) {
    ReportBridge::OnEventOnlyOnce("IDFAreward", action + "_" + AppSetting::MineGameName());
}

void IDFAMono::OnStart() {
    startState = IDFAHelper::RefreshIDFAState();
    nextCheckTime = Time::Now();
    UIExtension::AddClick(btnOpenIDFA, [this] { OnClickOpenIDFA(); });
    UIExtension::AddClick(btnReceiveAward, [this] { OnClickReceiveAward(); });
    RefreshButtons();
}

void IDFAMono::RefreshButtons() {
    const auto state = IDFAHelper::iDFAState;
    objReceiveTips->SetActive(state == ReceiveAward);
    btnReceiveAward->sceneObject->SetActive(state == NoReceiveAward);
    btnOpenIDFA->sceneObject->SetActive(state == NoOpenIDFA);
}

void IDFAMono::OnUpdate() {
    if (IDFAHelper::iDFAState == ReceiveAward || Time::Now() <= nextCheckTime) return;
    nextCheckTime += 1;
    const bool isAllowedNow = IDFAHelper::RefreshIDFAState() == NoReceiveAward;
    if (startState != NoOpenIDFA || !isAllowedNow) return;
    IDFAHelper::MarkIDFAOpened();
    OnClickReceiveAward();
}

void IDFAMono::OnClickReceiveAward() {
    IDFAHelper::ReceiveIDFAAward();
    RefreshButtons();
    if (ReceiveAwardCallBack) ReceiveAwardCallBack();
}

} // namespace VexSDK
