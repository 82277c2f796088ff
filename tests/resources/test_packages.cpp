#include "kernel/saving/md5.h"
#include "kernel/services.h"
#include "kernel/text/platform_json.h"
#include "kernel/text/text_form.h"
#include "kernel/tools/config_read.h"
#include "local_server.h"
#include "resources/package/new_res_load_helper.h"
#include "resources/package/patch_manager.h"
#include "resources/pools/normal_pool.h"
#include "resources_test.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class Packages : public ResourcesTest {
protected:
    using Encryption = EncryptResult (*)(const std::string& bundleName, const std::string& path);

    struct Sdk : SdkServices {
        std::string GetGameNewCDNDomainByTeam(int team) override { return url + std::to_string(team); }
        std::string PackageName() override { return "salon"; }
        std::string GetInstallVersion() override { return "1.2"; }
        std::string url;
    };

    void SetUp() override {
        ResourcesTest::SetUp();
        AppSetting::UseNewRes = true;
        sdk.url = server.Url("/team");
        Install<SdkServices>(&sdk);
    }
    void TearDown() override {
        AppSetting::UseNewRes = false;
        ResourcesTest::TearDown();
    }

    // A bundle with the text "Data/<name>.txt", built in or on the content network.
    void Add(PackageManifest& manifest, const std::string& name, const std::string& text,
             Encryption encrypt = nullptr) {
        PackageBundle bundle;
        bundle.name = "data/" + name + ".bundle";
        std::string bytes = Zip({{name + ".txt", text}});
        if (encrypt) {
            WriteFile("built", bytes);
            auto stored = encrypt(bundle.name, (folder / "built").string());
            bundle.loadMethod = stored.method;
            bytes = stored.bytes;
        }
        bundle.digest = MD5Utils::MD5(bytes);
        bundle.size = int64_t(bytes.size());
        bundle.assets = {"Data/" + name + ".txt"};
        bundle.tags = {name};
        manifest.bundles.push_back(bundle);
        if (&manifest == &shipped)
            WriteFile(Package + bundle.name, bytes);
        else
            Serve(bundle.StoredFile(), bytes);
    }
    void Ship(const std::string& name, const Entries& entries, const Texts& assets) {
        PackageBundle bundle{name, std::string(32, '0')};
        bundle.assets = assets;
        shipped.bundles.push_back(bundle);
        WriteFile(Package + name, Zip(entries));
    }
    void Serve(const std::string& file, const std::string& bytes) {
        std::lock_guard hold(lock);
        files["/team0/salon/1.2/" + file] = bytes;
    }
    void Publish(const PackageManifest& manifest) {
        Serve("DefaultPackage.version", std::to_string(manifest.version) + "\n");
        Serve("DefaultPackage_" + std::to_string(manifest.version) + ".json", PlatformJson::Write(manifest));
    }
    void Start(EPlayMode mode = EPlayMode::Host) {
        WriteFile(Package + "manifest.json", PlatformJson::Write(shipped));
        bool isReady = false;
        GameFrameEntry::Initialize(Module(), [&] { isReady = true; }, {int(mode), 0});
        EXPECT_TRUE(isReady);
    }
    static Ptr<PackageResourcesModule> Module() { return GameFrameEntry::GetModule<PackageResourcesModule>(); }

    static std::string Text(const std::string& location) {
        const auto handle = Module()->LoadAsset(location);
        RunUntil([&] { return handle->IsDone(); });
        const std::string text = handle->HasFailed() ? "nothing" : handle->mainObject.As<TextAsset>()->text;
        handle->Release();
        return text;
    }
    void Patch(PatchProcess process) {
        bool isOver = false;
        PatchManager(process).StartPatch([&] { isOver = true; });
        RunUntil([&] { return isOver; });
    }

    const std::string Package = "../ResPackage/DefaultPackage/";
    PackageManifest shipped{10, {}}, next{11, {}};
    Sdk sdk;
    std::mutex lock;
    std::map<std::string, std::string> files;
    std::map<std::string, int> breaks; // how often the transfer of a file breaks off
    LocalServer server{[this](auto& path, auto&) {
        std::lock_guard hold(lock);
        const auto file = files.find(path);
        if (file == files.end()) return LocalServer::Missing();
        if (breaks[path]-- > 0) return LocalServer::Ok(file->second.substr(0, 50), file->second.size());
        return LocalServer::Ok(file->second);
    }};
};

TEST_F(Packages, BundlesAreReadHoweverTheyAreStored) {
    Add(shipped, "plain", "1");
    Add(shipped, "streamed", "2", FileStreamEncryption);
    Add(shipped, "enciphered", "3", MemoryEncryption);
    Add(shipped, "shifted", "4", VexEncryption);
    Add(shipped, "data_config", "5", VexEncryption);
    EXPECT_EQ(shipped.bundles[3].loadMethod, BundleLoadMethod::FileOffset);
    EXPECT_EQ(shipped.bundles[4].loadMethod, BundleLoadMethod::Memory);
    EXPECT_FALSE(Module()->LoadAssetSync("Data/plain.txt"));
    EXPECT_EQ(CountLogged("not Initialize"), 1);
    Start(EPlayMode::Offline);
    std::string text, textNow;
    for (auto& bundle : shipped.bundles) {
        text += Text(AssetPath::Lower(bundle.assets[0]));
        Module()->UnloadUnusedAssets();
        EXPECT_TRUE(Bundle::All().empty());
        textNow += Module()->LoadAssetSync(bundle.assets[0])->mainObject.As<TextAsset>()->text;
    }
    EXPECT_EQ(text, "12345");
    EXPECT_EQ(textNow, "12345");
    EXPECT_EQ(Module()->GetBundleName("DATA/PLAIN.TXT"), "data/plain.bundle");
}

TEST_F(Packages, ConfigurationTablesAreAssetsOfThePackage) {
    Ship("data/rows.bundle", {{"Rows.json", R"([{"BundleName":"a"}])"}}, {"Rows"});
    Start(EPlayMode::Offline);
    const auto rows = ConfigRead::ReadConfigList<DependBundle>("Rows");
    ASSERT_TRUE(rows);
    EXPECT_EQ(rows->at(0).BundleName, "a");
    EXPECT_FALSE(ConfigRead::ReadConfigList<DependBundle>("None"));
}

TEST_F(Packages, LoadsCallBackInALaterFrameWhateverComesOfThem) {
    Add(shipped, "plain", "1");
    Add(shipped, "lost", "2");
    Start(EPlayMode::Offline);
    std::filesystem::remove(folder / (Package + "data/lost.bundle"));
    Texts answers;
    for (auto location : {"Data/plain.txt", "Data/lost.txt", "Data/unknown.txt"}) {
        NewResLoadHelper::LoadAsset(location,
                                    [&](auto handle) {
                                        answers.push_back(handle->args.template Get<std::string>(0) +
                                                          (handle->HasFailed() ? "failed" : "fine"));
                                    },
                                    {location});
    }
    EXPECT_TRUE(answers.empty());
    RunUntil([&] { return answers.size() == 3; });
    EXPECT_THAT(answers,
                testing::UnorderedElementsAre("Data/plain.txtfine", "Data/lost.txtfailed", "Data/unknown.txtfailed"));
    AppSetting::UseNewRes = false;
    EXPECT_FALSE(NewResLoadHelper::LoadPrefab("X"));
    EXPECT_FALSE(NewResLoadHelper::LoadTextureAsync("X").Result());
    EXPECT_EQ(CountLogged("当前使用的是旧资源加载，请使用ResLoadHelper"), 2);
}

TEST_F(Packages, ScenesAndWholeBundlesAreLoaded) {
    Ship("scene/home.scene.bundle", {{"Home.scene", "<scene><node name=\"door\"/></scene>"}}, {"Scene/Home.scene"});
    Ship("data/texts.bundle", {{"A.txt", "a"}, {"B.txt", "b"}}, {"Data/A.txt", "Data/B.txt"});
    Start(EPlayMode::Offline);
    const auto scene = NewResLoadHelper::LoadScene("Home"), missing = NewResLoadHelper::LoadScene("Garden");
    const auto texts = NewResLoadHelper::LoadAllAssets("data/b.txt");
    RunUntil([&] { return scene->IsDone() && missing->IsDone() && texts->IsDone(); });
    EXPECT_FALSE(scene->HasFailed());
    EXPECT_TRUE(missing->HasFailed());
    EXPECT_TRUE(SceneObject::Find("door"));
    EXPECT_EQ(texts->allAssets.size(), 2u);
}

TEST_F(Packages, PoolOfSceneObjectsLetsGoOfItsTemplates) {
    Ship("ui/cell.prefab.bundle", {{"Cell.prefab", "<node name=\"Cell\"/>"}}, {"UI/Cell.prefab"});
    Start(EPlayMode::Offline);
    auto pool = New<NormalPool>();
    pool->CreateObjectPool("cells", 5, 60, SceneObject::Create("parking"), true);
    std::vector<Ref<SceneObject>> cells;
    auto take = [&](Ref<SceneObject> cell) { cells.push_back(cell); };
    pool->Spawn("UI/Cell", take);
    RunUntil([&] { return cells.size() == 1; });
    pool->Spawn("UI/Cell", take); // from the template that is there
    ASSERT_EQ(cells.size(), 2u);
    EXPECT_TRUE(cells[1]->IsActive());
    pool->UnSpawn(cells[0]);
    EXPECT_EQ(pool->Spawn("UI/Cell").Result(), cells[0]);
    pool->DestroyObjectPool();
    EXPECT_FALSE(cells[0] || cells[1]);
    EXPECT_TRUE(Bundle::All().empty());
}

TEST_F(Packages, NewVersionIsTakenOverWhenItsFilesAreThere) {
    Add(shipped, "same", "same");
    Add(shipped, "changed", "old");
    next.bundles = {shipped.bundles[0]};
    Add(next, "changed", "new");
    Publish(next);
    breaks["/team0/salon/1.2/" + next.bundles[1].StoredFile()] = 3;
    Start();
    Patch(PatchProcess::V1);
    EXPECT_EQ(Module()->Package->Version(), 10);
    EXPECT_EQ(Text("Data/changed.txt"), "old");
    Patch(PatchProcess::V2);
    EXPECT_EQ(Module()->Package->Version(), 11);
    EXPECT_EQ(Text("Data/changed.txt") + Text("Data/same.txt"), "newsame");

    GameFrameEntry::Shutdown(); // the next run begins with it
    Start();
    EXPECT_EQ(Text("Data/changed.txt"), "new");
}

TEST_F(Packages, UpdateThatCannotBeTrustedChangesNothing) {
    Add(shipped, "a", "old");
    Start();
    Add(next, "a", "new");
    const std::string digest = next.bundles[0].digest, name = next.bundles[0].name;
    const struct {
        std::string version, name, digest, content, logged;
    } cases[] = {
        {"9", name, digest, "", "本地版本号超前 跳过热更"},
        {"10", name, digest, "", "本地版本号超前 跳过热更"},
        {"soon", name, digest, "", "has no version but \"soon\""},
        {"11", name, digest, "other", "has another content than it should"},
        {"11", "../../../stolen", digest, "", "bad bundle \"../../../stolen\""},
        {"11", "/tmp/stolen", digest, "", "bad bundle \"/tmp/stolen\""},
        {"11", name, "../../../../../../stolen/with/32/le", "", "bad bundle"},
        {"12", name, digest, "", "404"},
    };
    for (auto& c : cases) {
        next.bundles[0].name = c.name;
        next.bundles[0].digest = c.digest;
        Publish(next);
        Serve("DefaultPackage.version", c.version);
        if (!c.content.empty()) Serve(next.bundles[0].StoredFile(), c.content);
        log.clear();
        Patch(PatchProcess::V2);
        EXPECT_EQ(CountLogged(c.logged), 1) << c.version << c.name;
        EXPECT_EQ(Module()->Package->Version(), 10);
        EXPECT_EQ(Text("Data/a.txt"), "old");
    }
}

TEST_F(Packages, BundlesWithATagAreFetchedOnDemand) {
    Add(shipped, "here", "1");
    Start();
    Add(next, "far", "2");
    Add(next, "farther", "3");
    next.bundles.push_back(shipped.bundles[0]);
    Publish(next);
    Module()->Package->UpdateManifest(11);
    RunUntil([] { return Module()->Package->Version() == 11; });
    EXPECT_EQ(Text("Data/far.txt"), "nothing");

    Texts events;
    TagPatchManager manager;
    manager.OnStartDownloadFileCallback = [&](auto& name, int64_t) { events.push_back(name); };
    manager.OnDownloadProgressCallback = [&](int count, int done, int64_t bytes, int64_t bytesDone) {
        events.push_back(Format("{0}/{1} {2}", done, count, bytes == bytesDone));
    };
    manager.OnDownloadOverCallback = [&](bool isWhole) { events.push_back(isWhole ? "whole" : "not whole"); };
    auto completed = [&] { events.push_back("completed"); };
    manager.StartPatch({"far", "here"}, completed);
    RunUntil([&] { return events.size() == 3; });
    manager.StartPatch({"far", "here"}, completed);
    EXPECT_THAT(events, ElementsAre("data/far.bundle", "1/1 True", "whole", "completed"));
    EXPECT_EQ(Text("Data/far.txt") + Text("Data/farther.txt"), "2nothing");
}

TEST_F(Packages, WithoutAContentNetworkNothingIsUpdated) {
    Start(EPlayMode::Offline);
    Patch(PatchProcess::V2);
    EXPECT_EQ(CountLogged("当前为单机模式跳过热更过程"), 1);
    std::string message;
    TagPatchManager manager;
    manager.ErrorAction = [&](auto& text) { message = text; };
    manager.StartPatch({"a"}, [] { FAIL(); });
    EXPECT_EQ(message, "当前为单机模式 无法使用下载功能");
}

} // namespace
} // namespace GameFrame
