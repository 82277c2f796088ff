#include "kernel/saving/local_data_cipher.h"
#include "resources_test.h"

namespace GameFrame {
namespace {

class BundleList : public ResourcesTest {};

TEST(PatchManifest, HeaderAndEntriesTellVersionAndKey) {
    const struct {
        const char* text;
        bool isEnciphered;
        const char* key;
        int version; // of the entry "a"
    } cases[] = {
        {"7|x\na|f|m|5", false, "", 7},
        {"7|x|y\na|f|m|5|9\n", false, "", 9},
        {"7|x||k\na|f|m|5|9|1", true, "k", 7},
        {"7|x||\r\na|f|m| 5 |9\r\nshort|line\r\n", true, "\r", 9},
    };
    for (auto& [text, isEnciphered, key, version] : cases) {
        const PatchManifest manifest(text);
        EXPECT_EQ(manifest.IsEncrypAB, isEnciphered) << text;
        EXPECT_EQ(manifest.RandomSeed, key) << text;
        ASSERT_EQ(manifest.DicPatchInfo.size(), 1u) << text;
        EXPECT_EQ(manifest.TryGetValue("a")->Version, version) << text;
        EXPECT_EQ(manifest.TryGetValue("a")->GetFileString(), "a|f|m|5|" + std::to_string(version));
    }
    for (auto text : {"7", "x|y", "7|x\na|f|m|-5", "7|x\na|f|m|5|99999999999", "7|x\na|f|m|5\na|g|m|5"}) {
        EXPECT_THROW(PatchManifest manifest(text), std::runtime_error) << text;
    }
    EXPECT_FALSE(PatchManifest("").ContainsByBundleName("a"));

    const PatchManifest manifest("7|x\na|f|m|5");
    auto version = [&](const char* name, int number) { return manifest.CheckVer({name, "", "", 0, number}); };
    EXPECT_THAT((std::vector{version("a", 8), version("b", 1), version("a", 7), version("a", 6)}),
                testing::ElementsAre(1, 1, 0, 2));
}

TEST_F(BundleList, UnreadableListEndsTheProgramWithAReason) {
    for (auto text : {"", "no list"}) {
        WriteFile(AppSetting::ABFiles, text);
        GameFrameEntry::Initialize(GameFrameEntry::GetModule<VersionMondule>());
        RunUntil(Application::IsQuitting);
        EXPECT_EQ(CountLogged("加载ABFileStreaming错误："), 1);
        EXPECT_FALSE(GameFrameEntry::GetModule<VersionMondule>()->IsInitialized);
        TearDown();
        SetUp();
    }
}

struct Store : SdkServices {
    std::string pack;
    int GetGameAssetType(const std::string&) override { return int(GPAssetPackType::Ondemand); }
    std::string GetGoogleAssetPath(const std::string&) override { return pack; }
};

TEST_F(BundleList, PackOfTheStoreIsAwaited) {
    struct Store store;
    Install<SdkServices>(&store);
    const std::string pack = (content / "pack").string();
    std::filesystem::create_directories(pack);
    LocalDataCipher::EncryptTextToFile(pack + "/ABFiles.txt", "7|x\na.bundle|f|m|5");
    bool isReady = false;
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<VersionMondule>(), [&] { isReady = true; });
    RunUntil([&] { return CountLogged("谷歌资源未下载完成") == 1; });
    for (int i = 0; i < 3; ++i) Frame(1);
    EXPECT_FALSE(isReady);
    store.pack = pack;
    RunUntil([&] { return isReady; });
    auto services = GameFrameEntry::GetModule<ResourcesModule>()->bundleServices;
    EXPECT_EQ(services->GetAssetBundleInfo("a.bundle")->LocalPath, pack + "/f");
    EXPECT_FALSE(services->GetAssetBundleInfo("a.bundle")->isInApp);
    EXPECT_EQ(services->GetAssetBundleInfo("b.bundle")->LocalPath, "");
}

} // namespace
} // namespace GameFrame
