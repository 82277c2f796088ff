#include "kernel/saved_model.h"
#include "kernel/saving/local_data_cipher.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_test.h"
#include "services/app_user_manager.h"

namespace VexSDK {
namespace {

using GameFrame::DataManagerPool;
using GameFrame::FileManager;
using GameFrame::SavedModel;
using testing::ElementsAre;
using testing::IsEmpty;

// What the host's messages about the account do, told by a login procedure that writes down what it hears.
class Account : public SdkTest {
protected:
    using Heard = std::vector<std::string>;

    struct Procedure : ILoginProcedure {
        explicit Procedure(Heard& heard) : heard(heard) {}
        void loginCallback(int code, const std::string& userInfo) override {
            heard.push_back(std::to_string(code) + " " + userInfo);
        }
        void loginCallback3p0(int type, const std::optional<LoginUserData>& user) override {
            heard.push_back(std::to_string(type) + (user ? " type " + user->type + ", user " + user->userId : ""));
        }
        void SdkLinginOutCallBack() override {
            heard.push_back("closed");
            throw std::runtime_error("a fault of the game");
        }
        using ILoginProcedure::SetLogining;
        Heard& heard;
    };

    void SetUp() override {
        SdkTest::SetUp();
        VexSDKManager::InitSDK();
        user = AppUserManager::Instance;
        user->LoginProcedure = std::make_unique<Procedure>(heard);
    }
    void TearDown() override {
        DataManagerPool::Instance().OnInit(); // stores again
        DataManagerPool::Instance().OnRelease();
        SdkTest::TearDown();
    }
    Heard Post(const std::string& message, const std::string& text) {
        Host::Post(message, text);
        RunFrames(1);
        return std::exchange(heard, {});
    }

    Ref<AppUserManager> user;
    Heard heard;
};

TEST_F(Account, ALoginAnswersItsProcedureAndOneListener) {
    Heard listeners;
    user->LoginComStatic_Override(1, [&](int code, const std::string&) {
        listeners.push_back("first " + std::to_string(code));
        user->LoginComStatic_Override(
            1, [&](int code, const std::string&) { listeners.push_back("second " + std::to_string(code)); });
    });
    EXPECT_THAT(Post("loginCallback", R"({"code":"7","userInfo":"{userId=user7}"})"), ElementsAre("7 {userId=user7}"));
    EXPECT_THAT(listeners, ElementsAre("first 7"));
    EXPECT_THAT(Post("loginCallback", R"({"code":"seven"})"), ElementsAre("0 "));
    EXPECT_THAT(Post("loginCallback", "no JSON"), ElementsAre("0 "));
    EXPECT_THAT(listeners, ElementsAre("first 7", "second 0"));
}

TEST_F(Account, TheFirstLinkedAccountTellsWhoLoggedIn) {
    const std::string rest = R"(],"userId":"user7","token":"token7","userInfo":{"deviceId":"device7"}})";
    const std::vector<std::pair<std::string, std::string>> cases = {
        {R"({"accountInfo":[{"type":2,"subType":8},{"type":5})" + rest, "1 type 11, user user7"},
        {R"({"accountInfo":[{"type":5,"subType":0})" + rest, "1 type 0, user device7"}, // a guest
        {R"({"accountInfo":[{"type":2,"subType":4})" + rest, "1 type , user user7"},
        {R"({"accountInfo":[)" + rest, "1 type , user user7"},
        {R"({"userId":"user7","token":"token7)", "0"}, // cut off: nobody is known, so nobody is logged in
    };
    for (auto& [info, expected] : cases) {
        host->answers["serverLoginGetUserInfoStatic"] = info;
        EXPECT_THAT(Post("serverLoginResultCallBack", R"({"type":"1"})"), ElementsAre(expected)) << info;
    }
    host->Take();
    EXPECT_THAT(Post("serverLoginResultCallBack", R"({"type":2})"), ElementsAre("2"));
    EXPECT_THAT(host->Take("serverLogin"), IsEmpty());

    Post("loginCallback", R"({"code":0,"userInfo":"{userId=user7, token=token7}"})");
    AppUserManager::LoginUploadUserDataStatic("MakeupModel", "token7");
    for (auto* secret : {"user7", "token7", "device7"}) EXPECT_EQ(CountLogged(secret), 0) << secret;
}

TEST_F(Account, AClosedAccountLeavesNothingBehind) {
    const std::string file = GameFrame::GamePath::Instance().UserDataPath + "player.txt";
    auto& files = FileManager::Instance();
    user->SDKLoginOutUserOver.Add([&] { heard.push_back(files.IsFileExists(file) ? "told before" : "told after"); });
    for (const std::string message : {"serverLoginUserOverCallBack", "serverLoginStateExitCallBack"}) {
        DataManagerPool::Instance().OnInit();
        files.SaveFile(file, "look");
        const bool isExit = message == "serverLoginStateExitCallBack";
        EXPECT_THAT(Post(message, ""), isExit ? Heard() : Heard({"told before", "closed"}));
        Files::Flush();
        EXPECT_FALSE(std::filesystem::exists(file)) << message;
        EXPECT_TRUE(DataManagerPool::storageDisabled) << message;
        EXPECT_EQ(Application::IsQuitting(), isExit);
    }
}

TEST_F(Account, AClosedAccountsProgressDoesNotComeBackWithTheNextLogin) {
    auto& pool = DataManagerPool::Instance();
    const std::string file = GameFrame::LocalDataCipher::LocalDataPath("SavedModel", true);
    const auto play = [&] {
        const auto model = pool.GetModel<SavedModel>();
        ++model->progress.level;
        model->OnSave();
        Files::Flush();
        return std::filesystem::exists(file);
    };
    pool.OnInit();
    EXPECT_TRUE(play());
    Post("serverLoginUserOverCallBack", "");
    auto& login = static_cast<Procedure&>(*user->LoginProcedure);
    login.SetLogining(true);
    login.SetLogining(false);
    EXPECT_FALSE(play());
    pool.OnRelease();
    EXPECT_FALSE(std::filesystem::exists(file));
    pool.OnInit();
    EXPECT_TRUE(play());
    EXPECT_EQ(pool.GetModel<SavedModel>()->progress.level, 1);
}

TEST_F(Account, SharingPutsTheLinkBehindTheText) {
    host->answers["getShareUrl"] = std::string("https://v2.example");
    AppUserManager::ShowShare("Play ");
    host->answers["getOnlineConfigParams(EnShare)"] = std::string("Look ");
    AppUserManager::ShowShare("Play ");
    const std::string link = "https://v2.example";
    EXPECT_THAT(host->Take("shareText"), ElementsAre("shareText(Play " + link + ", Play " + link + ", " + link + ")",
                                                     "shareText(Look " + link + ", Look " + link + ", " + link + ")"));
}

} // namespace
} // namespace VexSDK
