#pragma once
// What the kernel, the resources and the presentation ask of the subsystems above them. Until an owner installs itself,
// each answers as if there were none. Whoever stands above the owners calls them directly.

#include "engine/base/math.h"
#include "engine/base/value.h"
#include "engine/scene/routine.h"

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

// The bridge to the native host: device tools, app information, permissions, reports.
struct SdkServices {
    virtual ~SdkServices() = default;
    virtual void InitSDK() {}
    virtual void EngineGameStart() {}
    virtual void SetGameId(int id) {}
    virtual void ShowToast(const std::string& text) {}
    virtual bool IsSupportLog() { return false; }
    virtual bool IsDebugVersion() { return true; }
    virtual bool IsGameHomeInEngine() { return false; }
    virtual void TriggerPermissionRequest(int homeOpenCount, float secondsSinceStart) {}
    virtual void ClearPermissions() {}

    virtual int DaysByFirstLaunch() { return 0; }
    virtual std::string DeviceId() { return ""; }
    virtual std::string VexId() { return ""; }
    virtual std::string PackageName() { return ""; }
    virtual std::string VersionName() { return ""; }
    virtual std::string GetInstallVersion() { return ""; } // the first one that was installed
    virtual int GetNetworkingState() { return 0; }         // 0: no network
    virtual int GetLocaleLanguageCode() { return 0; } // 0: English, 1: simplified Chinese; LangModule knows the others
    virtual int GetSystemLanguage() { return 0; }     // 1: a region of simplified Chinese

    virtual bool GetSDKOpenFunctionState(SDKOpenFunction function, bool isRefresh) {
        return function == SDKOpenFunction::DesignMode; // open: the game is played, not reviewed
    }
    virtual void BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons,
                                 const Args& arguments = {}) {}

    // Texts that another platform keeps in place of files
    virtual std::string GetOtherPlatformText(const std::string& key) { return ""; }
    virtual void SetOtherPlatformText(const std::string& key, const std::string& text) {}

    // Packs of the games' resources
    virtual Routine AwaitLoadGameInfo() { co_return; }                      // until their table has been read
    virtual int GetGameAssetType(const std::string& gameName) { return 0; } // a GPAssetPackType
    virtual std::string GetGoogleAssetPath(const std::string& gameName) { return ""; } // empty while it isn't there
    virtual std::string GetGameNewCDNDomainByTeam(int team) { return ""; } // of the content network: "https://…"

    // The host's own player of short sounds
    virtual void PreloadEffect(const std::string& paths) {}                     // each ends with ","
    virtual int PlayEffect(const std::string& path, float volume) { return 0; } // 0: it didn't take the sound
    virtual void StopEffect(int id) {}
    virtual void SetEffectsVolume(float volume) {} // of all its sounds
    virtual void End() {}                          // when the game's audio ends

    // Reports
    // How a web request ended: without an error text it came through.
    virtual void ReportGameNetInfo(const std::string& url, int errorCode, const std::string& error, int milliseconds) {}
    virtual void ReportLogOpen() {}
    virtual void ReportStartGame() {}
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
    virtual void HideBanner() {}
    virtual void ClosePurchase() {}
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
