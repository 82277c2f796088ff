#include "kernel/saving/game_data_version_mgr.h"
#include "kernel/saving/global_data.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel_test.h"
#include "saved_model.h"

namespace GameFrame {
namespace {

// Notes what the server is asked for.
struct Server : AccountServices {
    Texts requests;
    bool HasLoginProcedure() override { return true; }
    AccountType GetAccountType() override { return AccountType::Account; }
    bool IsUseServer() override { return true; }
    void QueueUploadData(const std::string& key, const std::string& json) override {
        requests.push_back("upload " + key + " " + json);
    }
    void RequestVersions() override { requests.push_back("versions"); }
    void RequestPlayerData(const std::vector<std::string>& keys) override {
        for (auto& key : keys) requests.push_back("data of " + key);
    }
};

class LoginSync : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        Install<AccountServices>(&server);
        UserDataPrefs::OnInit();
        DataManagerPool::Instance().OnInit();
        MsgDispatcher::AddEventListener(GlobalEventType::LoginSynDataOver, [this](const Args&) { ++finished; });
    }
    void TearDown() override {
        DataManagerPool::Instance().OnRelease();
        sync.CloseSynData();
        KernelTest::TearDown();
    }
    static SavedModel& Model() { return *DataManagerPool::Instance().GetModel<SavedModel>(); }
    static void Save(int level) {
        Model().progress.level = level;
        Model().OnSave();
    }
    Texts Asked() { return std::exchange(server.requests, {}); }
    // What the server has is on the device then.
    GameDataVersionMgr::Versions LogInWithVersion5() {
        GameDataVersionMgr::Versions versions;
        versions["SavedModel"] = 5;
        sync.UserLogin(5, false, false);
        sync.ReceiveServerVersions(versions);
        sync.ReceivePlayerData({{"SavedModel", R"({"level":1,"note":""})", 5}});
        return versions;
    }

    GameDataVersionMgr& sync = GameDataVersionMgr::Instance();
    Server server;
    int finished = 0;
};

TEST_F(LoginSync, TheNewerCopyWins) {
    sync.UserLogin(5, false, false);
    sync.AddGameVer("SavedModel"); // 0
    sync.AddGameVer("SavedModel"); // 1
    EXPECT_EQ(Asked(), (Texts{"versions"}));
    GameDataVersionMgr::Versions versions;
    versions["SavedModel"] = 5;
    versions["Unknown"] = 2;
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"data of SavedModel", "data of Unknown"}));
    sync.ReceivePlayerData({{"Unknown", "{}", 2}}); // no model has it
    EXPECT_EQ(finished, 0);
    sync.ReceivePlayerData({{"SavedModel", R"({"level":9,"note":""})", 5}});
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(Model().progress.level, 9);

    versions.erase("Unknown");
    versions["SavedModel"] = 4;
    sync.UserLogin(5, false, false);
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"versions", R"(upload SavedModel {"level":9,"note":""})"}));
    versions["SavedModel"] = 6;
    sync.OnPlayerDataUploaded(versions);
    EXPECT_EQ(finished, 2);

    sync.UserLogin(5, false, false);
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"versions"})); // nothing to exchange
    EXPECT_EQ(finished, 3);
}

TEST_F(LoginSync, WhatAnotherDeviceSavedLaterIsNotOverwritten) {
    GameDataVersionMgr::Versions versions = LogInWithVersion5();
    for (int level : {2, 3, 4}) Save(level); // they go up together
    versions["SavedModel"] = 6;
    sync.OnPlayerDataUploaded(versions);

    versions["SavedModel"] = 7; // the other device's
    Asked();
    sync.UserLogin(5, false, false);
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"versions", "data of SavedModel"}));
}

// The next saves may be on their way before the server has answered for the first.
TEST_F(LoginSync, WhatWasPlayedOfflineAfterSlowAnswersIsNotOverwritten) {
    GameDataVersionMgr::Versions versions = LogInWithVersion5();
    for (int level : {2, 3, 4}) Save(level);
    for (int answer : {6, 7, 8}) {
        versions["SavedModel"] = answer;
        sync.OnPlayerDataUploaded(versions);
    }
    Save(5);
    Asked();
    sync.UserLogin(5, false, false);
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"versions", R"(upload SavedModel {"level":5,"note":""})"}));
}

// An upload of the last player may be answered when the next one is already there.
TEST_F(LoginSync, AnAnswerToTheLastPlayerSaysNothingOfTheNextOnesData) {
    GameDataVersionMgr::Versions versions;
    sync.UserLogin(5, false, false);
    sync.ReceiveServerVersions(versions);
    versions["SavedModel"] = 99;
    sync.OnPlayerDataUploaded(versions);
    Save(2);
    sync.UserLogin(6, false, false);
    versions["SavedModel"] = 100;
    sync.OnPlayerDataUploaded(versions);
    Asked();
    versions["SavedModel"] = 5;
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"data of SavedModel"}));
}

TEST_F(LoginSync, AVersionFileThatSaysNothingCertainCountsAsEmpty) {
    sync.UserLogin(5, false, false); // from now on the file lies in that user's folder
    Asked();
    GameDataVersionMgr::Versions versions;
    versions["SavedModel"] = 3;
    for (const char* text :
         {R"([{"dataKey":"SavedModel","versionNumber":7},{"dataKey":"SavedModel","versionNumber":2}])", "[{", "{}"}) {
        LocalDataCipher::SaveLocalDataFile(GameDataVersionMgr::VersionFileName, text, true);
        sync.UserLogin(5, false, false);
        sync.ReceiveServerVersions(versions);
        EXPECT_EQ(Asked(), (Texts{"versions", "data of SavedModel"})) << text;
    }
}

TEST_F(LoginSync, ANewAccountTakesOverTheDevicesDataOnce) {
    Save(3);
    Asked();
    sync.UserLogin(6, false, true);
    GameDataVersionMgr::Versions versions;
    versions["SavedModel"] = 100;
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked().size(), 2u);
    sync.OnPlayerDataUploaded(versions);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(GlobalData::IsSynLocalData(), 1);
    EXPECT_EQ(LocalDataCipher::ReadLocalDataFile("SavedModel", true), R"({"level":3,"note":""})");
    EXPECT_TRUE(GamePath::Instance().MineGameDataPath.ends_with("/Velmira2/6/"));

    sync.UserLogin(7, false, true);
    Asked();
    sync.ReceiveServerVersions(versions);
    EXPECT_EQ(Asked(), (Texts{"data of SavedModel"}));
    sync.CloseSynData();
    sync.ReceivePlayerData({{"SavedModel", R"({"level":1})", 100}});
    EXPECT_EQ(CountLogged("数据同步模块被关闭"), 1);
    EXPECT_EQ(Model().progress.level, 0); // as that user's empty folder said
}

} // namespace
} // namespace GameFrame
