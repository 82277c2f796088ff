#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "frames.h"
#include "local_server.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::HasSubstr;
using testing::Not;

// "/ok" answers with the request as it came.
class Server : public LocalServer {
public:
    Server() : LocalServer([this](auto& path, auto& request) { return Answer(path, request); }) {}

private:
    std::string Answer(const std::string& path, const std::string& request) const {
        if (path == "/hang") return "";
        if (path == "/missing") return Missing();
        if (path == "/break") return Ok("half", 100);
        if (path == "/round") return "HTTP/1.1 302 Found\r\nLocation: /round\r\n\r\n";
        if (path == "/near") return "HTTP/1.1 302 Found\r\nLocation: /ok\r\nContent-Length: 6\r\n\r\ndetour";
        if (path == "/far") return "HTTP/1.1 307 Moved\r\nLocation: " + Url("/ok", "localhost") + "\r\n\r\n";
        if (path == "/packed") return "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 3\r\n\r\nraw";
        if (path == "/long") return Ok(std::string(10000, 'x'));
        if (path == "/untold") return "HTTP/1.1 200 OK\r\n\r\n" + std::string(10000, 'x');
        return Ok(request);
    }
};

Ptr<WebRequest> Fetch(Ptr<WebRequest> request) {
    request->Send();
    EXPECT_FALSE(request->IsDone());
    EXPECT_TRUE(RunFramesUntil([&] { return request->IsDone(); })) << request->url;
    return request;
}

TEST(WebRequest, TellsAnswersFaultsOfTheServerAndOfTheNetworkApart) {
    Server server;
    struct Case {
        const char* path;
        bool hasNetworkError, hasHttpError;
        int code;
        const char *bytes, *error;
    };
    for (const Case& c : {Case{"/ok", false, false, 200, "GET /ok", ""},
                          {"/missing", false, true, 404, "none", "404"},
                          {"/break", true, false, 200, "half", "transfer"},
                          {"/round", true, false, 302, "", "redirects"},
                          {"/packed", false, false, 200, "raw", ""}}) {
        auto request = Fetch(WebRequest::Get(server.Url(c.path)));
        EXPECT_EQ(request->hasNetworkError, c.hasNetworkError) << c.path;
        EXPECT_EQ(request->hasHttpError, c.hasHttpError) << c.path;
        EXPECT_EQ(request->responseCode, c.code) << c.path;
        EXPECT_THAT(request->bytes, HasSubstr(c.bytes));
        EXPECT_THAT(request->error, *c.error ? HasSubstr(c.error) : testing::Matcher<std::string>(""));
    }
    EXPECT_TRUE(Fetch(WebRequest::Get("http://127.0.0.1:1/"))->hasNetworkError);
    EXPECT_TRUE(Fetch(WebRequest::Get("gopher://127.0.0.1/"))->hasNetworkError);
}

TEST(WebRequest, AnswersHaveALargestSize) {
    Server server;
    for (const char* path : {"/long", "/untold"}) {
        for (const uint64_t largest : {10000, 9999}) {
            auto request = WebRequest::Get(server.Url(path));
            request->largest = largest;
            EXPECT_EQ(Fetch(request)->error, largest < 10000 ? "the answer is too long" : "") << path;
            EXPECT_LE(request->bytes.size(), largest);
        }
    }
}

TEST(WebRequest, TokenStaysWithTheHostThatItWasSentTo) {
    Server server;
    for (const bool isFar : {false, true}) {
        auto request = WebRequest::Post(server.Url(isFar ? "/far" : "/near"), "body.");
        request->headers["token"] = "secret";
        request->headers["Content-Type"] = "text/plain";
        request->headers["Range"] = "bytes=5-";
        Fetch(request);
        EXPECT_EQ(request->responseCode, 200);
        EXPECT_THAT(request->bytes, HasSubstr(isFar ? "POST /ok" : "GET /ok"));
        EXPECT_THAT(request->bytes, HasSubstr("Content-Type: text/plain\r\n"));
        EXPECT_THAT(request->bytes, HasSubstr("Range: bytes=5-\r\n"));
        EXPECT_EQ(request->bytes.find("secret") == std::string::npos, isFar);
        EXPECT_EQ(request->bytes.ends_with("\r\n\r\nbody."), isFar);
    }
}

TEST(WebRequest, DisposedRequestNeverEnds) {
    Server server;
    auto request = WebRequest::Get(server.Url("/hang"));
    request->Send();
    for (int i = 0; i < 20; ++i) RunFrame(0.01);
    EXPECT_TRUE(WebRequest::IsBusy());
    request->Dispose();
    EXPECT_FALSE(WebRequest::IsBusy());
    for (int i = 0; i < 20; ++i) RunFrame(0.01);
    EXPECT_FALSE(request->IsDone());
}

TEST(WebRequest, ReceiverTakesTheAnswerInBlocks) {
    Server server;
    std::vector<size_t> sizes;
    auto request = WebRequest::Get(server.Url("/long"));
    request->receive = [&](std::string_view block) {
        sizes.push_back(block.size());
        return true;
    };
    Fetch(request);
    EXPECT_EQ(std::accumulate(sizes.begin(), sizes.end(), size_t()), 10000u);
    EXPECT_LE(*std::max_element(sizes.begin(), sizes.end()), 4096u);
    EXPECT_EQ(request->received, 10000u);
    EXPECT_EQ(request->bytes, "");

    auto stopped = WebRequest::Get(server.Url("/long"));
    stopped->receive = [](std::string_view) { return false; };
    EXPECT_TRUE(Fetch(stopped)->HasError());
}

// A start without a window goes from frame to frame at full speed, while workers hand over what they read.
TEST(WebRequest, FileArrivesWholeHoweverFastTheFramesAre) {
    const auto file = std::filesystem::temp_directory_path() / fmt::format("web_{}.txt", getpid());
    ASSERT_TRUE(Files::Write(file, "some text, too long to lie in the string itself"));
    for (int i = 0; i < 200; ++i) {
        std::vector<Ptr<WebRequest>> requests;
        for (int j = 0; j < 50; ++j) requests.push_back(WebRequest::Get(file.string()));
        for (auto& request : requests) request->Send();
        for (auto& request : requests) {
            while (!request->IsDone()) RunFrame(0.01);
            ASSERT_NE(request->bytes, "") << i;
        }
    }
    std::filesystem::remove(file);
}

TEST(WebRequest, ReadsFilesByEveryKindOfAddress) {
    const auto folder = std::filesystem::temp_directory_path() / fmt::format("web_{}", getpid());
    Application::Get().content = folder;
    ASSERT_TRUE(Files::Write(folder / "list.txt", "list"));
    const std::string path = (folder / "list.txt").string();
    for (auto& url : {path, "file://" + path, "file:///" + path, "jar:file://" + path,
                      Application::StreamingAssetsPath() + "/list.txt"}) {
        EXPECT_EQ(Fetch(WebRequest::Get(url))->bytes, "list") << url;
    }
    auto missing = Fetch(WebRequest::Get("file://" + path + "s"));
    EXPECT_TRUE(missing->hasHttpError);
    EXPECT_THAT(missing->error, HasSubstr("list.txts"));
    std::filesystem::remove_all(folder);
    Application::Get() = {};
}

} // namespace
} // namespace Engine
