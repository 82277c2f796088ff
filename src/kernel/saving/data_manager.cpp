#include "kernel/saving/data_manager.h"

#include "engine/system/files.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/game_data_version_mgr.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/saving/md5.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(DataManagerBase)

namespace {
bool KeepsFiles() { return Services::Account().GetAccountType() >= AccountType::None; } // the player
} // namespace

bool DataManagerBase::SaveLocalData(const std::string& json) {
    // What was deleted with an account must not come back from memory.
    if (DataManagerPool::holdsDeletedData) {
        CLog::Warning("[" + DataKey() + "]数据存储功能被禁用了");
        return isStored = false;
    }
    auto& account = Services::Account();
    std::string digest;
    // A bare upload was asked for: it goes out unchanged, too.
    if (isSaveLocal && account.HasLoginProcedure() && !account.IsLogining()) {
        digest = MD5Utils::MD5(json);
        if (digest == lastSavedMd5) {
            CLog::Log("[" + DataKey() + "]数据没有发生变化，不存储");
            return isStored;
        }
    }
    // What is played while a login runs stays on the device: it may go on from an older copy than the server's.
    const bool isHeldBack = isSaveLocal && DataManagerPool::storageDisabled;
    const bool isSynchronised = account.IsUseServer() && AutoSyn && !isHeldBack;
    if (isSaveLocal) {
        isStored = WriteLocalData(json);
        // A text that could not be written is not taken for saved.
        if ((isStored || !KeepsFiles()) && !digest.empty()) lastSavedMd5 = digest;
        if (isStored && isSynchronised) GameDataVersionMgr::Instance().AddGameVer(DataKey());
    }
    if (isSynchronised) account.QueueUploadData(DataKey(), json);
    return isStored;
}

bool DataManagerBase::WriteLocalData(const std::string& json) {
    return KeepsFiles() && LocalDataCipher::SaveLocalDataFile(DataKey(), json, AutoSyn);
}

std::string DataManagerBase::ReadLocalData() { return LocalDataCipher::ReadLocalDataFile(DataKey(), AutoSyn); }

void DataManagerBase::SetAside(const std::exception& reason) {
    CLog::Error("[" + DataKey() + "] " + reason.what());
    Files::SetAside(LocalDataCipher::LocalDataPath(DataKey(), AutoSyn), reason);
}

void DataManagerBase::UpdataData(bool fromServer) {
    if (fromServer && Services::Account().IsUseServer() && AutoSyn)
        GameDataVersionMgr::Instance().RequestPlayerData({DataKey()});
    else
        UpdateDataCallBack(ReadLocalData());
}

DataManagerPool& DataManagerPool::Instance() {
    static auto& pool = *new DataManagerPool;
    return pool;
}

void DataManagerPool::OnInit() {
    storageDisabled = holdsDeletedData = false;
    models.clear();
    if (isFullInit) {
        std::vector<std::pair<const ModelRegister*, const Type*>> found;
        for (auto* type : Type::DerivedFrom(DataManagerBase::TypeInfo())) {
            auto* mark = type->Attribute<ModelRegister>();
            if (mark && mark->GameName == AppSetting::MineGameName()) found.emplace_back(mark, type);
        }
        std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.first->Order < b.first->Order; });
        for (auto& [mark, type] : found) {
            auto model = Make<DataManagerBase>(*type);
            model->AutoSyn = mark->AutoSyn;
            model->OnInit(); // sees only the models before it
            models.push_back(model);
        }
    }
    CLog::GameModelLog("初始化DataManagerPool完成");
}

Ptr<DataManagerBase> DataManagerPool::AddModel(Ptr<DataManagerBase> model, bool initialiseNow) {
    for (auto& other : models) {
        if (&other->GetType() != &model->GetType()) continue;
        CLog::Error("已添加过数据管理器:" + model->GetType().fullName);
        return model;
    }
    if (auto* mark = model->GetType().Attribute<ModelRegister>()) model->AutoSyn = mark->AutoSyn;
    models.push_back(model);
    if (initialiseNow) model->OnInit();
    return model;
}

Ptr<DataManagerBase> DataManagerPool::GetModel(const Type& type) {
    for (auto& model : models) {
        if (&model->GetType() == &type) return model;
    }
    CLog::Warning("未找到[" + type.fullName + "]数据管理器");
    return nullptr;
}

void DataManagerPool::SaveData() {
    if (storageDisabled) {
        CLog::Warning("数据存储功能被禁用了");
        return;
    }
    for (auto& model : Models()) {
        try {
            model->OnSave();
        } catch (const std::exception& error) {
            Engine::Log::Error("保存数据[" + model->DataKey() + "]时发生异常=" + error.what());
        }
    }
}

void DataManagerPool::OnRelease() {
    storageDisabled = holdsDeletedData;
    SaveData();
    for (auto& model : Models()) model->OnRelease();
    models.clear();
}

void DataManagerPool::UploadModelData(const std::vector<std::string>& keys) {
    for (auto& key : keys) {
        for (auto& model : Models()) {
            if (model->DataKey() != key) continue;
            CLog::GameModelLog("Login:账号数据同步 ------需要上传数据[" + key + "]");
            model->isSaveLocal = false;
            Guard("upload of " + key, [&] { model->OnSave(); });
            model->isSaveLocal = true;
            break;
        }
    }
}

void DataManagerPool::ReceiveServerData(const std::string& key, const std::string& json) {
    CLog::GameModelLog("接收到服务器回传数据Key[" + key + "] Info[" + std::to_string(json.size()) + " bytes]");
    for (auto& model : Models()) {
        if (model->DataKey() != key) continue;
        model->UpdateDataCallBack(json);
        model->WriteLocalData(json);
    }
}

void DataManagerPool::ApplyServerTime(int64_t serverTime) {
    for (auto& model : Models()) model->ApplyServerTime(serverTime);
}

void DataManagerPool::SetStorageDisabled(bool isDisabled) {
    storageDisabled = isDisabled || holdsDeletedData;
    Engine::Log::Warning(storageDisabled ? "禁用数据全局存储" : "激活数据全局存储");
}

} // namespace GameFrame
