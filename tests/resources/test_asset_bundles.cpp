#include "kernel/saving/xxtea.h"
#include "resources/bundles/atlas_loader.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/bundles/resource_collection.h"
#include "resources_test.h"

#include <sstream>

namespace GameFrame {
namespace {

using testing::ElementsAre;

class AssetBundles : public ResourcesTest {
protected:
    static std::string Counts() {
        std::string counts;
        for (auto& row : AssetBundleManager::GetDebugReport().ProviderInfos) {
            if (row.BundleName != "Velmira2") counts += row.BundleName + std::to_string(row.RefCount) + " ";
        }
        return counts;
    }
    static void Seconds(int seconds) {
        for (int i = 0; i < seconds; ++i) Frame(1);
    }
    static bool IsSettled() { return !Assets::IsBusy() && !AssetBundleManager::IsLoading("p"); }
};

// "+m" asks for the bundle m, "-m" releases it, "." waits until all is loaded.
TEST_F(AssetBundles, BundleStaysAsLongAsSomebodyNeedsIt) {
    StoreText("p", {"m", "x"});
    StoreText("m", {"x"});
    StoreText("x");
    StoreLists();
    Start();
    const struct {
        const char *steps, *counts, *aMinuteLater;
    } cases[] = {
        {"+p .", "m1 p1 x1 ", "m1 p1 x1 "},
        {"+p +m .", "m2 p1 x2 ", "m2 p1 x2 "},
        {"+p . +m -p .", "m1 p0 x1 ", "m1 x1 "}, // x came as somebody else's
        {"+m . +p . -m", "m1 p1 x1 ", "m1 p1 x1 "},
        {"+p +m -p .", "m1 p0 x1 ", "m1 x1 "}, // released on its way
        {"+m . -m -m -x +p .", "m1 p1 x1 ", "m1 p1 x1 "},
        {"+p . -p .", "m0 p0 x0 ", ""},
    };
    for (auto& [steps, counts, aMinuteLater] : cases) {
        std::string held;
        std::istringstream words(steps);
        for (std::string step; words >> step;) {
            if (step == ".") {
                RunUntil(IsSettled);
                Frame(0);
                Frame(0);
            } else if (step[0] == '+') {
                AssetBundleManager::LoadAssetBundleAsync(step.substr(1));
            } else {
                AssetBundleManager::UnloadAssetBundle(step.substr(1));
            }
        }
        EXPECT_EQ(Counts(), counts) << steps;
        Seconds(61);
        EXPECT_EQ(Counts(), aMinuteLater) << steps;
        for (auto name : {"p", "p", "m", "m"}) AssetBundleManager::UnloadAssetBundle(name);
        Seconds(59);
        EXPECT_EQ(Counts().empty(), !*aMinuteLater) << steps;
        Seconds(2);
        EXPECT_EQ(Counts(), "") << steps;
    }
}

// Three pictures of 12 MiB fill more than the room for what was left.
TEST_F(AssetBundles, PicturesOfALeftScreenGoFirstAndAreThereWhenItIsAskedForAgain) {
    const std::string picture = Pixels(2048, 1536, {255, 0, 0, 255}).ToPng();
    for (auto name : {"a.bundle", "b.bundle", "c.bundle"}) Store(name, Zip({{"Picture.png", picture}}));
    StoreLists();
    Start();
    const auto load = [](const char* name) { return Wait([&](auto done) { ResLoadHelper::LoadAsset(name, done); }); };
    const auto unpacked = [] {
        std::string names;
        for (auto& bundle : Bundle::All()) names += bundle->PictureBytes() ? bundle->name[0] : '-';
        return names;
    };
    const auto module = GameFrameEntry::GetModule<ResourcesModule>();
    auto shown = load("a")->LoadSprite();
    for (auto name : {"b", "c"}) load(name);
    for (auto name : {"a", "b", "c"}) {
        module->UnloadUnusedBundle(std::string(name));
        Seconds(1);
    }
    EXPECT_EQ(unpacked(), "-abc") << "who comes right back finds it as it was";
    Seconds(10);
    EXPECT_EQ(unpacked(), "-a-c") << "the first is still shown, the last may be opened again";
    EXPECT_TRUE(load("b")->mainObject);
    EXPECT_EQ(unpacked(), "-abc");
    shown = nullptr;
    Seconds(10);
    EXPECT_EQ(unpacked(), "--bc");
    ResLoadHelper::LoadAsset("a", [](auto) {});
    Frame(); // and all ends while a worker unpacks it
    Frame();
}

TEST_F(AssetBundles, EveryRequestIsAnsweredWhateverIsWrongWithItsBundle) {
    list = "7|x||Right\n"; // enciphered
    const std::string header(512, '-'), good = Zip({{"Text.txt", std::string(3000, 'x')}});
    Store("cut.bundle", header + good.substr(0, good.size() / 2));
    Store("lost.bundle", "");
    std::filesystem::remove(folder / "lost.bundle");
    Store("data/wrong.bundle", XXTEAHelper::Encrypt(good, "Wrong"));
    Store("data/right.bundle", XXTEAHelper::Encrypt(good, "Right"));
    Store("needy.bundle", header + good, {"cut.bundle", "unlisted.bundle"});
    Store("Velmira2", header + Zip({{"AssetBundleManifest.manifest", nlohmann::json(manifest).dump()}}));
    WriteFile(AppSetting::ABFiles, list);
    Start();

    auto load = [](const std::string& path) { return Wait([&](auto done) { ResLoadHelper::LoadAsset(path, done); }); };
    for (auto path : {"cut", "lost", "data/wrong"}) {
        auto record = load(path);
        ASSERT_TRUE(record) << path;
        EXPECT_FALSE(record->mainObject || record->Instantiate() || record->LoadSprite()) << path;
        EXPECT_EQ(CountLogged(std::string(path) + ".bundle is not a valid asset bundle."), 1);
    }
    EXPECT_FALSE(load("unlisted"));
    EXPECT_EQ(CountLogged("Cant load AB : unlisted.bundle"), 1);
    EXPECT_TRUE(load("needy")->mainObject); // less is better than nothing
    EXPECT_TRUE(load("data/right")->mainObject);

    // One that couldn't be read is tried anew by whoever asks next, though nobody released it.
    WriteFile("cut.bundle", header + good);
    EXPECT_TRUE(load("cut")->mainObject);
    EXPECT_EQ(Counts(), "cut.bundle2 data/right.bundle1 needy.bundle1 ");
}

TEST_F(AssetBundles, BestActiveVariantComesAndGoesForTheAskedName) {
    StoreText("ui.sd");
    StoreText("ui.hd");
    StoreText("needy.bundle", {"ui.bundle"});
    StoreLists();
    Start();
    const struct {
        Texts active;
        const char* counts;
    } cases[] = {
        {{"hd", "sd"}, "needy.bundle1 ui.hd2 "}, {{"sd"}, "needy.bundle1 ui.sd2 "}, {{}, "needy.bundle1 ui.hd2 "}};
    for (auto& [active, counts] : cases) {
        AssetBundleManager::ActiveVariants = active;
        for (auto name : {"needy.bundle", "ui.bundle"}) AssetBundleManager::LoadAssetBundleAsync(name);
        RunUntil([] { return !AssetBundleManager::IsLoading("needy.bundle"); });
        EXPECT_EQ(Counts(), counts);
        for (auto name : {"needy.bundle", "ui.bundle"}) AssetBundleManager::UnloadAssetBundle(name);
        Seconds(61);
        EXPECT_EQ(Counts(), "");
    }
}

TEST_F(AssetBundles, CollectionNamesBuiltInTemplates) {
    EXPECT_FALSE(ResourceCollection::Load());
    Application::Get().content = folder; // another one, that is opened anew
    WriteFile("builtin.zip", Zip({{"ResourceCollection.json", R"({"domainGroup":"B","Evaluate":"UI/EvaluateB"})"},
                                  {"UI/EvaluateB.prefab", "<node name=\"EvaluateB\"/>"}}));
    const auto collection = ResourceCollection::Load();
    ASSERT_TRUE(collection);
    EXPECT_EQ(collection->domainGroup, DomainGroup::B);
    EXPECT_TRUE(collection->Evaluate);
    EXPECT_FALSE(collection->LoginoutUIV);
}

// Counted in frames that wait for the workers, which are the same on a busy machine.
TEST_F(AssetBundles, FiveHundredAreThereWithinSixtyFrames) {
    constexpr int count = 500;
    for (int i = 0; i < count; ++i) StoreText("b" + std::to_string(i) + ".bundle");
    StoreLists();
    Start();
    Application::Get().isAgent = true;
    int loaded = 0, frames = 0;
    for (int i = 0; i < count; ++i) {
        ResLoadHelper::LoadAsset("b" + std::to_string(i), [&](auto info) { loaded += info->mainObject ? 1 : 0; });
    }
    for (; loaded < count && frames < 600; ++frames) {
        while (Assets::IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame();
    }
    EXPECT_EQ(loaded, count);
    EXPECT_LE(frames, 60);
}

TEST_F(AssetBundles, RequestsForABundleShareOneRecord) {
    StoreText("a.bundle");
    StoreLists();
    Start();
    auto module = GameFrameEntry::GetModule<ResourcesModule>();
    std::vector<int> answers;
    auto answer = [&](int number) {
        return [&answers, number](Ptr<ResourcesInfo> info) { answers.push_back(number * 10 + *info->GetArg<int>()); };
    };
    module->LoadAsset("a", answer(1), {1});
    module->LoadAsset("A", [](auto) { throw std::runtime_error("a fault of one"); }, {2});
    module->LoadAsset("a", answer(3), {3});
    RunUntil([&] { return answers.size() == 2; });
    EXPECT_THAT(answers, ElementsAre(13, 33)); // with the arguments of the last

    answers.clear();
    module->LoadAsset("a", answer(4), {4});
    EXPECT_TRUE(answers.empty()); // a queued one never answers at once
    module->RequestLoaderNow("a", answer(5), {5});
    EXPECT_THAT(answers, ElementsAre(45, 55));

    auto first = module->GetBundleInfo("a.bundle");
    module->UnloadUnusedBundle(first);
    module->UnloadUnusedBundle(first);
    EXPECT_EQ(CountLogged("资源已经被释放了[a.bundle]"), 1);
    EXPECT_FALSE(first->mainObject);
    auto second = Wait([&](auto done) { module->RequestLoaderNow("a", done); });
    EXPECT_NE(first, second);
    EXPECT_TRUE(second->mainObject);
    EXPECT_EQ(Counts(), "a.bundle1 ");
}

TEST_F(AssetBundles, UnloadingAllKeepsWhatIsNamedAndAnswersTheRest) {
    for (auto name : {"a.bundle", "b.bundle", "c.bundle", "d.bundle", "x.bundle", "data/config.bundle"})
        StoreText(name);
    StoreText("p.bundle", {"x.bundle"});
    StoreLists();
    Start();
    auto module = GameFrameEntry::GetModule<ResourcesModule>();
    auto a = Wait([&](auto done) { module->LoadAsset("a", done); });
    Wait([&](auto done) { module->LoadAsset("data/config", done); });
    std::map<std::string, bool> answers; // was it there?
    auto load = [&](const std::string& name) {
        module->LoadAsset(name, [&, name](Ptr<ResourcesInfo> info) { answers[name] = info && info->mainObject; });
    };
    load("b");
    load("c");
    module->OnModuleUpdate(0, 0);
    load("d"); // not begun yet
    module->UnloadAllAssetBundle({"b"});
    EXPECT_TRUE(a->released);
    RunUntil([&] { return answers.size() == 3; });
    EXPECT_EQ(answers, (std::map<std::string, bool>{{"b", true}, {"c", false}, {"d", false}}));
    EXPECT_EQ(Counts(), "b.bundle1 data/config.bundle1 ");

    // What was kept only for another goes with it.
    for (auto name : {"p", "x"}) Wait([&](auto done) { module->LoadAsset(name, done); });
    module->UnloadAllAssetBundle({"p"});
    EXPECT_EQ(Counts(), "data/config.bundle1 p.bundle1 x.bundle1 ");
    module->UnloadUnusedBundle("p");
    Seconds(61);
    EXPECT_EQ(Counts(), "data/config.bundle1 ");

    // The old record has no say over the new one.
    Wait([&](auto done) { module->LoadAsset("a", done); });
    module->UnloadUnusedBundle(a);
    EXPECT_EQ(Counts(), "a.bundle1 data/config.bundle1 ");
}

TEST_F(AssetBundles, ModulesStartAnewAfterAShutdownInMidLoad) {
    StoreText("a.bundle");
    StoreLists();
    for (int i = 0; i < 2; ++i) {
        bool isAnswered = false;
        ResLoadHelper::LoadAsset("a", [&](auto info) { isAnswered = bool(info->mainObject); });
        GameFrameEntry::GetModule<ResourcesModule>()->OnModuleUpdate(0, 0); // too early
        Start();
        RunUntil([&] { return isAnswered; });
        EXPECT_TRUE(Wait([](auto done) { ResLoadHelper::LoadAsset("a", done); })->mainObject);
        auto task = GameFrameEntry::GetModule<AssetbundleModule>()->LoadAsset<TextAsset>("a", "Text");
        GameFrameEntry::Shutdown();
        RunUntil([&] { return task.IsDone(); });
        EXPECT_FALSE(task.Result());
        EXPECT_TRUE(Bundle::All().empty());
    }
}

TEST_F(AssetBundles, EachAtlasGoesToWhoAskedForIt) {
    for (std::string name : {"one", "two"}) {
        Store("uiatlas/" + name + ".spriteatlas.bundle",
              Zip({{name + ".spriteatlas", R"({"pages":[],"sprites":{}})"}}));
    }
    StoreLists();
    Start();
    SceneObject::Create("atlases")->AddComponent<AtlasLoader>();
    std::map<std::string, std::string> got;
    for (auto tag : {"one", "two", "none"}) {
        Assets::atlasWanted(tag, [&got, tag](Ptr<SpriteAtlas> atlas) { got[tag] = atlas ? atlas->name : "nothing"; });
    }
    RunUntil([&] { return got.size() == 3; });
    EXPECT_EQ(got, (std::map<std::string, std::string>{{"one", "one"}, {"two", "two"}, {"none", "nothing"}}));
    Assets::atlasWanted("one", [&](Ptr<SpriteAtlas>) { got.clear(); });
    EXPECT_TRUE(got.empty()); // loaded, so at once
}

} // namespace
} // namespace GameFrame
