#pragma once
// Saved models: each keeps one part of the player's progress as one enciphered JSON file. The pool makes them, gives
// them out by class and saves them all.

#include "kernel/text/platform_json.h"

namespace GameFrame {

// Marks a class as a saved model of that game. Models are made, saved and released in rising order.
struct ModelRegister {
    std::string GameName;
    bool AutoSyn = true;
    int Order = 0;
};

class DataManagerBase : public Counted {
public:
    SHARED_TYPE(DataManagerBase, Counted)

    bool isSaveLocal = true;
    bool AutoSyn = true; // kept in the user's folder

    virtual std::string DataKey() const { return std::string(GetType().Name()); }
    virtual void OnInit() = 0;
    virtual void OnSave() = 0;
    virtual void OnRelease() = 0;
    virtual bool SaveLocalData(const std::string& json); // answers IsStored
    virtual std::string ReadLocalData();
    virtual void UpdataData(bool fromServer);
    virtual void UpdateDataCallBack(const std::string& json) {}
    virtual void SynServerTime(int64_t serverTime) {}
    bool WriteLocalData(const std::string& json);
    // Whether the file holds what was last saved, or read. Only then may somebody be told that it is his for good.
    bool IsStored() const { return isStored; }
    void ApplyServerTime(int64_t serverTime) { SynServerTime(serverTime); }

protected:
    // The saved record; nothing when there is none. A damaged one is set aside, never written over.
    template <class Record> std::optional<Record> ReadRecord() {
        const std::string json = ReadLocalData();
        try {
            if (json.empty()) return std::nullopt;
            auto record = PlatformJson::Read<Record>(json);
            isStored = true;
            return record;
        } catch (const std::exception& error) { SetAside(error); }
        return std::nullopt;
    }

private:
    void SetAside(const std::exception& reason);
    std::string lastSavedMd5;
    bool isStored = false;
};

class DataManagerPool {
public:
    static DataManagerPool& Instance();
    static inline bool storageDisabled = false;  // SaveData and the user-data store write nothing
    static inline bool holdsDeletedData = false; // storage stays disabled until OnInit makes the models anew
    bool isFullInit = true;

    void OnInit();
    Ptr<DataManagerBase> AddModel(Ptr<DataManagerBase> model, bool initialiseNow);
    template <class T> Ptr<T> GetModel() { return GetModel(T::TypeInfo()).template As<T>(); }
    Ptr<DataManagerBase> GetModel(const Type& type);
    std::vector<Ptr<DataManagerBase>> Models() const { return models; }
    void SaveData();
    void OnRelease();
    void UploadModelData(const std::vector<std::string>& keys);
    void ReceiveServerData(const std::string& key, const std::string& json);
    void ApplyServerTime(int64_t serverTime);
    static void SetStorageDisabled(bool isDisabled);

private:
    std::vector<Ptr<DataManagerBase>> models;
};

} // namespace GameFrame
