#include "sdk/appinfo/permission_mgr.h"

#include "engine/base/numbers.h"
#include "kernel/saving/global_data.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"
#include "sdk/appinfo/idfa_entry.h"
#include "sdk/core/bridge.h"
#include "sdk/core/vex_sdk_manager.h"

#include <stdexcept>

namespace VexSDK {

using namespace GameFrame;

namespace {

constexpr int PushPriority = 10, IDFAPriority = 20;

template <class T> T Parse(const std::string& text) {
    const auto number = ToNumber<T>(StringTools::Trim(text));
    if (!number) throw std::invalid_argument("no number");
    return *number;
}

class PushPermissionRequest : public PermissionRequestBase {
public:
    PushPermissionRequest() { Decide(); }
    int GetPriority() const override { return PushPriority; }
    bool CheckRequestPermission(int openHomeUITimes, float gameTimes) override {
        return isNeedRequestPermission && IsDue(openHomeUITimes, gameTimes);
    }
    void RequestPermission() override {
        GlobalData::SetNoticeCount(1);
        ToolBridge::ShowAllowedUserNotificationStatic();
    }
    void ActivelyRequestPermission() override {
        if (VexSDKManager::IsReviewed()) return CLog::SDKLog("审核开，不进行推送权限申请！！！！");
        if (GlobalData::NoticeCount() != 0) return AppInfoBridge::JumpToAppSetting();
        CLog::SDKLog("系统申请还没有弹出，调用系统申请");
        RequestPermission();
    }

private:
    void Decide() {
        if (VexSDKManager::IsReviewed() || ToolBridge::IsAllowedUserNotificationStatic() != 0 ||
            GlobalData::NoticeCount() != 0)
            return;
        isNeedRequestPermission = true;
        const std::string parameter = AppInfoBridge::GetOnlineConfigParams("Notice_touchtime");
        if (parameter.empty()) return AskAtOnce();
        if (ParsingParams(parameter)) return GlobalData::SetNoticeTouchtime(Thresholds());
        const std::string last = GlobalData::NoticeTouchtime();
        if (!last.empty() && ParsingParams(last)) return;
        if (!last.empty()) GlobalData::SetNoticeTouchtime("");
        AskAtOnce();
    }
};

class IdfaPermissionRequest : public PermissionRequestBase {
public:
    IdfaPermissionRequest() {
        isNeedRequestPermission = VexSDKManager::IsReviewed();
        if (isNeedRequestPermission) return;
        const std::string parameter = AppInfoBridge::GetOnlineConfigParams("IDFA_touchtime");
        if (parameter.empty() || !ParsingParams(parameter)) return;
        isNeedRequestPermission = true;
        GlobalData::SetIDFATouchtime(Thresholds());
    }
    int GetPriority() const override { return IDFAPriority; }
    bool CheckRequestPermission(int openHomeUITimes, float gameTimes) override {
        CLog::SDKLog(Format("IDFA:触发检查权限OpenHomeUITimes=[{0}] GameTimes=[{1}] isNeedRequestPermission=[{2}]",
                            openHomeUITimes, gameTimes, isNeedRequestPermission));
        if (!isNeedRequestPermission) return false;
        const int state = VexSDKManager::IsReviewed() ? NotYetAsked : AppInfoBridge::GetATTrackStateStatic();
        CLog::SDKLog("IDFA:当前IDFA的状态" + std::to_string(state));
        CLog::SDKLog(Format("IDFA:needOpenUICount={0} OpenUICount={1} needGameTimes={2} GameTimes={3} ",
                            needOpenUICount, openHomeUITimes, needGameTimes, gameTimes));
        return state == NotYetAsked && IsDue(openHomeUITimes, gameTimes);
    }
    void RequestPermission() override {
        CLog::SDKLog("IDFA:申请IDFA权限");
        AppInfoBridge::ShowAllowedUserATTrackStatic();
    }
};

struct Defined {
    PermissionType type;
    std::unique_ptr<PermissionRequestBase> request;
};
std::vector<Defined> permissionRequests; // in the order of their definition

PermissionRequestBase* Find(PermissionType type) {
    for (auto& defined : permissionRequests) {
        if (defined.type == type) return defined.request.get();
    }
    return nullptr;
}

} // namespace

bool PermissionRequestBase::ParsingParams(const std::string& text) {
    const auto parts = StringTools::SplitStr(text, '_');
    if (parts.size() != 2) {
        CLog::SDKLog("解析[" + text + "]参数失败，参数格式错误=");
        return false;
    }
    try {
        needOpenUICount = Parse<int>(parts[0]);
        needGameTimes = Parse<float>(parts[1]);
        return true;
    } catch (const std::exception& error) {
        CLog::SDKLog("解析参数失败，解析[" + text + "]时发生了异常" + error.what());
        return false;
    }
}

void PermissionRequestBase::AskAtOnce() {
    needOpenUICount = 1;
    needGameTimes = 0;
}

std::string PermissionRequestBase::Thresholds() const { return Format("{0}_{1}", needOpenUICount, needGameTimes); }

void PermissionMgr::DefineRequestPermission(PermissionType type) {
    if (Find(type)) return CLog::SDKLog(Format("权限申请错误---重复的权限申请=[{0}]", type));
    if (type == PermissionType::IDFA)
        permissionRequests.push_back({type, std::make_unique<IdfaPermissionRequest>()});
    else if (type == PermissionType::Push)
        permissionRequests.push_back({type, std::make_unique<PushPermissionRequest>()});
}

void PermissionMgr::TriggerPermissionRequest(int openHomeUITimes, float gameTimes) {
    CLog::SDKLog(Format("IDFA:触发申请权限OpenHomeUITimes=[{0}] GameTimes=[{1}]", openHomeUITimes, gameTimes));
    if (permissionRequests.empty()) return;
    CLog::SDKLog("IDFA:寻找定义的权限");
    PermissionRequestBase* chosen = nullptr;
    for (auto& [type, request] : permissionRequests) {
        if (!request->CheckRequestPermission(openHomeUITimes, gameTimes)) continue;
        if (!chosen || request->GetPriority() > chosen->GetPriority()) chosen = request.get();
    }
    if (chosen) chosen->RequestPermission();
}

void PermissionMgr::ActivelyRequestPermission(PermissionType type) {
    if (auto* request = Find(type))
        request->ActivelyRequestPermission();
    else
        CLog::SDKLog(Format("没有定义[{0}]权限", type));
}

void PermissionMgr::ClearPermissions() { permissionRequests.clear(); }
bool PermissionMgr::UserNotificationPermission() { return ToolBridge::IsAllowedUserNotificationStatic() == 1; }
bool PermissionMgr::IDFAPermission() { return AppInfoBridge::GetATTrackStateStatic() == Allowed; }

} // namespace VexSDK
