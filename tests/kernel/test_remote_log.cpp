#include "kernel/clog.h"
#include "kernel/platform_json.h"
#include "kernel/remote_log_manager.h"
#include "kernel_test.h"

#include <netinet/in.h>
#include <nlohmann/json.hpp>
#include <thread>

namespace GameFrame {
namespace {

// Takes one request after the other and answers in turn.
class LogServer {
public:
    explicit LogServer(Texts answers) : door(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(door, reinterpret_cast<sockaddr*>(&address), size);
        listen(door, 5);
        getsockname(door, reinterpret_cast<sockaddr*>(&address), &size);
        host = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread = std::thread([this, answers] {
            for (auto& answer : answers) Serve(answer);
        });
    }
    ~LogServer() {
        shutdown(door, SHUT_RDWR);
        thread.join();
        close(door);
    }
    Texts Bodies() {
        std::lock_guard hold(lock);
        return bodies;
    }
    std::string host;

private:
    void Serve(const std::string& answer) {
        const int client = accept(door, nullptr, nullptr);
        if (client < 0) return;
        std::string request;
        char block[4096];
        size_t head = 0, length = 0;
        while (!head || request.size() < head + length) {
            const ssize_t got = read(client, block, sizeof block);
            if (got <= 0) break;
            request.append(block, size_t(got));
            if (head || (head = request.find("\r\n\r\n")) == std::string::npos) {
                if (head == std::string::npos) head = 0;
                continue;
            }
            head += 4;
            length = std::stoul(request.substr(request.find("Content-Length: ") + 16));
        }
        {
            std::lock_guard hold(lock);
            bodies.push_back(request.substr(head));
        }
        const std::string reply =
            fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", answer.size(), answer);
        [[maybe_unused]] const ssize_t sent = write(client, reply.data(), reply.size());
        close(client);
    }
    int door;
    std::thread thread;
    std::mutex lock;
    Texts bodies;
};

class RemoteLog : public KernelTest {};

TEST_F(RemoteLog, SendsARefusedBatchAgainBeforeNewLines) {
    struct Device : SdkServices {
        std::string DeviceId() override { return "device"; }
    } device;
    Install<SdkServices>(&device);
    LogServer server({R"({"code":"7","msg":"busy"})", R"({"code":"0"})", R"({"code":"0"})"});
    RemoteLogManager::Host = server.host;
    RemoteLogManager::Instance();
    std::thread([] { Log::Info("from another thread"); }).join();
    for (int i = 0; i < 60; ++i) Log::Info("line"); // more than it keeps
    for (int i = 0; i < 3000 && server.Bodies().size() < 2; ++i) {
        RunFrame(0.01);
        usleep(1000);
    }
    RemoteLogManager::Host.clear();
    const Texts bodies = server.Bodies();
    ASSERT_GE(bodies.size(), 2u);
    EXPECT_EQ(bodies[0], bodies[1]);
    const auto batch = nlohmann::json::parse(bodies[0]);
    ASSERT_EQ(batch["data"].size(), 51u);
    EXPECT_EQ(batch["uuid"].get<std::string>().size(), 45u);
    EXPECT_EQ(batch["data"][0]["message"], "Salon:Logfrom another thread\n\n");
    EXPECT_EQ(batch["data"][50]["seq"], 51);
}

} // namespace
} // namespace GameFrame
