// What the host says of the player's account. The log tells that something came, never whose account it is.

#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "services/app_user_manager.h"

#include <map>

namespace VexSDK {

using namespace GameFrame;

namespace {

struct SDKAccountInfo {
    int type = 0, subType = 0;
    RECORD(SDKAccountInfo, type, subType)
};
struct SDKUserInfo {
    std::string deviceId;
    RECORD(SDKUserInfo, deviceId)
};
struct SDKLoginInfo {
    std::vector<SDKAccountInfo> accountInfo; // the first one is the player's
    std::string userId;
    SDKUserInfo userInfo;
    RECORD(SDKLoginInfo, accountInfo, userId, userInfo)
};

constexpr const char* Guest = "0";

// Empty for an account of another kind.
std::string AccountTypeText(const SDKAccountInfo& account) {
    static const std::map<int, std::string> types = {{21, "2"}, {22, "1"},  {23, "7"},
                                                     {27, "8"}, {28, "11"}, {50, Guest}};
    const auto found = types.find(account.type * 10 + account.subType);
    return found == types.end() ? "" : found->second;
}

std::optional<LoginUserData> ReadUser() {
    SDKLoginInfo info;
    try {
        info = PlatformJson::Read<SDKLoginInfo>(AppUserBridge::ServerLoginGetUserInfoStatic());
    } catch (const std::exception&) { // whose text may quote the login
        CLog::Error("Login:SDK用户信息解析失败");
        return std::nullopt;
    }
    CLog::Log("Login:解析SDK用户信息");
    LoginUserData user;
    user.userId = info.userId;
    user.deviceId = info.userInfo.deviceId;
    if (info.accountInfo.empty())
        CLog::Error("Login:登录异常，SDK返回的accountInfo账号信息为空");
    else
        user.type = AccountTypeText(info.accountInfo.front());
    if (user.type == Guest) {
        CLog::Log("Login:当前账号是游客，设备ID作为userid");
        user.userId = user.deviceId;
    }
    CLog::Log("Login:登录用户信息 type[" + user.type + "]");
    return user;
}

} // namespace

HostMessages AppUserManager::Messages() {
    return {
        {"loginCallback", [this](auto& text) { loginCallback(text); }},
        {"serverLoginResultCallBack", [this](auto& text) { serverLoginResultCallBack(text); }},
        {"serverLoginStateExitCallBack",
         [](auto&) {
             CLog::FrameworkLog("收到登出回调：serverLoginStateExitCallBack");
             LocalDataCipher::ClearLocalData();
             Application::Quit();
         }},
        {"serverLoginUserOverCallBack",
         [this](auto&) {
             CLog::FrameworkLog("收到注销回调：serverLoginUserOverCallBack");
             // The data goes, whatever they do.
             Guard("SDKLoginOutUserOver", [this] { SDKLoginOutUserOver(); });
             if (LoginProcedure) Guard("SdkLinginOutCallBack", [this] { LoginProcedure->SdkLinginOutCallBack(); });
             LocalDataCipher::ClearLocalData();
         }},
    };
}

void AppUserManager::LoginComStatic_Override(int inOrOut, LoginListener callback) {
    LoginCallBack = std::move(callback);
    LoginComStatic(inOrOut);
}

void AppUserManager::loginCallback(const std::string& text) {
    CLog::SDKLog("Login:收到登陆回调");
    const Answer answer = Util::DataParse(text, Util::Content::Personal);
    if (answer.isNull) Log::Warning("登录回调数据解析异常");
    const int code = answer.Int("code");
    const std::string userInfo = answer["userInfo"];
    if (LoginProcedure)
        LoginProcedure->loginCallback(code, userInfo);
    else
        Log::Warning("登录流程为null");
    // The listener may ask for the next login.
    if (const auto listener = std::exchange(LoginCallBack, nullptr)) listener(code, userInfo);
}

void AppUserManager::serverLoginResultCallBack(const std::string& text) {
    constexpr int Failed = 0, LoggedIn = 1;
    CLog::SDKLog("Login:收到3.0登陆回调");
    int type = Util::DataParse(text, Util::Content::Personal).Int("type");
    std::optional<LoginUserData> user;
    if (type == LoggedIn) {
        user = ReadUser();
        if (!user) type = Failed;
    }
    if (LoginProcedure) LoginProcedure->loginCallback3p0(type, user);
}

} // namespace VexSDK
