#include "frames.h"
#include "kernel/kernel_test.h"
#include "local_server.h"
#include "resources/bundles/resources_module.h"
#include "resources/network/download_manager.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Downloads : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        folder = (Application::Get().persistentData / "downloads").string();
        auto note = [this](const char* name) {
            return [this, name](auto& arguments) { events.push_back(name + arguments.ErrorMessage); };
        };
        Manager()->DownloadStart.Add(note("start"));
        Manager()->DownloadSuccess.Add(note("success"));
        Manager()->DownloadFailure.Add(note("failure "));
    }
    static Ref<DownloadManager> Manager() { return DownloadManager::Instance(); }
    void Await(size_t count) {
        RunFramesUntil([&] { return events.size() >= count; });
        for (int i = 0; i < 5; ++i) RunFrame(0.01);
        EXPECT_EQ(events.size(), count);
    }
    std::string Content(const std::string& name) const {
        return FileManager::Instance().ReadFileText(folder + "/" + name);
    }

    std::string folder;
    Texts events;
    const std::string whole = std::string(20000, 'x') + "end";
    std::atomic<int> breaks = 1;
    LocalServer server{[this](auto& path, auto& request) {
        if (path == "/hang") return std::string();
        if (path == "/missing") return LocalServer::Missing();
        if (std::isdigit(path[1])) return LocalServer::Ok("x", std::stoull(path.substr(1)));
        if (path == "/break" && breaks-- > 0) return LocalServer::Ok(whole.substr(0, 9000), whole.size());
        if (const size_t range = request.find("Range: bytes=9000-\r\n"); range != std::string::npos) {
            return LocalServer::Ok(whole.substr(9000));
        }
        return LocalServer::Ok(path == "/other" ? "other" : whole);
    }};
};

TEST_F(Downloads, OldFileStaysUntilTheNewOneIsWhole) {
    FileManager::Instance().SaveFile(folder + "/file", "old");
    Manager()->Timeout = 1;
    for (auto& [path, error] : std::map<std::string, std::string>{{"/missing", "failure HTTP/1.1 404"},
                                                                  {"/break", "failure "},
                                                                  {"/hang", "failure Timeout"},
                                                                  {"/2147483647", "2147483646 bytes"}, // are missing
                                                                  {"/2147483648", "failure the answer is too long"}}) {
        events.clear();
        Manager()->AddDownload(folder + "/file", server.Url(path));
        EXPECT_GT(Manager()->HaveDownTask(server.Url(path)), 0);
        Await(2);
        EXPECT_THAT(events, ElementsAre("start", HasSubstr(error)));
        EXPECT_EQ(Content("file"), "old") << path;
        EXPECT_EQ(Manager()->HaveDownTask(server.Url(path)), -1);
    }
    events.clear();
    Manager()->AddDownload(folder + "/file", server.Url("/break")); // it broke off before
    Await(2);
    EXPECT_THAT(events, ElementsAre("start", "success"));
    EXPECT_EQ(Content("file"), whole);
    EXPECT_FALSE(std::filesystem::exists(folder + "/file.download"));
    EXPECT_GT(Manager()->CurrentSpeed(), 0);
}

TEST_F(Downloads, OnesToOnePathFollowEachOther) {
    int updates = 0;
    Manager()->DownloadUpdate.Add([&](auto&) {
        ++updates;
        throw std::runtime_error("a fault of the listener");
    });
    const int first = Manager()->AddDownload(folder + "/file", server.Url("/ok"));
    const int second = Manager()->AddDownload(folder + "/../downloads/file", server.Url("/other"));
    RunFrame(0.01);
    EXPECT_THAT(events, ElementsAre("start"));
    EXPECT_TRUE(Manager()->HaveDownTask(first) && Manager()->HaveDownTask(second));
    Await(4);
    EXPECT_THAT(events, ElementsAre("start", "success", "start", "success"));
    EXPECT_EQ(Content("file"), "other");
    EXPECT_GT(updates, 2);
}

TEST_F(Downloads, FileThatCannotBeWrittenIsAFailure) {
    FileManager::Instance().SaveFile(folder + "/file", "in the way");
    std::filesystem::create_directories(folder + "/taken/by");
    Manager()->AddDownload(folder + "/file/below", server.Url("/ok"));
    Manager()->AddDownload(folder + "/taken", server.Url("/ok"));
    Await(3);
    EXPECT_THAT(events, ElementsAre(HasSubstr("failure "), "start", HasSubstr("failure ")));
    EXPECT_TRUE(std::filesystem::exists(folder + "/taken/by"));
    EXPECT_EQ(Manager()->WorkingAgentCount(), 0);
}

TEST_F(Downloads, HelperFetchesTheRestOfAFile) {
    auto helper = SceneObject::Create("helper")->AddComponent<WebRequestDownloadAgentHelper>();
    std::string rest;
    helper->DownloadAgentHelperUpdateBytes = [&](std::string_view bytes) { rest += bytes; };
    helper->DownloadAgentHelperComplete = [&](uint64_t length) { events.push_back(std::to_string(length)); };
    helper->DownloadAgentHelperError = [&](bool, const std::string& error) { events.push_back(error); };
    helper->Download(server.Url("/ok"), 9000);
    Await(1);
    EXPECT_EQ(rest, whole.substr(9000));
    EXPECT_THAT(events, ElementsAre(std::to_string(rest.size())));
}

TEST_F(Downloads, MissingBundleIsDownloadedOnce) {
    struct Remote : IBundleServices {
        std::shared_ptr<BundleAssetInfo> GetAssetBundleInfo(const std::string& name) override {
            auto info = std::make_shared<BundleAssetInfo>();
            info->LocalPath = folder + "/" + name;
            info->RemoteURL = url + name;
            return info;
        }
        std::shared_ptr<RawAssetInfo> GetRawAssetInfo(const std::string&) override { return nullptr; }
        bool CheckHaveLocalAsset(const std::string& name) override {
            return std::filesystem::exists(folder + "/" + name);
        }
        std::string folder, url;
    };
    const auto module = GameFrameEntry::GetModule<ResourcesModule>();
    const auto services = std::make_shared<Remote>();
    services->folder = folder;
    services->url = server.Url("/");
    module->bundleServices = services;
    const int id = module->DownloadAsset("a.bundle");
    EXPECT_EQ(module->DownloadAsset("a.bundle", 5), id);
    EXPECT_EQ(Manager()->GetAllDownloadInfos()[0].Priority, 5);
    Await(2);
    EXPECT_EQ(Content("a.bundle"), whole);
    EXPECT_EQ(module->DownloadAsset("a.bundle"), -1);
}

TEST(DownloadCounter, TellsTheSpeedOfTheLastSeconds) {
    DownloadCounter counter;
    std::vector<float> speeds;
    for (int second = 0; second < 16; ++second) {
        if (second < 4) counter.RecordDownloadedLength(1000);
        counter.Update(1);
        speeds.push_back(counter.CurrentSpeed());
    }
    EXPECT_THAT(speeds, ElementsAre(1000, 1000, 1000, 1000, 800, testing::FloatNear(666.7f, 0.1f),
                                    testing::FloatNear(571.4f, 0.1f), 500, testing::FloatNear(444.4f, 0.1f), 300, 200,
                                    100, 0, 0, 0, 0));
}

} // namespace
} // namespace GameFrame
