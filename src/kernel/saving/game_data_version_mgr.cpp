#include "kernel/saving/game_data_version_mgr.h"

#include "engine/system/log.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/saving/global_data.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

namespace {

void Report(const char* event, const Args& arguments = {}) { Services::Sdk().ReportLoginSync(event, arguments); }

std::vector<Ptr<DataManagerBase>> SyncedModels() {
    auto models = DataManagerPool::Instance().Models();
    std::erase_if(models, [](auto& model) { return !model->AutoSyn; });
    return models;
}

} // namespace

GameDataVersionMgr& GameDataVersionMgr::Instance() {
    static auto& instance = *new GameDataVersionMgr;
    return instance;
}

void GameDataVersionMgr::UserLogin(int64_t userId, bool isFocusUpdate, bool isNewPlayer) {
    isSyncClosed = false;
    Report("login_startsyndata", {userId, isFocusUpdate, isNewPlayer});
    Engine::Log::Info(
        Format("GameData:开始数据同步：Uid={0} IsNewPlayer={1} IsFocusUpdate={2}", userId, isNewPlayer, isFocusUpdate));
    isForcedDownload = isFocusUpdate;

    const std::string id = std::to_string(userId), lastId = GlobalData::LoginUserID();
    const bool isOtherUser = id != lastId;
    if (isOtherUser) {
        Report("login_SynDatachangeuser", {lastId});
        Engine::Log::Info("GameData:上次登陆的UserID:" + lastId);
    } else {
        Engine::Log::Info("GameData:和上次登陆ID一样 不用刷新内存数据");
    }
    GlobalData::SetLoginUserID(id);
    if (isFocusUpdate) {
        Report("login_focusupdate");
        Engine::Log::Warning("GameData:强制下载数据");
    }
    GamePath::Instance().ReshMineGameDataPath();

    Engine::Log::Info("GameData:IsSynLocalData：" + std::to_string(GlobalData::IsSynLocalData()));
    isForcedUpload = isNewPlayer && GlobalData::IsSynLocalData() == 0;
    if (isForcedUpload) {
        Report("login_focusupload");
        Engine::Log::Warning("GameData:强制上传数据");
    } else if (isOtherUser || isFocusUpdate) {
        Engine::Log::Info("GameData:刷新一下内存数据");
        for (auto& model : SyncedModels()) model->UpdataData(false);
    }
    LoadLocalVersions(id);
    isAwaitingVersions = isOtherUser;
    Services::Account().RequestVersions();
}

void GameDataVersionMgr::CloseSynData() {
    isSyncClosed = true;
    isSyncing = isForcedDownload = isForcedUpload = false;
    needDownloadKeys.clear();
    needUploadKeys.clear();
}

bool GameDataVersionMgr::IsRefused() const {
    if (isSyncClosed) CLog::GameModelLog("数据同步模块被关闭");
    return isSyncClosed;
}

// Local versions

void GameDataVersionMgr::LoadLocalVersions(const std::string& userId) {
    GamePath::Instance().CreateUserFolder(userId);
    localVersions.clear();
    try {
        const std::string text = LocalDataCipher::ReadLocalDataFile(VersionFileName, true);
        for (auto& [key, version] : PlatformJson::Read<std::vector<DataVersionEntry>>(text)) {
            if (!localVersions.emplace(key, version).second) throw std::runtime_error("two versions of " + key);
        }
    } catch (const std::exception&) { // no file, or one that says nothing certain
        localVersions.clear();
        CLog::Warning("Login:用户[" + userId + "] 本地为拥有版本文件");
    }
    ReconcileLocalVersions();
}

void GameDataVersionMgr::ReconcileLocalVersions() {
    const auto models = SyncedModels();
    Versions current;
    for (auto& [key, version] : localVersions) {
        if (std::any_of(models.begin(), models.end(), [&](auto& model) { return model->DataKey() == key; }))
            current.emplace(key, version);
    }
    for (auto& model : models) current.emplace(model->DataKey(), -1);
    localVersions = std::move(current);
    SaveLocalVersions();
}

void GameDataVersionMgr::SaveLocalVersions() {
    std::vector<DataVersionEntry> entries;
    for (auto& [key, version] : localVersions) entries.push_back({key, version});
    LocalDataCipher::SaveLocalDataFile(VersionFileName, PlatformJson::Write(entries), true);
}

void GameDataVersionMgr::AddGameVer(const std::string& key) {
    if (key.empty()) {
        CLog::Error("GameData:AddGameVer时，DataKey为空");
        return;
    }
    ++localVersions.emplace(key, -1).first->second;
    SaveLocalVersions();
}

// The sync

void GameDataVersionMgr::ReceiveServerVersions(const Versions& versions) {
    if (IsRefused()) return;
    isAwaitingVersions = false;
    CompareVersions(versions);
}

void GameDataVersionMgr::CompareVersions(const Versions& serverVersions) {
    needDownloadKeys.clear();
    needUploadKeys.clear();
    if (isForcedUpload && !isForcedDownload) {
        for (auto& [key, version] : localVersions) {
            CLog::Warning("GameData:触发老用户数据绑定,强制上传本地数据");
            needUploadKeys.push_back(key);
        }
    } else {
        for (auto& [key, version] : serverVersions) {
            const auto local = localVersions.find(key);
            if (isForcedDownload || local == localVersions.end() || local->second < version)
                needDownloadKeys.push_back(key);
            else if (local->second > version)
                needUploadKeys.push_back(key);
        }
        for (auto& [key, version] : localVersions) {
            if (!isForcedDownload && !serverVersions.contains(key)) needUploadKeys.push_back(key);
        }
    }
    StartSync();
}

void GameDataVersionMgr::StartSync() {
    isSyncing = true;
    CheckSyncDone();
    // The answers may come inside the calls.
    const Keys download = needDownloadKeys, upload = needUploadKeys;
    auto listed = [](const Keys& keys) { return Args(std::vector<Value>(keys.begin(), keys.end())); };
    if (!download.empty()) {
        for (auto& key : download) CLog::Log("需要下载的数据：" + key);
        Report("login_synData_needUpdateData", listed(download));
        RequestPlayerData(download);
    }
    if (!upload.empty()) {
        Report("login_syndata_needuploaddata", listed(upload));
        Upload(upload);
    }
}

void GameDataVersionMgr::Upload(const Keys& keys) {
    if (IsUseOldDataUpload) {
        DataManagerPool::Instance().UploadModelData(keys);
        return;
    }
    const auto models = DataManagerPool::Instance().Models();
    for (auto& key : keys) {
        const auto model = std::find_if(models.begin(), models.end(), [&](auto& m) { return m->DataKey() == key; });
        if (model == models.end()) continue;
        CLog::GameModelLog("Login:需要上传数据[" + key + "]");
        Services::Account().QueueUploadData(key, LocalDataCipher::ReadLocalDataFile(key, (*model)->AutoSyn));
    }
}

void GameDataVersionMgr::RequestPlayerData(const Keys& keys) { Services::Account().RequestPlayerData(keys); }

void GameDataVersionMgr::ReceivePlayerData(const std::vector<DataUploadEntry>& entries) {
    if (IsRefused()) return;
    for (auto& entry : entries) {
        DataManagerPool::Instance().ReceiveServerData(entry.dataKey, entry.JsonData);
        if (!isSyncing) continue;
        if (std::erase(needDownloadKeys, entry.dataKey)) {
            CLog::Log("收到游戏数据：,还剩" + std::to_string(needDownloadKeys.size()));
        }
        const auto local = localVersions.find(entry.dataKey); // the server may know keys that the device doesn't
        if (entry.versionNumber == -1)
            CLog::Warning(Format("GameData:数据[{0}]版本号异常[{1}]", entry.dataKey, -1));
        else if (local != localVersions.end())
            local->second = entry.versionNumber;
    }
    if (isSyncing) CheckSyncDone();
}

void GameDataVersionMgr::OnPlayerDataUploaded(const Versions& versions) {
    if (IsRefused() || isAwaitingVersions) return; // it may be about the last player's data
    for (auto& [key, version] : versions) {
        CLog::GameModelLog("GameData:数据上传成功" + key);
        std::erase(needUploadKeys, key);
        CLog::GameModelLog("GameData:剩余同步数据个数" + std::to_string(needUploadKeys.size()));
        const auto local = localVersions.find(key);
        if (local == localVersions.end()) continue;
        local->second = version; // of saves that went up together the server counts one
        if (isSyncing && isForcedUpload) CopyOfflineFile(key);
    }
    isSyncing ? CheckSyncDone() : SaveLocalVersions();
}

void GameDataVersionMgr::CopyOfflineFile(const std::string& key) {
    const auto& paths = GamePath::Instance();
    const std::string file = key + ".txt";
    try {
        FileManager::Instance().CopyFile(paths.MineGameDataBasePath + file, paths.MineGameDataPath + file);
    } catch (const std::exception& error) { CLog::Error("离线数据覆盖账号数据发生错误：" + std::string(error.what())); }
}

void GameDataVersionMgr::CheckSyncDone() {
    if (!needDownloadKeys.empty() || !needUploadKeys.empty()) return;
    if (isForcedUpload) {
        Engine::Log::Info("Login:账号数据同步 强制上传数据完成，把本地数据标识成无法再次绑定");
        GlobalData::SetIsSynLocalData(1);
    }
    FinishSync();
}

void GameDataVersionMgr::FinishSync() {
    Report("login_syndata_actionsuccess");
    isSyncing = false;
    SaveLocalVersions();
    Engine::Log::Info("Login:同步数据完成");
    MsgDispatcher::SendMessage(GlobalEventType::LoginSynDataOver);
}

} // namespace GameFrame
