#include "frames.h"
#include "kernel/kernel_test.h"
#include "local_server.h"
#include "resources/network/web_request_manager.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class WebRequests : public KernelTest {
protected:
    void Await(size_t count) {
        RunFramesUntil([&] { return events.size() >= count; });
        for (int i = 0; i < 5; ++i) RunFrame(0.01); // no more may come
        EXPECT_EQ(events.size(), count);
    }
    void Note(WebRequestPhase phase, const WebRequestEventArgs& arguments) {
        const char* names[] = {"start", "success ", "failure "};
        events.push_back(arguments.UserData.Or<std::string>() + names[int(phase)] + arguments.WebResponseBytes +
                         arguments.ErrorMessage);
    }
    WebRequestCallBack Noting() {
        return [this](auto phase, auto& arguments) { Note(phase, arguments); };
    }

    Ref<WebRequestManager> Manager() { return WebRequestManager::Instance(); }

    Texts events;
    LocalServer server{[](auto& path, auto& request) {
        return path == "/hang" ? "" : path == "/missing" ? LocalServer::Missing() : LocalServer::Ok(request);
    }};
};

// With a single agent: one that any of them kept busy would hold up all that follow.
TEST_F(WebRequests, EachIsAnsweredOnceAndLeavesItsAgentFree) {
    Manager()->SetWorkingTaskCapacity(1);
    Manager()->Timeout = 1;
    Time::SetScale(0); // a paused game's requests time out, too
    for (std::string path : {"/hang", "/missing", "/ok"}) {
        Manager()->AddWebRequest(server.Url(path), [this](auto phase, auto& arguments) {
            Note(phase, arguments);
            throw std::runtime_error("a fault of the caller");
        });
    }
    Manager()->AddWebRequest("http://127.0.0.1:1/", Noting());
    EXPECT_EQ(Manager()->TotalAgentCount(), 1);
    Await(8);
    EXPECT_THAT(events, ElementsAre("start", "failure Timeout", "start", HasSubstr("failure HTTP/1.1 404"), "start",
                                    HasSubstr("success GET /ok"), "start", HasSubstr("failure ")));
    EXPECT_EQ(CountLogged("a fault of the caller"), 6);
    EXPECT_EQ(Manager()->WorkingAgentCount(), 0);
    Time::SetScale(1);
    for (int i = 0; i < 300; ++i) RunFrame(1);
    EXPECT_EQ(Manager()->TotalAgentCount(), 0);
    EXPECT_FALSE(SceneObject::Find("WebRequestAgentHelper"));
}

TEST_F(WebRequests, StartByPriorityAndRemovedOnesAreNeverSent) {
    Manager()->SetWorkingTaskCapacity(1);
    std::map<std::string, int> ids;
    auto add = [&](const std::string& name, int priority) {
        ids[name] = Manager()->AddWebRequest(
            server.Url("/" + name),
            [this, name, &ids](auto phase, auto&) {
                events.push_back(name + (phase == WebRequestPhase::Start ? "" : "!"));
                if (name == "shy") Manager()->RemoveWebRequest(ids[name]);
            },
            {}, priority);
    };
    const struct {
        const char* name;
        int priority;
    } requests[] = {{"a", 0}, {"b", 5}, {"c", 5}, {"d", 1}, {"gone", 9}, {"shy", 9}, {"late", 7}};
    for (auto& [name, priority] : requests) add(name, priority);
    EXPECT_TRUE(Manager()->RemoveWebRequest(ids["gone"]));
    EXPECT_FALSE(Manager()->RemoveWebRequest(ids["gone"]));
    EXPECT_EQ(Manager()->GetAllWebRequestInfos()[0].Description, server.Url("/shy"));
    Await(11);
    EXPECT_THAT(events, ElementsAre("shy", "late", "late!", "b", "b!", "c", "c!", "d", "d!", "a", "a!"));
}

TEST_F(WebRequests, CallbackMayShutEverythingDown) {
    for (auto last : {WebRequestPhase::Start, WebRequestPhase::Success}) {
        events.clear();
        for (int i = 0; i < 2; ++i) {
            Manager()->AddWebRequest(server.Url("/ok"), [this, last](auto phase, auto&) {
                events.push_back("");
                if (phase == last) Manager()->Shutdown();
            });
        }
        Await(last == WebRequestPhase::Start ? 1 : 2);
        EXPECT_FALSE(SceneObject::Find("WebRequestManager"));
    }
}

struct Greeting {
    std::string text;
    RECORD(Greeting, text)
};

TEST_F(WebRequests, CarryTheirBodyAndTheHeadersOfTheirTime) {
    Manager()->SetRequestHeader("token", "secret");
    Manager()->AddWebRequest(server.Url("/"), Greeting{"hello"}, Noting(), "object: ");
    Manager()->SetRequestHeader("content-type", "text/plain");
    Manager()->AddWebRequest(server.Url("/"), std::string("hello"), Noting(), "text: ");
    Manager()->ClearRequestHeader();
    Manager()->AddWebRequest(server.Url("/"), std::string(), Noting(), "nothing: ");
    Manager()->AddWebRequest(server.Url("/"), "", 0, "no bytes: ", Noting());
    Await(8);
    std::sort(events.begin(), events.end());
    const std::string json = "Content-Type: application/json;charset=UTF-8\r\n";
    EXPECT_THAT(events[1], AllOf(HasSubstr("no bytes: success POST"), HasSubstr(json)));
    EXPECT_THAT(events[3], AllOf(HasSubstr("nothing: success GET"), Not(HasSubstr("secret"))));
    EXPECT_THAT(events[5], AllOf(HasSubstr("object: success POST"), HasSubstr("token: secret\r\n"), HasSubstr(json),
                                 testing::EndsWith("\r\n\r\n{\"text\":\"hello\"}")));
    EXPECT_THAT(events[7], AllOf(HasSubstr("content-type: text/plain\r\n"), Not(HasSubstr("application/json")),
                                 testing::EndsWith("\r\n\r\nhello")));
    EXPECT_EQ(CountLogged("设置Header[token]：***"), 1);
    EXPECT_EQ(CountLogged("secret"), 0);
    EXPECT_THROW(Manager()->AddWebRequest("", Noting()), GameFrameException);
}

} // namespace
} // namespace GameFrame
