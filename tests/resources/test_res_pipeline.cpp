#include "engine/silence.h"
#include "kernel/text/platform_json.h"
#include "resources/package/package_resources_module.h"
#include "resources/res_pipeline.h"
#include "resources_test.h"

namespace GameFrame {
namespace {

// The same assets lie in bundles and in a package.
class Pipelines : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        const std::string picture = Pixels(8, 4).ToPng();
        const std::string star = R"({"page":0,"rect":[0,0,8,4],"border":[0,0,0,0],"pivot":[0.5,0.5],"unit":100})";
        Add("UI/Cell.prefab", {{"Cell.prefab", "<node name='Cell'/>"}});
        Add("Textures/UI/wall.png", {{"wall.png", picture}});
        Add("Audio/Once/Tap.ogg", {{"Tap.ogg", Engine::Silence(1)}});
        Add("Audio/OnceRaw/Tap.ogg", {{"Tap.ogg", Engine::Silence(1)}});
        Add("UIAtlas/icons.spriteatlas",
            {{"icons.spriteatlas", R"({"pages":["page.png"],"sprites":{"star":)" + star + "}}"},
             {"page.png", picture}});
        StoreLists();
        WriteFile("../ResPackage/DefaultPackage/manifest.json", PlatformJson::Write(package));
        Start();
    }
    void TearDown() override {
        AppSetting::UseNewRes = false;
        ResourcesTest::TearDown();
    }
    void Add(const std::string& location, const Entries& entries) {
        PackageBundle bundle{AssetPath::Bundle(location), std::string(32, '0')};
        bundle.assets = {location};
        package.bundles.push_back(bundle);
        const std::string bytes = Zip(entries);
        Store(bundle.name, bytes);
        WriteFile("../ResPackage/DefaultPackage/" + bundle.name, bytes);
    }
    // Absent also when the load fails.
    template <class T> static T Wait(const Task<T>& load) {
        RunUntil([&] { return load.IsDone(); });
        return load.HasFailed() ? T() : load.Result();
    }
    static Ptr<IResCallBackInfo> Load(const std::string& path) {
        std::optional<Ptr<IResCallBackInfo>> answer;
        ResPipeline::LoadAsset(path, [&](auto load) { answer = load; });
        RunUntil([&] { return answer.has_value(); });
        return *answer;
    }

    PackageManifest package;
};

TEST_F(Pipelines, EachGivesEveryKindOfAssetAndTakesItBack) {
    const struct {
        bool isPackage;
        std::string soundFile;
    } cases[] = {{false, "Android/Velmira2/audio/once/Tap.ogg"},
                 {true, "Android/ResPackage/DefaultPackage/audio/onceraw/tap.ogg.bundle"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.soundFile);
        AppSetting::UseNewRes = c.isPackage;
        if (c.isPackage) GameFrameEntry::Initialize(GameFrameEntry::GetModule<PackageResourcesModule>(), nullptr, {2});
        EXPECT_EQ(ResPipeline::SoundFile("Audio/Once/Tap.ogg"), c.soundFile);

        EXPECT_TRUE(Wait(ResPipeline::LoadCopy("UI/Cell")));
        EXPECT_FALSE(Wait(ResPipeline::LoadCopy("UI/None")));
        EXPECT_EQ(Wait(ResPipeline::LoadTexture("UI/wall"))->Width(), 8);
        EXPECT_FALSE(Wait(ResPipeline::LoadTexture("UI/none")));
        EXPECT_EQ(Wait(ResPipeline::LoadSprite("UI/wall"))->rect.width, 8);
        EXPECT_FALSE(Wait(ResPipeline::LoadSprite("UI/none")));
        EXPECT_FALSE(Wait(ResPipeline::LoadSound("Audio/None.ogg")));
        const auto sound = Wait(ResPipeline::LoadSound("Audio/Once/Tap.ogg"));
        ResPipeline::UnloadSound("Audio/Once/Tap.ogg");
        EXPECT_NEAR(sound->Seconds(), 1, 0.1); // who plays it goes on

        const auto atlas = Load("UIAtlas/icons.spriteatlas");
        EXPECT_TRUE(atlas->mainObject.As<SpriteAtlas>()->GetSprite("star"));
        ResPipeline::Release(atlas);
        ResPipeline::Release(atlas);
        EXPECT_FALSE(atlas->mainObject);
        EXPECT_TRUE(Load("UIAtlas/icons.spriteatlas")->mainObject);
    }
}

} // namespace
} // namespace GameFrame
