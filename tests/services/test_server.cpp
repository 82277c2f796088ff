#include "frames.h"
#include "kernel/saved_model.h"
#include "kernel/saving/game_data_version_mgr.h"
#include "local_server.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_test.h"
#include "services/account_services.h"
#include "services/app_user_manager.h"
#include "services/server/http_manager.h"

#include <mutex>

namespace GameFrame {
DEFINE_TYPE(SavedModel)
}

namespace VexSDK {
namespace {

using namespace GameFrame;
using testing::ElementsAre;
using testing::IsEmpty;

// A game that logs its player in, and its server: it answers what the test says, by path.
class Server : public SdkTest {
protected:
    void SetUp() override {
        SdkTest::SetUp();
        static auto* const account = [] {
            auto*& installed = Services::Installed<AccountServices>();
            auto* const before = installed;
            InstallAccount();
            return std::exchange(installed, before);
        }();
        Install(account);
        UserDataPrefs::OnInit();
        VexSDKManager::InitSDK();
        DataManagerPool::Instance().OnInit();
        ILoginProcedure::accountType = AccountType::Account;
        for (const char* event :
             {GlobalEventType::ReceiveLogin, GlobalEventType::ServerBindOver, GlobalEventType::HttpWebRequestError,
              GlobalEventType::HttpServerErrorCode, GlobalEventType::LoginSynDataOver})
            MsgDispatcher::AddEventListener(event, [this, event](const Args&) { events.push_back(event); });
        Http()->Init(server.Url(""));
    }
    void TearDown() override {
        ILoginProcedure::accountType = AccountType::None;
        ILoginProcedure::IsLoginInvalid = false;
        GameDataVersionMgr::Instance().CloseSynData();
        DataManagerPool::Instance().OnRelease();
        SdkTest::TearDown();
    }
    static Ref<HttpManager> Http() { return HttpManager::Instance(); }
    static SavedModel& Model() { return *DataManagerPool::Instance().GetModel<SavedModel>(); }
    void Answer(const std::string& path, const std::string& text) {
        const std::lock_guard lock(mutex);
        answers[path] = text;
    }
    // What the server was asked until all was answered: "/path token body"
    Texts Asked() {
        EXPECT_TRUE(RunFramesUntil([quiet = 0]() mutable {
            const auto web = WebRequestManager::Instance();
            quiet = web->WorkingAgentCount() + web->WaitingTaskCount() > 0 ? 0 : quiet + 1;
            return quiet > 6; // a batch waits for some frames
        }));
        const std::lock_guard lock(mutex);
        return std::exchange(asked, {});
    }
    Texts Events() { return std::exchange(events, {}); }

private:
    std::string Serve(const std::string& path, const std::string& request) {
        const std::lock_guard lock(mutex);
        const size_t token = request.find("token: "), body = request.find("\r\n\r\n") + 4;
        asked.push_back(path);
        if (token < body) asked.back() += " " + request.substr(token + 7, request.find('\r', token) - token - 7);
        if (body < request.size()) asked.back() += " " + request.substr(body);
        const auto answer = answers.find(path);
        return answer == answers.end() ? LocalServer::Missing() : LocalServer::Ok(answer->second);
    }
    std::mutex mutex;
    std::map<std::string, std::string> answers;
    Texts asked, events;
    LocalServer server{[this](auto& path, auto& request) { return Serve(path, request); }};
};

TEST_F(Server, EveryRequestCarriesTheTokenOfTheLastLoginAndTheLogDoesNot) {
    Answer("/auth/login", R"({"code":0,"msg":"","data":{"uid":5,"token":"secret1"}})");
    Answer("/data/bind", R"({"code":0,"data":{"uid":5,"userId":"anna","token":"secret2"}})");
    Answer("/sys/nowTime", R"({"code":0,"data":{"nowTime":1700000000000}})");
    RequestLogin login;
    login.userId = "anna";
    Http()->Send(HttpProtocolType::Login, login);
    EXPECT_THAT(Asked(), ElementsAre(R"(/auth/login {"userId":"anna","userCategory":null,"userExt":null,"phone":null,)"
                                     R"("channel":null,"env":null,"packVersion":null,"deviceID":null,"packId":null,)"
                                     R"("os":null})"));
    Http()->RequestCutoverLoginData("anna", "guest", 7);
    EXPECT_THAT(Asked(), ElementsAre(R"(/data/bind secret1 {"userId":"anna","guestUserId":"guest","guestUid":7,)"
                                     R"("keepGuestUserId":false,"attachment":null})"));
    Services::Account().RequestServerTime();
    EXPECT_THAT(Asked(), ElementsAre("/sys/nowTime secret2"));
    EXPECT_THAT(Events(), ElementsAre("GF_ReceiveLogin", "GF_ServerBindOver"));
    EXPECT_EQ(CountLogged("secret") + CountLogged("anna"), 0);
}

TEST_F(Server, TheNewerDataComesDownAndWhatIsSavedGoesUpInOneBatch) {
    Answer("/data/private/version", R"({"code":0,"data":{"version":{"SavedModel":5}}})");
    Answer("/data/private/get",
           R"({"code":0,"data":{"data":{"SavedModel":"{\"level\":9,\"note\":\"mine\"}"},"version":{"SavedModel":5}}})");
    Answer("/data/private/update", R"({"code":0,"data":{"version":{"SavedModel":7}}})");
    GameDataVersionMgr::Instance().UserLogin(5, false, false);
    EXPECT_THAT(Asked(), ElementsAre(R"(/data/private/version {"keys":["SavedModel"]})",
                                     R"(/data/private/get {"keys":["SavedModel"]})"));
    EXPECT_THAT(Events(), ElementsAre("GF_LoginSynDataOver"));
    EXPECT_EQ(Model().progress.level, 9);

    for (int level : {10, 11}) {
        Model().progress.level = level;
        Model().OnSave();
        RunFrames(1);
    }
    Services::Account().QueueUploadData("Other", "{}");
    EXPECT_THAT(Asked(), ElementsAre(R"(/data/private/update {"Datas":{"SavedModel":)"
                                     R"("{\"level\":11,\"note\":\"mine\"}","Other":"{}"}})"));
}

TEST_F(Server, AnErrorOfTheLoginEndsTheUseOfTheServer) {
    Answer("/data/private/update", R"({"code":1006,"msg":"invalid token","data":""})");
    Model().OnSave();
    EXPECT_EQ(Asked().size(), 1u);
    EXPECT_THAT(Events(), ElementsAre("GF_HttpServerErrorCode"));
    EXPECT_FALSE(AppUserManager::IsUseServer());
    Model().progress.level = 2;
    Model().OnSave();
    EXPECT_THAT(Asked(), IsEmpty());
    EXPECT_TRUE(Model().IsStored()); // on the device
}

TEST_F(Server, AnAnswerThatIsNoneReachesNoHandler) {
    int heard = 0;
    HttpNetAcion::SetResponseActcion(HttpProtocolType::ServerTime, [&](const std::string&) { ++heard; });
    for (const char* answer :
         {"", "<html>", "[]", "null", R"({"code":"1006"})", R"({"code":0,"data":{"nowTime":"soon"}})"}) {
        Answer("/sys/nowTime", answer);
        Http()->Send(HttpProtocolType::ServerTime);
        Asked();
        EXPECT_THAT(Events(), ElementsAre("GF_HttpWebRequestError")) << answer;
    }
    Http()->Send(HttpProtocolType::UserIsExists); // not found
    Asked();
    EXPECT_THAT(Events(), ElementsAre("GF_HttpWebRequestError"));
    EXPECT_EQ(heard, 0);
    Answer("/sys/nowTime", R"({"code":3})"); // an error is an answer
    Http()->Send(HttpProtocolType::ServerTime);
    Asked();
    EXPECT_EQ(heard, 1);
    HttpNetAcion::RemoveResponseActcion(HttpProtocolType::ServerTime, HttpNetAcion::ServerTimeNetAction);
    EXPECT_EQ(HttpNetAcion::GetHandlers(HttpProtocolType::ServerTime).size(), 1u);
}

TEST_F(Server, ANewAccountWithNothingOnTheServerTakesAll) {
    Answer("/data/private/update", R"({"code":0,"data":{"version":{"SavedModel":1}}})");
    for (const char* nothing : {R"({"code":0,"data":null})", R"({"code":0,"data":{"version":null}})"}) {
        Answer("/data/private/version", nothing);
        GameDataVersionMgr::Instance().UserLogin(5, false, true);
        Asked();
        EXPECT_THAT(Events(), ElementsAre("GF_LoginSynDataOver")) << nothing;
    }
}

TEST_F(Server, NothingIsSentBeforeTheStartAndAfterTheEnd) {
    Answer("/sys/nowTime", R"({"code":3})");
    const auto login = Http()->GetLoginTransmitter();
    login->RequestServerTime();
    login->Dispose(); // with its request under way
    Http()->Dispose();
    Asked();
    EXPECT_THAT(Events(), IsEmpty());
    Services::Account().RequestServerTime();
    Services::Account().RequestVersions();
    Services::Account().RequestPlayerData({"SavedModel"});
    Model().OnSave();
    EXPECT_THAT(Asked(), IsEmpty());
}

} // namespace
} // namespace VexSDK
