#pragma once
// What the kernel asks of the subsystems above it. Until an owner installs itself, each answers as if there were none.

#include "engine/math.h"
#include "engine/routine.h"
#include "engine/value.h"

#include <string>

namespace GameFrame {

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
    virtual void HideBanner() {}
    virtual void ClosePurchase() {}
    virtual void ShowUpdateDialog() {}
    virtual bool HasLoginProcedure() { return false; }
    virtual bool IsLogining() { return false; }
    virtual AccountType GetAccountType() { return AccountType::None; }
    virtual bool IsUseServer() { return false; }
    virtual void QueueUploadData(const std::string& key, const std::string& json) {}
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
