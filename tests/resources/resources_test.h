#pragma once
// A test with the resource modules running on a folder of bundles of its own.

#include "kernel/kernel_test.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/assetbundle_module.h"
#include "resources/bundles/resources_module.h"
#include "resources/bundles/version_mondule.h"
#include "zip_file.h"

#include <fstream>
#include <thread>

namespace GameFrame {

class ResourcesTest : public KernelTest {
protected:
    using Entries = std::map<std::string, std::string>;

    void SetUp() override {
        KernelTest::SetUp();
        std::filesystem::create_directories(folder);
        Application::Get().content = content;
        AppSetting::IsReleaseAB = false; // a plain list
        VersionMondule::servicesByGame.clear();
    }
    void TearDown() override {
        KernelTest::TearDown();
        std::filesystem::remove_all(content);
        Application::Get() = {};
    }

    // Bundles

    void WriteFile(const std::string& name, const std::string& bytes) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << bytes;
    }
    void Store(const std::string& name, const std::string& bytes, const Texts& dependencies = {}) {
        WriteFile(name, bytes);
        list += name + "|" + name + "|digest|" + std::to_string(bytes.size()) + "\n";
        manifest[name] = dependencies;
    }
    void StoreText(const std::string& name, const Texts& dependencies = {}) {
        Store(name, Zip({{"Text.txt", name}}), dependencies);
    }
    void StoreLists() {
        Store("Velmira2", Zip({{"AssetBundleManifest.manifest", nlohmann::json(manifest).dump()}}));
        WriteFile(AppSetting::ABFiles, list);
    }

    // The game

    void Start() {
        bool isReady = false;
        GameFrameEntry::Initialize(GameFrameEntry::GetModule<VersionMondule>(), [&] {
            GameFrameEntry::Initialize(GameFrameEntry::GetModule<AssetbundleModule>(), [&] {
                GameFrameEntry::Initialize(GameFrameEntry::GetModule<ResourcesModule>());
                GameFrameEntry::Start();
                isReady = true;
            });
        });
        RunUntil([&] { return isReady; });
    }
    static void Frame(float seconds = 1 / 60.f) {
        GameFrameEntry::Update(seconds, seconds);
        RunFrame(seconds);
    }
    static void Run(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) Frame(0.05f);
    }
    static void RunUntil(const std::function<bool()>& isReached) {
        for (int i = 0; i < 5000 && !isReached(); ++i) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(isReached());
    }
    // The record that a request is answered with; nothing when it is answered with none.
    template <class Load> static Ptr<ResourcesInfo> Wait(Load load) {
        Ptr<ResourcesInfo> record;
        bool isAnswered = false;
        load([&](Ptr<ResourcesInfo> info) {
            record = info;
            isAnswered = true;
        });
        RunUntil([&] { return isAnswered; });
        return record;
    }

    const std::filesystem::path content = testing::TempDir() + "content-" + std::to_string(getpid()),
                                folder = content / "Android/Velmira2";
    std::string list = "7|x\n";
    std::map<std::string, Texts> manifest;
};

} // namespace GameFrame
