#pragma once
// Ads, events, sharing and login of a platform for small games, behind a handler that its build supplies. Without one
// nothing happens.

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace VexSDK {

struct Style {
    int left = 0, top = 0, width = 0, height = 0;
};
struct WXCreateBannerAdParam {
    std::string adUnitId;
    int adIntervals = 0, FixedHeight = 0;
    Style style;
};
struct WXCreateInterstitialAdParam {
    std::string adUnitId;
};
struct WXCreateRewardedVideoAdParam {
    std::string adUnitId;
    bool multiton = false;
};
enum class WxReportType { Time, Count };
enum class WXEnvVersion { develop, trial, release };
struct MiniProgram {
    std::string appId;
    WXEnvVersion envVersion{};
    std::string version;
};
struct Plugin {
    std::string appId, version;
};
struct WXAccountInfo {
    MiniProgram miniProgram;
    Plugin plugin;
};

class WXSdkHandler {
public:
    virtual ~WXSdkHandler() = default;
    virtual void Update() = 0;
    virtual void CreateBanner(const std::vector<WXCreateBannerAdParam>& banners) = 0;
    virtual void CreateInterstitial(const std::vector<WXCreateInterstitialAdParam>& interstitials) = 0;
    virtual void CreateVideo(const std::vector<WXCreateRewardedVideoAdParam>& videos) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void ShowInterstitial() = 0;
    virtual void ShowVideo(std::function<void(const std::string&, bool)> callback) = 0;
    virtual bool AdsIsReady() = 0;
    virtual void ReportEventNow(const std::string& eventStr, const std::string& labelStr) = 0;
    virtual void ReportEventCount(const std::string& eventStr, const std::string& labelStr, WxReportType type) = 0;
    virtual void OnNewEvent(const std::string& eventId, const std::string& jsonProperties) = 0;
    virtual void ShareAppMessage(const std::string& title, const std::string& imgURL) = 0;
    virtual std::string GetOnlineConfigParams(const std::string& paramKey) = 0;
    virtual void ShowToast(const std::string& msg) = 0;
    virtual WXAccountInfo GetAccountInfoSync() = 0;
    virtual void Login(int inOrOut, std::function<void(int, const std::string&)> callback) {}
};

class WXSdkManager {
    template <class Result, class... Parameters, class... Arguments>
    auto Call(Result (WXSdkHandler::*operation)(Parameters...), const Arguments&... arguments) {
        if constexpr (std::is_void_v<Result>) {
            if (adsHandler) (adsHandler.get()->*operation)(arguments...);
        } else {
            return adsHandler ? std::optional((adsHandler.get()->*operation)(arguments...)) : std::nullopt;
        }
    }

public:
    void Init(std::shared_ptr<WXSdkHandler> handler) { adsHandler = std::move(handler); }

    void Update() { Call(&WXSdkHandler::Update); }
    void CreateBanner(const std::vector<WXCreateBannerAdParam>& banners) { Call(&WXSdkHandler::CreateBanner, banners); }
    void CreateInterstitial(const std::vector<WXCreateInterstitialAdParam>& interstitials) {
        Call(&WXSdkHandler::CreateInterstitial, interstitials);
    }
    void CreateVideo(const std::vector<WXCreateRewardedVideoAdParam>& videos) {
        Call(&WXSdkHandler::CreateVideo, videos);
    }
    void ShowBanner() { Call(&WXSdkHandler::ShowBanner); }
    void HideBanner() { Call(&WXSdkHandler::HideBanner); }
    void ShowInterstitial() { Call(&WXSdkHandler::ShowInterstitial); }
    void ShowVideo(std::function<void(const std::string&, bool)> callback) { Call(&WXSdkHandler::ShowVideo, callback); }
    bool AdsIsReady();
    void ReportEventNow(const std::string& eventStr, const std::string& labelStr) {
        Call(&WXSdkHandler::ReportEventNow, eventStr, labelStr);
    }
    void ReportEventCount(const std::string& eventStr, const std::string& labelStr, WxReportType type) {
        Call(&WXSdkHandler::ReportEventCount, eventStr, labelStr, type);
    }
    void OnNewEvent(const std::string& eventId, const std::string& jsonProperties) {
        Call(&WXSdkHandler::OnNewEvent, eventId, jsonProperties);
    }
    void OnNewEventOnlyOnce(const std::string& eventId, const std::string& jsonProperties);
    void ShareAppMessage(const std::string& title, const std::string& imgURL) {
        Call(&WXSdkHandler::ShareAppMessage, title, imgURL);
    }
    std::optional<std::string> GetOnlineConfigParams(const std::string& paramKey) {
        return Call(&WXSdkHandler::GetOnlineConfigParams, paramKey);
    }
    void ShowToast(const std::string& msg) { Call(&WXSdkHandler::ShowToast, msg); }
    std::optional<WXAccountInfo> GetAccountInfoSync() { return Call(&WXSdkHandler::GetAccountInfoSync); }
    void Login(int inOrOut, std::function<void(int, const std::string&)> callback) {
        Call(&WXSdkHandler::Login, inOrOut, callback);
    }

private:
    std::shared_ptr<WXSdkHandler> adsHandler;
};

} // namespace VexSDK
