#include "sdk/core/bridge.h"

#include "engine/device/agent.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "sdk/core/vex_sdk_manager.h"

#include <map>

namespace VexSDK {

using GameFrame::AppSetting;
using GameFrame::CLog;

namespace {

enum class Family { AppInfo, Ads, Report, AppUser, Tool, Iap };

struct Operation {
    Family family;
    How how;
    std::string_view name;
};

struct Named {
    std::string_view name;
    Host::Value value;
};

Host::Value ToHost(const std::optional<Host::Texts>& list) { return list ? Host::Value(*list) : Host::Value(); }
template <class T> Host::Value ToHost(const T& value) { return value; }

std::string Text(const Host::Value& value) {
    return std::visit(
        [](const auto& held) -> std::string {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, std::monostate>) {
                return "";
            } else if constexpr (std::is_same_v<Held, std::vector<int32_t>> || std::is_same_v<Held, Host::Texts>) {
                std::string text;
                for (auto& item : held) text += (text.empty() ? "" : ",") + GameFrame::TextForm(item);
                return text;
            } else {
                return GameFrame::TextForm(held);
            }
        },
        value);
}

// Without the player's secrets and data
std::string Text(const std::vector<Named>& arguments) {
    static constexpr std::string_view hidden[] = {"unionPassword", "openId", "enumber", "valueInfo"};
    std::string text;
    for (auto& [name, value] : arguments) {
        if (std::ranges::find(hidden, name) != std::end(hidden)) continue;
        text += std::string(name) + "[" + Text(value) + "]";
    }
    return text;
}

template <class T> T Nearest(double number) {
    if (number >= double(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
    return T(std::max(number, double(std::numeric_limits<T>::lowest())));
}
template <> bool Nearest<bool>(double number) { return number != 0; }

// A host's number may come in another width, or as a text, and a text as a number.
template <class T> T FromHost(const std::string& method, const Host::Value& answer) {
    if constexpr (std::is_same_v<T, Done>) {
        const auto* isDone = std::get_if<bool>(&answer);
        return {!isDone || *isDone};
    } else {
        if (const auto* exact = std::get_if<T>(&answer)) return *exact;
        if (std::holds_alternative<std::monostate>(answer)) return T();
        if (const auto number = Host::Number(answer)) {
            if constexpr (std::is_arithmetic_v<T>)
                return Nearest<T>(*number);
            else if (!std::holds_alternative<bool>(answer))
                return Text(answer);
        }
        Engine::Log::Error("the host's answer to " + method + " is of another kind");
        return T();
    }
}

std::string HostMethod(std::string_view name) {
    static const std::map<std::string_view, std::string> irregular = {{"IsPocoTestStatic", "IsPocoTestStatic"},
                                                                      {"GetVexId", "getUmengAppKey"}};
    if (auto found = irregular.find(name); found != irregular.end()) return found->second;
    std::string method(name);
    method[0] = char(std::tolower(method[0]));
    return method;
}

void Write(Family family, const std::string& line) {
    switch (family) {
    case Family::Ads:
        return CLog::AdsLog(line);
    case Family::Iap:
        return CLog::IAPLog(line);
    case Family::Report:
        return CLog::ReportLog(line);
    default:
        return CLog::SDKLog(line);
    }
}

// Nothing when the host fails: then nothing was done.
std::optional<Host::Value> AskHost(const std::string& method, const std::vector<Named>& arguments) {
    Host::Values values;
    for (auto& argument : arguments) values.push_back(argument.value);
    std::optional<Host::Value> answer;
    Engine::Guard("host " + method, [&] { answer = Host::Current().Call(method, values); });
    return answer;
}

// Without an answer: the operation has none, or it is a secret.
void TellCall(const Operation& operation, const std::string& method, const std::string& arguments,
              const std::optional<std::string>& answer) {
    Engine::Agent::Note("calls", method + "(" + arguments + ")" + (answer ? " = " + *answer : ""));
    if (operation.how == How::Quiet) return;
    const std::string line = "调用安卓" + method;
    if (operation.how == How::Secret)
        Write(operation.family, line);
    else
        Write(operation.family,
              line + (answer ? ":: " + arguments + " 返回值为：[" + *answer + "]" : ": " + arguments));
}

ISDK* OtherPlatform() {
    return VexSDKManager::IsXYXNativeMode() ? VexSDKManager::Instance()->OtherPlatformSdk() : nullptr;
}

template <class Result, class OnPlatform>
Result Dispatch(const Operation& operation, const std::vector<Named>& arguments, OnPlatform onPlatform) {
    constexpr bool isVoid = std::is_void_v<Result>;
    using Answer = std::conditional_t<isVoid, Done, Result>;
    Answer answer{};
    const std::string method = HostMethod(operation.name), asked = Text(arguments);
    const auto told = [&]() -> std::optional<std::string> {
        if constexpr (std::is_same_v<Answer, Done>)
            return std::nullopt;
        else
            return operation.how == How::Secret ? std::nullopt : std::optional(GameFrame::TextForm(answer));
    };
    const bool isHosts = operation.how != How::Platform && operation.how != How::PlatformLine;
    if (VexSDKManager::IsIgnoreSDK()) {
        // nobody is asked
    } else if (ISDK* platform = OtherPlatform()) {
        if constexpr (isVoid)
            onPlatform(*platform);
        else
            answer = onPlatform(*platform);
    } else if (isHosts) {
        if (const auto given = AskHost(method, arguments)) answer = FromHost<Answer>(method, *given);
        TellCall(operation, method, asked, told());
    }
    if (operation.how == How::Lines || operation.how == How::PlatformLine) {
        const auto result = told();
        Write(operation.family, "调用代理层" + method + ":" + asked + (result ? " 结果为:[" + *result + "]" : ""));
    }
    if constexpr (!isVoid) return answer;
}

} // namespace

#define SDK_DEFINE(Family_, How_, Result, Name, ...)                                                                   \
    Result Family_##Bridge::Name(SDK_PARAMETERS(__VA_ARGS__)) {                                                        \
        return Dispatch<Result>({Family::Family_, How::How_, #Name}, {SDK_NAMED_ARGUMENTS(__VA_ARGS__)},               \
                                [&](ISDK& sdk) { return sdk.Name(SDK_ARGUMENTS(__VA_ARGS__)); });                      \
    }
#define APP_INFO(...) SDK_DEFINE(AppInfo, __VA_ARGS__)
#define ADS(...) SDK_DEFINE(Ads, __VA_ARGS__)
#define REPORT(...) SDK_DEFINE(Report, __VA_ARGS__)
#define APP_USER(...) SDK_DEFINE(AppUser, __VA_ARGS__)
#define TOOL(...) SDK_DEFINE(Tool, __VA_ARGS__)
#define IAP(...) SDK_DEFINE(Iap, __VA_ARGS__)
#include "sdk/core/operations.inc"

bool AdsBridge::IsCanShowVideo() { return AppSetting::IsVersionPackage || IsShowVideoStatic(); }
bool AdsBridge::isVideoReady() {
    if (AppSetting::IsVersionPackage) return true;
    return !VexSDKManager::IsReviewed() && IsVideoReadyStatic();
}

bool AppUserBridge::IsShowShare_Override() { return !AppSetting::IsVersionPackage && IsShowShare(); }
bool AppUserBridge::ShowLogin_Override() { return !AppSetting::IsVersionPackage && ShowLogin(); }

bool IapBridge::IsSupportPayStatic() {
    return Dispatch<bool>({Family::Iap, How::Line, "IsSupportPayStatic"}, {}, [](ISDK&) { return true; });
}

} // namespace VexSDK
