#include "frames.h"
#include "kernel/application/remote_log_manager.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "kernel_test.h"
#include "local_server.h"

#include <mutex>
#include <nlohmann/json.hpp>

namespace GameFrame {
namespace {

class RemoteLog : public KernelTest {};

TEST_F(RemoteLog, SendsARefusedBatchAgainBeforeNewLines) {
    struct Device : SdkServices {
        int asked = 0;
        std::string DeviceId() override { return ++asked < 4 ? "" : "device"; }
    } device;
    Install<SdkServices>(&device);
    std::mutex lock;
    Texts received;
    LocalServer server([&](const std::string&, const std::string& request) {
        std::lock_guard hold(lock);
        received.push_back(request.substr(request.find("\r\n\r\n") + 4));
        return LocalServer::Ok(received.size() == 1 ? R"({"code":"7","msg":"busy"})" : R"({"code":"0"})");
    });
    auto bodies = [&] {
        std::lock_guard hold(lock);
        return received;
    };
    RemoteLogManager::Host = server.Url("");
    RemoteLogManager::Instance();
    std::thread([] { Log::Info("from another thread"); }).join();
    for (int i = 0; i < 60; ++i) Log::Info("line"); // more than it keeps
    RunFramesUntil([&] { return bodies().size() >= 2; });
    RemoteLogManager::Host.clear();
    const Texts batches = bodies();
    ASSERT_GE(batches.size(), 2u);
    EXPECT_EQ(batches[0], batches[1]);
    const auto batch = nlohmann::json::parse(batches[0]);
    ASSERT_EQ(batch["data"].size(), 51u);
    EXPECT_EQ(batch["uuid"].get<std::string>().size(), 45u);
    EXPECT_EQ(batch["data"][0]["message"], "Salon:Logfrom another thread\n\n");
    EXPECT_EQ(batch["data"][50]["seq"], 51);
    EXPECT_EQ(std::ranges::count(log, "设备ID："), 1); // not in each frame
    EXPECT_EQ(std::ranges::count(log, "设备ID：device"), 1);
}

} // namespace
} // namespace GameFrame
