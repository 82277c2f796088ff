// SDKToolManager's requests that the host answers later: pictures, files, checks of texts, gift codes; and
// notifications.

#include "engine/system/log.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "sdk/core/util.h"
#include "sdk/tools/sdk_tool_manager.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

using namespace GameFrame;

namespace {

// An answer may lead to the next request, which changes the listener.
template <class F, class... A> void Tell(F listener, A&&... arguments) {
    if (listener) listener(std::forward<A>(arguments)...);
}

struct SensitiveCheckData {
    std::string riskDescription, requestId;
    bool levelFlag = false;
    RECORD(SensitiveCheckData, riskDescription, requestId, levelFlag)
};

struct SensitiveCheckResponse {
    std::string code, msg;
    SensitiveCheckData data;
    RECORD(SensitiveCheckResponse, code, msg, data)
};

} // namespace

HostMessages SDKToolManager::Messages() {
#define TAKES(message) HostMessages::value_type(#message, [this](auto& text) { message(text); })
    return {TAKES(checkTestModeCallback),
            TAKES(downloadGoogleAssetSuccessCallBack),
            TAKES(downloadGoogleAssetFailCallBack),
            TAKES(downloadGoogleAssetScheduleCallBack),
            TAKES(showPhotoCameraAuthorizationCallback),
            TAKES(createQRcodeCallback),
            TAKES(serverFileSelectorCallBack),
            TAKES(checkThirdSensitiveInfoCallback),
            TAKES(redeemGetAllInfoCallback),
            TAKES(redeemGetCodeCallback),
            TAKES(redeemVerifyCodeCallback),
            TAKES(redeemOffCodeCallback)};
#undef TAKES
}

// Pictures and files

void SDKToolManager::ShowPhotoCameraAuthorizationStatic_Override(int type, std::function<void(int, int)> Result) {
    ShowPhotoCameraAuthorizationCallback = std::move(Result);
    ShowPhotoCameraAuthorizationStatic(type);
}

void SDKToolManager::showPhotoCameraAuthorizationCallback(const std::string& data) {
    const Answer answer = Util::DataParse(data);
    Log::Info("解析相机/相册权限申请回调：videoFlag[" + answer["type"] + "] result[" + answer["result"] + "] ");
    Tell(ShowPhotoCameraAuthorizationCallback, answer.Int("type"), answer.Int("result"));
}

void SDKToolManager::createQRcodeAsyncStatic_Override(const std::string& content, int widthPix, int heightPix,
                                                      int padding, std::function<void(const std::string&)> callback) {
    QRcodeCallback = std::move(callback);
    CreateQRcodeAsyncStatic(content, widthPix, heightPix, padding);
}

void SDKToolManager::createQRcodeCallback(const std::string& path) { Tell(QRcodeCallback, path); }

void SDKToolManager::FileSelector(const std::string& fileFormat, std::function<void(const std::string&)> callBack) {
    fileSelectorCallBack = std::move(callBack);
    FileSelectorStatic(fileFormat);
}

void SDKToolManager::serverFileSelectorCallBack(const std::string& data) {
    CLog::SDKLog("serverFileSelectorCallBack");
    Tell(fileSelectorCallBack, Util::DataParse(data, Util::Content::Personal)["path"]);
}

// Checks of texts

void SDKToolManager::CheckThirdSensitiveInfo_M(const std::string& checkInfo,
                                               std::function<void(CheckSensitiveReult)> callBack, int etype,
                                               const std::string& scenestr) {
    CheckThirdSensitiveInfoCallBack = std::move(callBack);
    CheckThirdSensitiveInfoStatic(etype, checkInfo, scenestr);
}

void SDKToolManager::checkThirdSensitiveInfoCallback(const std::string& data) {
    CLog::SDKLog("checkThirdSensitiveInfoCallback回调：" + data);
    CheckSensitiveReult result;
    try {
        const auto text = nlohmann::json::parse(data).at("result").get<std::string>();
        const auto response = PlatformJson::Read<SensitiveCheckResponse>(text);
        result.IsOk = response.code == "200" && response.data.levelFlag;
    } catch (const std::exception& error) {
        Log::Warning(std::string("解析checkThirdSensitiveInfoCallback回调数据异常：") + error.what());
    }
    Tell(CheckThirdSensitiveInfoCallBack, result);
}

// Gift codes

void SDKToolManager::redeemGetAllInfoCallback(const std::string& data) {
    CLog::SDKLog("CDK活动相关信息回调：" + data);
    const Answer answer = Util::DataParse(data);
    std::vector<CDKActivity> activities;
    if (answer.Int("code") == 1) {
        for (auto& activity : Util::DataParses(answer["msg"]))
            activities.push_back({activity.Int("id"), activity["name"]});
    }
    CDKActivityInfo(answer.Int("code"), activities);
}

void SDKToolManager::redeemGetCodeCallback(const std::string& data) {
    CLog::SDKLog("生成CDK回调：" + data);
    const Answer answer = Util::DataParse(data);
    GenerateCdk(answer.Int("code"), answer["msg"]);
}

void SDKToolManager::redeemVerifyCodeCallback(const std::string& data) {
    CLog::SDKLog("校验CDK回调：" + data);
    const Answer answer = Util::DataParse(data);
    std::optional<CDKInfo> info;
    if (answer.Int("code") == 1) {
        const std::string text = answer["msg"];
        info.emplace();
        if (nlohmann::json::accept(text)) PlatformJson::Read(text, Types::ShapeOf<CDKInfo>(), &*info);
    }
    VerifyCdk(answer.Int("code"), info);
}

void SDKToolManager::redeemOffCodeCallback(const std::string& data) {
    CLog::SDKLog("核销CDK回调：" + data);
    const Answer answer = Util::DataParse(data);
    OffCodeCdk(answer.Int("code"), answer["msg"]);
}

// Notifications

void SDKToolManager::CreateNotify(const NotifyData& notifyData) {
    GameShowDelayNotify(PlatformJson::Write(notifyData));
}

NotifyParams SDKToolManager::GetNotifyParams() {
    const Answer intent = Util::DataParse(GetGlobeIntent());
    return {intent["CM_TYPE"], intent["CM_ACTION"], intent["CM_DATAFIELD"]};
}

void SDKToolManager::CheckAllowedUserNotification() {
    const int isAllowed = IsAllowedUserNotificationStatic();
    CLog::SDKLog("检查APP是否拥有消息权限结果=" + std::to_string(isAllowed));
    if (isAllowed != 0) return;
    CLog::SDKLog("请求开启通知权限");
    ShowAllowedUserNotificationStatic();
}

void SDKToolManager::CreateUserNotificationInfoStatic_Override(const std::string& title, const std::string& content,
                                                               const std::string& dateStr, int type) {
    if (IsAllowedUserNotificationStatic() != 0) CreateUserNotificationInfoStatic(title, content, dateStr, type);
}

void SDKToolManager::CreateBadgeNumberNotificationInfoStatic_Override(const std::string& dateStr) {
    if (IsAllowedUserNotificationStatic() != 0) CreateBadgeNumberNotificationInfoStatic(dateStr);
}

} // namespace VexSDK
