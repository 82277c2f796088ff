#include "host/stand_in.h"

#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "host/album.h"
#include "host/settings.h"
#include "host/store.h"
#include "host/surfaces.h"

#include <SDL2/SDL_misc.h>
#include <map>
#include <mutex>

namespace Host {

using namespace Engine;
using Json = nlohmann::ordered_json;
using Surfaces::In;
using Say = Surfaces::Text;

namespace {

constexpr const char *Version = "1.0.0", *Package = "velmira2";
constexpr int VideoSeconds = 5;
constexpr int64_t ServerZone = 28800000; // ms: its clock is eight hours ahead
constexpr int64_t JustPaid = 20000;      // ms in which an order may still be delivered by its own message

std::string TextAt(const Values& arguments, size_t i) {
    const auto* text = i < arguments.size() ? std::get_if<std::string>(&arguments[i]) : nullptr;
    return text ? *text : "";
}

int IntAt(const Values& arguments, size_t i) {
    const auto* number = i < arguments.size() ? std::get_if<int32_t>(&arguments[i]) : nullptr;
    return number ? *number : 0;
}

bool IsTrue(const Value& value) { return Number(value).value_or(0) != 0; }

// The numbers under which the game knows the device's languages
int LanguageCode() {
    static const std::map<std::string, int> codes = {
        {"en", 0},  {"zh", 1},  {"fr", 3},  {"it", 4},  {"de", 5},  {"es", 6},  {"nl", 8},  {"ru", 9},  {"ko", 10},
        {"ja", 11}, {"hu", 12}, {"pt", 13}, {"ar", 14}, {"nb", 15}, {"nn", 15}, {"pl", 16}, {"tr", 17}, {"ro", 19},
        {"id", 22}, {"vi", 23}, {"ms", 25}, {"th", 26}, {"sv", 27}, {"fi", 28}, {"cs", 29}};
    const std::string& language = Application::Get().language;
    if (language.starts_with("zh_TW") || language.starts_with("zh_HK")) return 2;
    const auto found = codes.find(language.substr(0, language.find_first_of("_.@"))); // "fil" isn't "fi"
    return found == codes.end() ? 0 : found->second;
}

bool IsMainlandChina() { return Application::Get().language.starts_with("zh_CN"); }

void OpenLink(const std::string& link) {
    if (!link.starts_with("https://") && !link.starts_with("http://"))
        return Log::Warning("only web addresses are opened, not " + link);
    if (!Application::Get().isAgent) SDL_OpenURL(link.c_str());
}

} // namespace

class StandIn : public NativeHost {
public:
    StandIn() {
        AnswerAboutDevice();
        AnswerAboutAds();
        AnswerAboutShop();
        ActOnDevice();
        ActOnEvents();
        ActOnAds();
        ActOnShop();
    }

    Value Call(const std::string& method, const Values& arguments) override {
        if (settings.IsSilent()) return {};
        const auto known = answers.find(method);
        const auto effect = effects.find(method);
        if (known == answers.end() && effect == effects.end()) Log::Error("the host has no method " + method);
        Value answer;
        if (const auto wanted = settings.Answer(method, arguments))
            answer = *wanted;
        else if (known != answers.end())
            answer = known->second(arguments);
        if (effect != effects.end()) effect->second(arguments, answer);
        return answer;
    }

    void NoticeWindowSize() {
        if (windowSize == Application::ScreenSize()) return;
        windowSize = Application::ScreenSize();
        if (!settings.IsSilent()) Send("notifyScreenSizeChanged", {});
    }

private:
    void AnswerAboutDevice();
    void AnswerAboutAds();
    void AnswerAboutShop();
    void ActOnDevice();
    void ActOnEvents();
    void ActOnAds();
    void ActOnShop();

    // Constant answers; an empty one where there is nothing to do
    void Always(Value answer, std::initializer_list<const char*> methods) {
        for (auto* method : methods) answers[method] = [answer](auto&) { return answer; };
    }
    void Send(const std::string& name, const Json& message) {
        if (const auto text = settings.Message(name, message.is_null() ? "" : message.dump())) Post(name, *text);
    }
    void SetVideoReady(bool isReady) {
        isVideoReady = isReady;
        Send("setVideoButtonStatus", {{"status", isReady ? "2" : "1"}});
    }
    void Buy(const std::string& product);
    void RefusePayment();
    Json Orders(const std::function<bool(const Order&)>& wanted) const;

    Settings settings;
    Store store{Version};
    bool isVideoReady = true;
    Ref<SceneObject> exitQuestion;
    Vec2 windowSize = Application::ScreenSize();
    std::map<std::string, std::function<Value(const Values&)>> answers;
    std::map<std::string, std::function<void(const Values&, const Value& answer)>> effects;
};

// Device and application

void StandIn::AnswerAboutDevice() {
    Always(false,
           {"isDebugVersion", "IsPocoTestStatic", "isSupportLogStatic", "canShowOppoGameCenterStatic",
            "isCurrentVersionOnlineParam", "onlineResStatic", "isShowRealNameRegistration", "isShowContactInformation",
            "isShowMoreSettingStatic", "gameGetNotificationOpenState", "isAppInstalled", "checkCanOpenAppStatic",
            "openJumpAppActionStatic", "isWifi", "isRootSystem", "showMoreGameStatic", "showPrivacyRecallStatic"});
    Always(0, {"getKeyboardHeightStatic", "getAppDebugStatic", "getGoogleAssetTotalSize", "getGoogleAssetDownloadSize",
               "getGameHomePageEngineStatic", "getGameBanHaoType", "getAppInfoPageVersion", "playEffect",
               "getEffectsVolume", "getPhotoCameraAuthorizationStateStatic", "getDesignModeStatic",
               "getPublishCountryCode", "getDeviceLocalStatic", "getSDAvailableSizeStatic", "getAppBuildTime"});
    Always("", {"getGoogleAssetPath", "getGameCDNDomainStatic", "getGameBizDomainStatic", "getGameBizIpStatic",
                "getShiLingTiShiStatic", "createQRcodeSyncStatic", "checkSensitiveWord", "getAppChannel", "getUUID",
                "getPhoneInfo", "getLocalMacAddress", "getAndroidId", "getIMEI", "getIMSI", "getOnlineConfigParams",
                "getOnlineConfigParamsByAppVer", "getAllOnlineConfigParamsStatic"});
    Always(true, {"isShowPolicy"});
    Always(1, {"getNetworkingStateStatic"});
    Always("unknown", {"getNetworkTypeStatic"});
    Always(Package, {"getPackageName", "getUmengAppKey"});
    Always(Version, {"getVersionName"});
    Always(R"({"chnlAzb":"","chnlAb":"","chnlFlag":"","chnlCountry":""})", {"getChannelInfoStatic"});

    Always({}, {"preloadEffect", "stopEffect", "pauseEffect", "resumeEffect", "setEffectsVolume", "unloadEffect",
                "pauseAllEffects", "resumeAllEffects", "stopAllEffects", "setAudioFocus", "end"});
    Always({}, {"vibrateStatic", "engineGameStart", "setForbiddenBackPressStatic", "setAppDebugStatic", "setGameId",
                "setUserProperty", "gameShowDelayNotify", "gameClearLocalNotify", "checkSensitiveWordByUrlStatic"});
    Always({}, {"gotoAppStore", "openApp", "showUnionGameStatic", "goUnionGameHomeStatic", "openOppoGameCenterStatic",
                "showGameBanHao", "startSettingStatic", "showPreferences", "jumpToAppSetting",
                "jumpToPermissionSettingStatic", "openPrivacyRecallActStatic"});

    answers["getDurationTimeStatic"] = [](auto&) { return int(Time::Real()); };
    answers["getDaysByFirstLaunch"] = [this](auto&) { return store.DaysSinceFirstLaunch(); };
    answers["getServerTimeStatic"] = [](auto&) { return Time::UtcMilliseconds(); };
    answers["getServerTimeByServerTimeZoneStatic"] = [](auto&) { return Time::UtcMilliseconds() + ServerZone; };
    answers["getPreviousVersion"] = [this](auto&) { return store.before.lastVersion; };
    answers["getInstallVersion"] = [this](auto&) { return store.data.installVersion; };
    answers["isInstallVersion"] = [this](auto&) { return store.data.installVersion == Version; };
    answers["isFirstStartVer"] = [this](auto&) { return store.before.lastVersion != Version; };
    answers["getStartNum"] = [this](auto&) { return store.data.starts; };
    answers["getFirstInstallTime"] = [this](auto&) { return store.data.installTime; };
    answers["getAppLastLaunchTimeStatic"] = [this](auto&) { return store.before.lastStart; };
    answers["getAppChannelId"] = [this](auto&) { return store.data.channel; };
    answers["getDeviceId"] = [this](auto&) { return store.data.deviceId; };
    answers["getGlobeIntent"] = [this](auto&) { return store.data.intent; };
    answers["getClipboardMsg"] = [](auto&) { return Input::Clipboard(); };
    answers["getLocaleLanguageCode"] = [](auto&) { return LanguageCode(); };
    answers["getSystemLanguage"] = [](auto&) { return int(IsMainlandChina()); };
    answers["getLocaleCountryCode"] = [](auto&) { return IsMainlandChina() ? 100 : 0; };
    answers["getOsCountryCode"] = [](auto&) {
        const std::string& language = Application::Get().language;
        return language.size() >= 5 ? language.substr(3, 2) : std::string();
    };
    answers["getScreenWidth"] = [](auto&) { return int(Application::ScreenSize().x); };
    answers["getScreenHeight"] = [](auto&) { return int(Application::ScreenSize().y); };
    answers["copy2SystemDCIM"] = [](auto& arguments) { return CopyToAlbum(TextAt(arguments, 0)); };
}

void StandIn::ActOnDevice() {
    effects["showToast"] = [](auto& arguments, auto&) { Surfaces::Toast(TextAt(arguments, 0)); };
    effects["showExitDialog"] = [this](auto&, auto&) {
        if (exitQuestion) return SceneObject::Destroy(exitQuestion); // the same key leads back
        exitQuestion = Surfaces::Ask(In(Say::AskExit), [](bool isYes) {
            if (isYes) Application::Quit();
        });
    };
    effects["gotoPrivacyPolicyStatic"] = [](auto&, auto&) {
        Surfaces::ShowPage(In(Say::PrivacyTitle), In(Say::Privacy));
    };
    effects["gotoTermsServiceStatic"] = [](auto&, auto&) { Surfaces::ShowPage(In(Say::TermsTitle), In(Say::Terms)); };
    effects["openUrl"] = [](auto& arguments, auto&) { OpenLink(TextAt(arguments, 0)); };
    effects["copyMsgToClipboard"] = [](auto& arguments, auto&) { Input::SetClipboard(TextAt(arguments, 0)); };
    effects["setGlobeIntent"] = [this](auto& arguments, auto&) {
        store.data.intent = TextAt(arguments, 0);
        store.Save();
    };
    effects["setAppChannelId"] = [this](auto& arguments, auto&) {
        store.data.channel = IntAt(arguments, 0);
        store.Save();
    };
    effects["shareApp"] = [](auto& arguments, auto&) {
        if (CopyToAlbum(TextAt(arguments, 3))) Surfaces::Toast(In(Say::PictureSaved));
    };

    // Where a phone shows its collection of games, there is only this one.
    effects["goUnionGameHomeStatic"] = [this](auto&, auto&) { Send("showEngineGame", {{"gameName", "Velmira2"}}); };

    // What nobody here can do is answered at once, as failed.
    effects["checkTestModeStatic"] = [this](auto&, auto&) { Send("checkTestModeCallback", {{"code", "0"}}); };
    effects["getOnlineOsCountryCode"] = [this](auto&, auto&) {
        Send("OnlineIsoCountryCodeCallback", {{"result", ""}}); // the game asks the device then
    };
    effects["downloadGoogleAsset"] = [this](auto& arguments, auto&) {
        Send("downloadGoogleAssetFailCallBack", {{"moduleName", TextAt(arguments, 0)}, {"errorCode", "1"}});
    };
    effects["showPhotoCameraAuthorizationStatic"] = [this](auto& arguments, auto&) {
        Send("showPhotoCameraAuthorizationCallback", {{"type", std::to_string(IntAt(arguments, 0))}, {"result", "0"}});
    };
    effects["createQRcodeAsyncStatic"] = [this](auto&, auto&) { Send("createQRcodeCallback", {}); };
    effects["fileSelectorStatic"] = [this](auto&, auto&) { Send("serverFileSelectorCallBack", {{"path", ""}}); };
    effects["checkThirdSensitiveInfoStatic"] = [this](auto&, auto&) {
        Send("checkThirdSensitiveInfoCallback", {{"result", R"({"code":"503","msg":"","data":{"levelFlag":false}})"}});
    };
    for (auto [method, message] : {std::pair{"redeemGetAllInfoStatic", "redeemGetAllInfoCallback"},
                                   {"redeemGetCodeStatic", "redeemGetCodeCallback"},
                                   {"redeemVerifyCodeStatic", "redeemVerifyCodeCallback"},
                                   {"redeemOffCodeStatic", "redeemOffCodeCallback"}}) {
        effects[method] = [this, name = std::string(message)](auto&, auto&) {
            Send(name, {{"code", "0"}, {"msg", ""}});
        };
    }
}

// Events. An old one that is sent once only is known by its label, too.

void StandIn::ActOnEvents() {
    auto details = [](const Values& arguments) {
        std::string text;
        for (size_t i = 1; i < arguments.size(); ++i) {
            const auto* number = std::get_if<int32_t>(&arguments[i]);
            text += (i > 1 ? "  " : "") + (number ? std::to_string(*number) : TextAt(arguments, i));
        }
        return text;
    };
    for (auto* method : {"onEvent", "onEventDuration", "onNewEvent"}) {
        effects[method] = [=, this](auto& arguments, auto&) { store.Event(TextAt(arguments, 0), details(arguments)); };
    }
    effects["onEventOnlyOnce"] = [=, this](auto& arguments, auto&) {
        const std::string id = TextAt(arguments, 0);
        store.EventOnce(id + "/" + TextAt(arguments, 1), id, details(arguments));
    };
    effects["onNewEventOnlyOnce"] = [=, this](auto& arguments, auto&) {
        const std::string id = TextAt(arguments, 0);
        store.EventOnce(id, id, details(arguments));
    };
    effects["onEventHomeApp"] = [this](auto&, auto&) { store.Event("home_app", ""); };
    effects["trackVideoStatic"] = [this](auto& arguments, auto&) {
        static constexpr const char* steps[] = {"?", "created", "ready", "clicked"};
        const int step = IntAt(arguments, 0);
        store.Event("video_button", steps[step > 0 && step < 4 ? step : 0]);
    };
}

// Ads. Nothing is advertised unless the settings say so; a rewarded video is a little break.

void StandIn::AnswerAboutAds() {
    Always(false,
           {"isInterstitialReadyStatic", "isOpenRemoveAds", "delayShowBigAdsStatic", "isCustomVideoReadyStatic"});
    Always(0, {"getBannerSizeScale", "getAdsStatusStatic", "getVideoStatus", "getDrawVideoButtonStatusStatic"});
    Always(-1, {"showAdsStatic"});
    Always(true, {"isShowVideoStatic"});
    Always({}, {"showInterstitialStatic", "removeAdsWidgetStatic", "setAdsVisibleStatic", "showDrawVideoStatic",
                "requestVideoStatic"});
    answers["showInterstitialResult"] = [this](auto& game) { return Call("isInterstitialReadyStatic", game); };
    answers["isVideoReadyStatic"] = [this](auto&) { return isVideoReady; };
    answers["getRemoveAdsState"] = [this](auto&) { return int(store.data.isWithoutAds); };
    answers["getRemoveVideoAdsState"] = [this](auto&) { return int(store.data.isWithoutVideos); };
}

void StandIn::ActOnAds() {
    auto remembers = [this](const char* method, bool Remembered::*state, bool value) {
        effects[method] = [=, this](auto&, auto&) {
            store.data.*state = value;
            store.Save();
        };
    };
    remembers("setRemoveAdsStatic", &Remembered::isWithoutAds, true);
    remembers("setRestoreAdsStatic", &Remembered::isWithoutAds, false);
    remembers("setRemoveVideoAdsStatic", &Remembered::isWithoutVideos, true);
    remembers("setRestoreVideoAdsStatic", &Remembered::isWithoutVideos, false);

    effects["showBannerStatic"] = [this](auto&, auto&) {
        Surfaces::ShowBanner(float(Number(Call("getBannerSizeScale", {1})).value_or(0)));
    };
    effects["hideBannerStatic"] = [](auto&, auto&) { Surfaces::HideBanner(); };

    effects["showVideoStatic"] = [this](auto& arguments, auto&) {
        const std::string flag = std::to_string(IntAt(arguments, 0));
        auto end = [=, this](bool isWatched) {
            Send("afterVideo", {{"videoFlag", flag}, {"result", isWatched ? "0" : "1"}});
            SetVideoReady(true);
        };
        if (settings.HasMessage("afterVideo")) return end(true);
        SetVideoReady(false);
        Surfaces::PlayAd(In(Say::WatchVideo), VideoSeconds, end);
    };
    effects["showInterstitialResult"] = [this](auto&, auto& answer) {
        if (!IsTrue(answer)) return;
        Send("showInterstitialResult", {{"result", "1"}});
        Surfaces::PlayAd(In(Say::Advertisement), VideoSeconds, [this](bool) { Send("showInterstitialClose", {}); });
    };
    effects["requestGameOverBigAdsStatic"] = [this](auto&, auto&) {
        Send("requestGameOverBigAdsCallback", {{"result", "0"}});
    };
}

// Shop and account

void StandIn::AnswerAboutShop() {
    Always(true, {"isSupportPayStatic"});
    Always(false, {"isNeedResotreStatic", "isShowShare", "showLogin", "isShowFeedback", "isShowEvaluate",
                   "isRequestLocationInEeaOrUnknownStatic", "isShowForeignPolicy", "gameServiceIsShowAchievements"});
    Always(0, {"getMarketTypeStatic", "getZhifuCheckIntervalStatic", "getShareMode", "getEvaluateMode",
               "loginServerStateStatic", "getUnderAgeLimitLevelStatic"});
    Always(-1, {"getOrganicInstallStatic"});
    Always("", {"getProductInfoStatic", "getShareUrl", "gameGetCurDynamicLinks", "loginGetCurrentUserInfo",
                "serverLoginGetUserInfoStatic"});
    Always({}, {"fixOrderResultByPlatStatic", "loadProductInfoStatic", "manageSubscriptionStatic",
                "manageAllSubscriptionStatic", "refundProductFinishStatic"});
    Always({}, {"shareImage", "shareText", "gameShareDynamicLinks", "showFeedback", "showEvaluate",
                "showUpdateDalogStatic", "showGDPRDialogStatic", "gotoPrivacyPolicyForeignStatic",
                "gotoTermsServiceForeignStatic", "checkNeedCertification", "showCertification",
                "showEligibleAgeAlertStatic", "gameServiceUnlockAchievements", "gameServiceShowAchievements"});
    Always({}, {"loginAppServerStatic", "loginUploadUserDataStatic", "loginGetUserDataStatic", "loginDismissDialog",
                "doAccountLoginOffStatic", "doAccountLoginOffSuccessStatic", "serverLoginShowUserCenterStatic",
                "serverLoginSupportItemInfoStatic", "serverLoginGetUnionCodeStatic", "serverLoginExitStatic",
                "serverLoginStateStatic", "setUserPropertyStatic"});
    answers["hasUnFinishOrderStatic"] = [this](auto& arguments) {
        return !Orders([&](auto& order) {
                    return !order.isDelivered && order.product == TextAt(arguments, 0);
                }).empty();
    };
}

Json StandIn::Orders(const std::function<bool(const Order&)>& wanted) const {
    Json list = Json::array();
    for (auto& order : store.data.orders) {
        if (!wanted(order)) continue;
        list.push_back({{"orderNo", order.id},
                        {"prodId", order.product},
                        {"platStatus", "1"},
                        {"clientStatus", order.isDelivered ? "1" : "0"},
                        {"platCreateTime", std::to_string(order.time)}});
    }
    return list;
}

void StandIn::RefusePayment() {
    const std::string id = "T" + Random::UniqueId();
    Send("startNewOrderCallback", {{"orderId", id}});
    Send("payFailedCallback", {{"orderId", id}, {"errorMsg", ""}});
}

void StandIn::Buy(const std::string& product) {
    const Order* order = store.NewOrder(product);
    if (!order) return RefusePayment();
    const std::string id = order->id;
    Send("startNewOrderCallback", {{"orderId", id}});
    Send("platSucceedCallback", {{"orderId", id}, {"json", ""}});
}

void StandIn::ActOnShop() {
    effects["newOrderInfoByGameStatic"] = [this](auto& arguments, auto&) {
        const std::string product = TextAt(arguments, 0);
        if (settings.HasMessage("payFailedCallback")) return RefusePayment();
        if (settings.HasMessage("startNewOrderCallback") || settings.HasMessage("platSucceedCallback"))
            return Buy(product);
        Surfaces::Ask(In(Say::AskPurchase), [=, this](bool isYes) {
            if (isYes)
                Buy(product);
            else
                Send("startNewOrderCallback", {{"orderId", ""}});
        });
    };
    effects["buySuccessCallBackFormUserStatic"] = [this](auto& arguments, auto&) {
        Order* order = store.FindOrder(TextAt(arguments, 0));
        if (!order) return;
        order->isDelivered = true;
        store.Save();
    };
    effects["getFailedOrdersByPlatStatic"] = [this](auto&, auto&) {
        // Whichever way the clock was put since
        const auto isJustPaid = [now = Time::UtcMilliseconds()](auto& order) {
            return std::abs(now - order.time) < JustPaid;
        };
        Send("getFailedOrdersByPlatCallback",
             Orders([=](auto& order) { return !order.isDelivered && !isJustPaid(order); }));
    };
    effects["startRestoreStatic"] = [this](auto&, auto&) {
        Send("startRestoreStaticCallback", Orders([](auto& order) { return order.isDelivered; }));
    };
    effects["getFixOrdersByPlatStatic"] = [this](auto&, auto&) { Send("getFixOrdersByPlatCallback", Json::array()); };
    effects["getRefundProductStatic"] = [this](auto&, auto&) { Send("getRefundProductCallback", Json::array()); };
    effects["getSubscriptionResultStatic"] = [this](auto& arguments, auto&) {
        Send("getSubscriptionResultCallBack",
             {{"pProductID", TextAt(arguments, 0)}, {"iStatue", "0"}, {"expiresDate", ""}});
    };
    effects["loginComStatic"] = [this](auto&, auto&) { Send("loginCallback", {{"code", "0"}, {"userInfo", ""}}); };
    for (auto* method : {"serverLoginAppStatic", "serverLoginAppOtherTypeStatic", "serverNoUiLoginAppStatic"})
        effects[method] = [this](auto&, auto&) { Send("serverLoginResultCallBack", {{"type", "0"}}); };
}

void InstallStandIn() {
    Install(std::make_unique<StandIn>());
    static std::once_flag isWatching;
    std::call_once(isWatching, InPhase, Phase::EndOfFrame, [] {
        if (auto* host = dynamic_cast<StandIn*>(&Current())) host->NoticeWindowSize();
    });
}

} // namespace Host
