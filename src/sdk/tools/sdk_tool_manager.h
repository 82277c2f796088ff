#pragma once
// Device and platform tools: what the bridge's operations leave to do on this side, and who waits for the host's later
// answers. A request's listener takes the last one's place.

#include "engine/base/delegate.h"
#include "resources/bundles/bundle_services.h"
#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"

#include <map>
#include <set>

namespace VexSDK {

// How a game's resources are delivered: "GADConfig"
struct GameInfo {
    int GameIndex = 0;
    std::string GameName;
    GameFrame::GPAssetPackType GPAssetPackType{};
    std::string GPAssetPackName;
    RECORD(GameInfo, GameIndex, GameName, GPAssetPackType, GPAssetPackName)
};

enum class CdnType { Old, New };
enum class TeamType { Team3, Team4, Team5 };
enum class DType { RD = 1, TD = 2, RTD = 3 }; // of a business domain: the release's, the test's

struct NotifyData {
    std::optional<std::string> notifyId, content, startTimeStr;
    int repeatType = 0;
    std::optional<std::string> endTimeStr, title, imgUrl, mParams;
    RECORD(NotifyData, notifyId, content, startTimeStr, repeatType, endTimeStr, title, imgUrl, mParams)
};

struct NotifyParams {
    std::string CM_TYPE, CM_ACTION, CM_DATAFIELD;
};

// Gift codes: an activity that gives them, and what one grants
struct CDKActivity {
    int id = 0;
    std::string name;
};
struct CDKInfo {
    int id = 0, rewardType = 0, status = 0;
    std::string codeType, createTime, dateType, deviceId, endDate, extraParam, name, startDate;
    RECORD(CDKInfo, id, rewardType, status, codeType, createTime, dateType, deviceId, endDate, extraParam, name,
           startDate)
};

class SDKToolManager : public SdkManager, public ToolBridge {
public:
    SHARED_TYPE(SDKToolManager, SdkManager)
    struct CheckSensitiveReult {
        bool IsOk = false;
    };
    static constexpr int ServerTimeDifference = 28800000; // ms: the server's clock is eight hours ahead
    static inline Ref<SDKToolManager> Instance;

    bool IsDebugVer = false; // the host is a debug build
    bool IsActiveD = false;  // business domains come from the table of test domains

    // The device
    void VibrateStatic_Override(int64_t milliseconds, int shakeLevel); // when the player wants it
    void AppQuit();
    void EngineGameStart_Override() { EngineGameStart(); }
    void CleanAllFileCache();
    int64_t GetServerTimeStaticZeroZone() { return GetServerTimeStatic(); }
    int64_t GetServerTimeByServerTimeZone();
    bool IsGameHomeEngine() { return GetGameHomePageEngineStatic() == 1; }
    void StartSettingStatic_M(const std::string& pageTitle);

    // Whether the tool for testers may be shown: in a debug build, on a test device, or as the online parameter says.
    Task<bool> IsCanShowGM();
    virtual Task<void> Await(); // until the host has told whether this is a test device, ten seconds at most

    // Packs of the games' resources
    Routine LoadGameInfo();
    Routine AwaitLoadGameInfo();
    GameFrame::GPAssetPackType GetGameAssetType(const std::string& GameName);
    // 0: not on the device, 1: ready, 2: asked for, also when the load has failed since: it takes a second request.
    int GetGameAssetState(const std::string& GameName);
    void DownGameAsset(const std::string& GameName);
    Listeners<const std::string& /*game*/, int /*result*/> DownloadGoogleAssetResultCallBack;
    Listeners<const std::string&, int64_t /*downloaded*/, int64_t /*total*/> DownloadGoogleAssetProgressEvent;

    // Addresses
    std::string GetGameCDNDomainStatic_Override(CdnType cdnType);
    std::string GetGameNewCDNDomainByTeam(TeamType teamType);
    std::string GetGameBizDomainStatic_Override(const std::string& gamename, DType dType,
                                                const std::string& businessName);

    // Notifications
    void CreateNotify(const NotifyData& notifyData);
    void ClearNotify(const std::string& NotifyId) { GameClearLocalNotify(NotifyId); }
    NotifyParams GetNotifyParams();
    void CheckAllowedUserNotification();
    void CreateUserNotificationInfoStatic_Override(const std::string& title, const std::string& content,
                                                   const std::string& dateStr, int type);
    void CreateBadgeNumberNotificationInfoStatic_Override(const std::string& dateStr);

    // Pictures and files
    void ShowPhotoCameraAuthorizationStatic_Override(int type, std::function<void(int type, int result)> Result);
    void createQRcodeAsyncStatic_Override(const std::string& content, int widthPix, int heightPix, int padding,
                                          std::function<void(const std::string& path)> callback);
    void FileSelector(const std::string& fileFormat, std::function<void(const std::string& path)> callBack);

    // What a player wrote
    void CheckThirdSensitiveInfo_M(const std::string& checkInfo, std::function<void(CheckSensitiveReult)> callBack,
                                   int etype, const std::string& scenestr);

    // Gift codes. The code 1 is success; without it there is no list and no record.
    Listeners<int, const std::vector<CDKActivity>&> CDKActivityInfo;
    Listeners<int, const std::string&> GenerateCdk, OffCodeCdk;
    Listeners<int, const std::optional<CDKInfo>&> VerifyCdk;

    void OnCreate() override;
    void OnStart() override;
    HostMessages Messages() override;

private:
    void InitConfig();
    void ReadGameInfo(const std::string& json);
    void checkTestModeCallback(const std::string& data);
    void downloadGoogleAssetSuccessCallBack(const std::string& data);
    void downloadGoogleAssetFailCallBack(const std::string& data);
    void downloadGoogleAssetScheduleCallBack(const std::string& data);
    void showPhotoCameraAuthorizationCallback(const std::string& data);
    void createQRcodeCallback(const std::string& path);
    void serverFileSelectorCallBack(const std::string& data);
    void checkThirdSensitiveInfoCallback(const std::string& data);
    void redeemGetAllInfoCallback(const std::string& data);
    void redeemGetCodeCallback(const std::string& data);
    void redeemVerifyCodeCallback(const std::string& data);
    void redeemOffCodeCallback(const std::string& data);

    bool IntranetResult = false, IsIntranetCheckOver = false;
    std::optional<std::map<std::string, GameInfo>> dicGameInfo; // by game, once the table has been read
    bool m_gameInfoReadOver = false;
    std::set<std::string> downingGameAssets;
    std::function<void(int, int)> ShowPhotoCameraAuthorizationCallback;
    std::function<void(const std::string&)> QRcodeCallback, fileSelectorCallBack;
    std::function<void(CheckSensitiveReult)> CheckThirdSensitiveInfoCallBack;
};

} // namespace VexSDK
