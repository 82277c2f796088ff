#include "frames.h"
#include "kernel/kernel_test.h"
#include "kernel/text/platform_json.h"
#include "local_server.h"
#include "services/server/ai_chat.h"

namespace VexSDK {
namespace {

// A game's own chat, with a service that knows a few questions.
class Chat : public AIChat {
public:
    explicit Chat(const LocalServer& server) : server(server) {}
    void Ask(const std::string& question, AIAnswer callBack) override {
        const AIPostData body{{{"user", question}}};
        auto request = WebRequest::Post(server.Url("/" + question), GameFrame::PlatformJson::Write(body));
        request->Send();
        Await(request, std::move(callBack));
    }

private:
    const LocalServer& server;
};

using AIChats = GameFrame::KernelTest;

TEST_F(AIChats, AnswerEachQuestionOnce) {
    const LocalServer server([](auto& path, auto& request) {
        if (path == "/hello" && request.ends_with(R"({"messages":[{"role":"user","content":"hello"}]})"))
            return LocalServer::Ok(R"({"id":"1","choices":[{"index":0,"message":{"role":"x","content":"Hi!"}}]})");
        return path == "/silly" ? LocalServer::Ok(R"({"choices":[]})") : LocalServer::Missing();
    });
    const auto chat = AIMgr::Instance()->CreateAIChat<Chat>(server);
    std::vector<std::string> answers;
    for (const char* question : {"hello", "silly", "unknown"}) {
        chat->Ask(question, [&](const std::string& text) { answers.push_back(text); });
    }
    EXPECT_TRUE(RunFramesUntil([&] {
        chat->Update();
        return answers.size() == 2 && CountLogged("解析服务器数据错误") == 1;
    }));
    std::ranges::sort(answers);
    EXPECT_THAT(answers, testing::ElementsAre(testing::StartsWith("<color=#FF0500>[AI:]错误[HTTP/1.1 404"), "Hi!"));

    chat->Ask("hello", [&](const std::string& text) { answers.push_back(text); });
    chat->Dispose();
    for (int i = 0; i < 30; ++i) {
        RunFrame(0.01);
        chat->Update();
    }
    EXPECT_EQ(answers.size(), 2u);
}

} // namespace
} // namespace VexSDK
