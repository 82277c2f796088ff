// Whether it is time to ask for a rating, and with which dialog.

#include "engine/content/bundle.h"
#include "engine/system/log.h"
#include "kernel/saving/global_data.h"
#include "presentation/sdk/sdk_extension.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/core/sdk_define.h"
#include "services/app_user_manager.h"

namespace VexSDK {

using namespace GameFrame;
namespace EvaluateDefine = SdkDefine::EvaluateDefine;

namespace {

constexpr const char* Parameter = "pingjia2020";

bool IsForReward(const std::string& parameter) {
    return parameter == EvaluateDefine::EvaluateType3p4 || parameter == EvaluateDefine::EvaluateType3p5;
}

} // namespace

bool AppUserManager::IsCanShowEvaluate() {
    const std::string parameter = AppInfoManager::GetOnlineConfigParams(Parameter);
    const auto refuse = [](const char* reason) {
        CLog::SDKLog(reason);
        return false;
    };
    if (ToolBridge::GetNetworkingStateStatic() == 0) return refuse("显示评价失败----网络未打开");
    if (GlobalData::IsShowEvaluate() == 1) return refuse("显示评价失败----已经弹出了评价");
    GlobalData::CheckNewDay();
    if (GlobalData::LastShowEvaluateUIDay() >= GlobalData::Day()) return refuse("显示评价失败----今天已经弹出了评价了");
    if (!SDKExtension::IsOpen(SDKOpenFunction::ShowEvaluate)) return refuse("显示评价失败----评价开关被关闭");
    if (parameter == EvaluateDefine::EvaluateType0) return refuse("显示评价失败----pingjia2020在线参数为0");
    if (!SDKExtension::IsOpen(SDKOpenFunction::DesignMode)) return refuse("显示评价失败----开了审核");
    const float running = float(ToolBridge::GetDurationTimeStatic());
    CLog::SDKLog(Format("App运行时长为[{0}],设置的评价第一次显示时间为[{1}] 是否显示评价[{2}]", running,
                        FirstEvaluateTimes, running >= FirstEvaluateTimes));
    if (FirstEvaluateTimes > running) return refuse("显示评价失败----时长还未达到");
    return !IsForReward(parameter) || IsCanAskForReward(parameter);
}

bool AppUserManager::IsCanAskForReward(const std::string& parameter) {
    const auto refuse = [](const char* reason) {
        CLog::SDKLog(reason);
        return false;
    };
    const int organic = GetOrganicInstallStatic();
    if (organic == -1) {
        CLog::SDKLog("在线参数配置了激励评价，但是平台获取不到用户类型。使用2.5评价");
        return true;
    }
    CLog::SDKLog("使用激励评价");
    if (organic == 0) return refuse("显示激励评价失败----该用户是自然量用户");
    if (!driveEvaluate) return refuse("显示激励评价失败----激励评价流程未赋值，请调用:SetDriveEvaluateProcedure");
    if (GlobalData::ShowEvaluateUICount() != 0) return refuse("显示激励评价失败----已经显示了普通评价");
    driveEvaluate->Begin(parameter);
    return true;
}

bool AppUserManager::ShowEvaluate_M(Action CloseBackCall) {
    if (!IsCanShowEvaluate()) return false;
    Ptr<Template> dialog;
    try {
        if (const auto all = ResourceCollection::Load()) {
            if (all->domainGroup != DomainGroup::None) dialog = all->Evaluate;
            CLog::SDKLog(Format("评价采取域名[{0}]的资源[{1}]", all->domainGroup, dialog ? dialog->name : ""));
        }
    } catch (const std::exception& error) { CLog::Warning(std::string("线上评价异常：") + error.what()); }
    Evaluate::EvaluateUI::Open(AppInfoManager::GetOnlineConfigParams(Parameter), dialog, std::move(CloseBackCall));
    return true;
}

bool AppUserManager::ShowEvaluate_M(DomainGroup domainGroup, Action CloseBackCall) {
    if (!IsCanShowEvaluate()) return false;
    const auto layout = Assets::BuiltIn<Template>("Evaluate" + EnumText(domainGroup));
    if (!layout) {
        Log::Warning(Format("显示评价失败：请导入对应域名[{0}]的相应评价资源", domainGroup));
        return false;
    }
    Evaluate::EvaluateUI::Open(AppInfoManager::GetOnlineConfigParams(Parameter), layout, std::move(CloseBackCall));
    return true;
}

bool AppUserManager::ShowEvaluate_M(Ptr<Template> dialog, Action CloseBackCall) {
    if (!IsCanShowEvaluate()) return false;
    Evaluate::EvaluateUI::Open(AppInfoManager::GetOnlineConfigParams(Parameter), dialog, std::move(CloseBackCall));
    return true;
}

void AppUserManager::DriveEvaluateUserChoise(int StarNum) {
    if (driveEvaluate)
        driveEvaluate->OnUserChoice(StarNum);
    else
        CLog::SDKLog("激励评价流程未赋值，请调用:SetDriveEvaluateProcedure");
}

} // namespace VexSDK
