#pragma once
// One version number for each saved model of a player with a server account, and the sync after a login: the newer of
// the device's and the server's copy wins, key by key. A login can ask for everything from the server; a new account
// takes over what the device holds, once.

#include "engine/base/ordered_map.h"
#include "engine/base/type.h"

namespace GameFrame {

struct DataVersionEntry {
    std::string dataKey;
    int versionNumber = -1;
    RECORD(DataVersionEntry, dataKey, versionNumber)
};

// A model's data as the server holds it.
struct DataUploadEntry {
    std::string dataKey, JsonData;
    int versionNumber = -1;
    RECORD(DataUploadEntry, dataKey, JsonData, versionNumber)
};

class GameDataVersionMgr {
public:
    using Versions = OrderedMap<std::string, int>; // by data key
    using Keys = std::vector<std::string>;
    static GameDataVersionMgr& Instance();
    static inline bool IsUseOldDataUpload = true; // uploads what the models hold in memory, not their files
    static constexpr const char* VersionFileName = "GameDataVer";

    // The end is told by "GF_LoginSynDataOver".
    void UserLogin(int64_t userId, bool isFocusUpdate, bool isNewPlayer);
    void CloseSynData(); // answers are refused until the next login
    void AddGameVer(const std::string& key);
    void RequestPlayerData(const Keys& keys);

    // The server's answers
    void ReceiveServerVersions(const Versions& versions);
    void ReceivePlayerData(const std::vector<DataUploadEntry>& entries);
    void OnPlayerDataUploaded(const Versions& versions);

private:
    void LoadLocalVersions(const std::string& userId);
    void ReconcileLocalVersions();
    void SaveLocalVersions();
    void CompareVersions(const Versions& serverVersions);
    void StartSync();
    void Upload(const Keys& keys);
    void CopyOfflineFile(const std::string& key);
    void CheckSyncDone();
    void FinishSync();
    bool IsRefused() const;

    Versions localVersions;
    Keys needDownloadKeys, needUploadKeys;
    bool isAwaitingVersions = false, isSyncing = false, isSyncClosed = false;
    bool isForcedDownload = false, isForcedUpload = false;
};

} // namespace GameFrame
