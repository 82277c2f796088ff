#pragma once
// What the kernel asks of the subsystems above it. Until an owner installs itself, each answers as if there were none.

#include "engine/math.h"
#include "engine/routine.h"
#include "engine/value.h"

#include <string>

namespace Engine {
class Button;
}

namespace GameFrame {

// Functions that the host may offer, and facts it knows. A button bound to one shows only while it is open.
enum class SDKOpenFunction {
    InstallVersion,
    FirstStartVer,
    IsWifi,
    isRootSystem,
    ShowMoreGameStatic,
    AdsVideo,
    DesignMode,
    ShowShare,
    ShowLogin,
    ShowFeedback,
    GDPRUser,
    ShowPolicy,
    ShowUserProtocol,
    ShowRealName,
    ShowContactInfo,
    VideoIsReady,
    ShowEvaluate,
    ShowGameBanHao,
    isSupportIap,
    isNeedResotre,
    ShowOppoGameCenter,
    DrawVideo,
    PrivacyRecall,
};

using ReportProperties = std::vector<std::pair<std::string, Value>>;

// The bridge to the native host: device tools, app information, permissions, reports.
struct SdkServices {
    virtual ~SdkServices() = default;
    virtual void InitSDK() {}
    virtual void ShowToast(const std::string& text) {}
    virtual bool IsSupportLog() { return false; }
    virtual bool IsDebugVersion() { return true; }
    virtual int DaysByFirstLaunch() { return 0; }
    virtual bool IsGameHomeInEngine() { return false; }
    virtual Routine AwaitLoadGameInfo() { co_return; } // until the table of the games' packs has been read
    virtual int GetGameAssetType(const std::string& gameName) { return 0; }            // a GPAssetPackType
    virtual std::string GetGoogleAssetPath(const std::string& gameName) { return ""; } // while its pack isn't there
    virtual void EngineGameStart() {}
    virtual void StartMineGame() {}
    virtual void StartGameModel(int model) {}
    virtual void ReportGamePlayTime(int seconds) {}
    virtual bool HasDeviceTools() { return false; } // IsReleaseVersion needs them
    virtual std::string DeviceId() { return ""; }
    virtual std::string VersionName() { return ""; }
    virtual std::string PackageName() { return ""; }
    virtual std::string VexId() { return ""; }
    virtual void SetGameId(int id) {}
    virtual void TriggerPermissionRequest(int homeOpenCount, float secondsSinceStart) {}
    virtual void ClearPermissions() {}
    virtual std::string GetOtherPlatformText(const std::string& key) { return ""; }
    virtual void SetOtherPlatformText(const std::string& key, const std::string& text) {}

    virtual std::string GetOnlineConfigParams(const std::string& key) { return ""; }
    virtual std::string GetGameCDNDomain() { return ""; }                  // of the content network: "https://…"
    virtual std::string GetGameNewCDNDomainByTeam(int team) { return ""; } // the same for the package pipeline
    virtual std::string GetInstallVersion() { return ""; }                 // the first one that was installed
    virtual bool IsInstallVersion() { return false; }                      // this version is the first one installed
    virtual int GetAppChannelId() { return 0; }
    virtual void SetAppChannelId(int id) {}

    virtual int GetLocaleLanguageCode() { return 0; } // 0: English, 1: simplified Chinese; LangModule knows the others
    virtual int GetSystemLanguage() { return 0; }     // 1: a region of simplified Chinese
    virtual bool GetSDKOpenFunctionState(SDKOpenFunction function, bool isRefresh) {
        return function == SDKOpenFunction::DesignMode; // open: the game is played, not reviewed
    }
    virtual void BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons) {}

    // The host's own player of short sounds
    virtual void PreloadEffect(const std::string& paths) {}                     // each ends with ","
    virtual int PlayEffect(const std::string& path, float volume) { return 0; } // 0: it didn't take the sound
    virtual void StopEffect(int id) {}
    virtual void SetEffectsVolume(float volume) {} // of all its sounds
    virtual void End() {}                          // when the game's audio ends

    virtual void Vibrate(int64_t milliseconds, int amplitude) {}
    virtual bool Copy2SystemDCIM(const std::string& picturePath) { return false; } // into the photo album
    // The collection of games around this one
    virtual void AdddStartGameAction(std::function<void(const std::string& gameName)> action) {
    } // takes the last one's place
    virtual void GoUnionGameHome() {}
    virtual void ShowUnionGame(int engineType, const std::string& gameName) {}
    // The store's page with more games
    virtual bool CanShowOppoGameCenter() { return false; }
    virtual void OpenOppoGameCenter() {}

    virtual int GetStartNum() { return 1; }                 // of the application, since its installation
    virtual std::string GetOpenAppUserInfo() { return ""; } // the activity link that opened it

    // An analytics record, by the event's name and the names of its properties, which are texts or ints.
    virtual void Report(const std::string& event, const ReportProperties& properties) {}
    virtual void ReportEvent(const std::string& key, const std::string& label, int count) {} // in the older form
    virtual void TrackVideo(int step) {} // 1: a video button came, 2: its video is ready, 3: it was clicked
    // How a web request ended: without an error text it came through.
    virtual void ReportGameNetInfo(const std::string& url, int errorCode, const std::string& error, int milliseconds) {}
    virtual void ReportLogOpen() {}
    virtual void ReportStartGame(const std::string& name) {}
    virtual void ReportUserIdChanged(const std::string& from, const std::string& to) {}
    virtual void ReportClientError(int code, const std::string& text) {}
    virtual void ReportUserDataSaved(const std::string& text) {}
    virtual void ReportLoginSync(const std::string& event, const Args& arguments) {}
};

enum class AccountType { TryGame = 1, OnlyLogin = 2, None = 10, Tourist = 11, Account = 12 };

// Ads, purchases, accounts and the game server.
struct AccountServices {
    virtual ~AccountServices() = default;
    virtual void SetAdsGameName(const std::string& name) {}
    virtual bool IsOpenRemoveAds() { return false; } // the player has bought the ads away
    virtual void ShowBanner() {}
    virtual void HideBanner() {}
    virtual void ShowInterstNew(const std::string& placement) {} // a full-screen ad, if one is due; the game waits
    virtual bool IsVideoReady() { return false; }
    virtual void CheckVideoIsReady() {} // tells every video button
    // A rewarded video. A request that comes too soon after the last one is never answered.
    virtual void ShowVide(int videoFlag, std::function<void(bool isWatched)> completed) {}
    virtual void ClosePurchase() {}
    virtual void RequestRestore() {}                              // of what was bought before
    virtual void ShowAntiAddiction(bool isOnTop, float offset) {} // the notice of healthy play, once a run
    virtual void CloseAntiAddiction() {}
    virtual void ShowUpdateDialog() {}
    virtual bool HasLoginProcedure() { return false; }
    virtual bool IsLogining() { return false; }
    virtual AccountType GetAccountType() { return AccountType::None; }
    virtual bool IsUseServer() { return false; }
    virtual void QueueUploadData(const std::string& key, const std::string& json) {}
    virtual void RequestServerTime() {} // answered by the event "GF_ReceiveServerTime"
    virtual void RequestVersions() {}
    virtual void RequestPlayerData(const std::vector<std::string>& keys) {}
};

// Screens, sounds and texts.
struct PresentationServices {
    virtual ~PresentationServices() = default;
    virtual void HideTransition(Action finished) {
        if (finished) finished();
    }
    virtual void InitAudio() {}
    virtual void DestroyAudio() {}
    virtual std::string FrameworkText(const std::string& key) { return key; }
    virtual void SetLanguageLibrary(int library, int defaultLanguage) {}
    virtual bool IsPointerOverUI(Vec2 screen) { return false; }
    virtual bool IsAdsVideoOpen() { return false; } // the switch of the rewarded videos
};

namespace Services {

template <class S> S*& Installed() {
    static S* installed = new S;
    return installed;
}
// The owner stays alive as long as the program runs.
template <class S> void Install(S* services) { Installed<S>() = services; }

inline SdkServices& Sdk() { return *Installed<SdkServices>(); }
inline AccountServices& Account() { return *Installed<AccountServices>(); }
inline PresentationServices& Presentation() { return *Installed<PresentationServices>(); }

} // namespace Services
} // namespace GameFrame
