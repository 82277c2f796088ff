#include "presentation/widgets/ui_extension.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

class Sprites : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        for (std::string name : {"here", "late"}) {
            const std::string sprite = R"({"page":0,"rect":[0,0,8,4],"border":[0,0,0,0],"pivot":[0.5,0.5],"unit":100})";
            Store("uiatlas/" + name + ".spriteatlas.bundle",
                  Zip({{name + ".spriteatlas", R"({"pages":["page.png"],"sprites":{")" + name + "\":" + sprite + "}}"},
                       {"page.png", Pixels(8, 4).ToPng()}}));
        }
        StoreLists();
        Start();
        Wait([](auto completed) { ResLoadHelper::LoadAsset("UIAtlas/here.spriteatlas", completed); });
    }
    void LetLoadsEnd() {
        Wait([](auto completed) { ResLoadHelper::LoadAsset("UIAtlas/late.spriteatlas", completed); });
        Frame();
    }
    std::string Shown() const { return image->sprite ? image->sprite->name : "nothing"; }

    Ref<Image> image = SceneObject::Create("image")->AddComponent<Image>();
};

TEST_F(Sprites, TheOneAskedForLastStays) {
    UIExtension::SetSprite(image, "late", "late");
    UIExtension::SetSprite(image, "here", "here", true);
    LetLoadsEnd();
    EXPECT_EQ(Shown(), "here");
    EXPECT_EQ(image->sceneObject->SizeDelta(), Vec2(8, 4));
    UIExtension::SetSprite(image, "late", "late");
    LetLoadsEnd();
    EXPECT_EQ(Shown(), "late");
    UIExtension::SetSprite(image, "unknown", "here");
    LetLoadsEnd();
    EXPECT_EQ(Shown(), "nothing");
}

TEST_F(Sprites, AnAtlasStaysAsLongAsOneOfItsSpritesIsShown) {
    const auto isThere = [] {
        return bool(AssetBundleManager::GetLoadedAssetBundle("uiatlas/late.spriteatlas.bundle"));
    };
    UIExtension::SetSprite(image, "late", "late");
    RunUntil([&] { return Shown() == "late"; });
    for (int i = 0; i < 100; ++i) Frame(1);
    EXPECT_TRUE(isThere());
    image->sprite = nullptr;
    for (int i = 0; i < 100; ++i) Frame(1);
    EXPECT_FALSE(isThere());
    UIExtension::SetSprite(image, "late", "late");
    RunUntil([&] { return Shown() == "late"; });
}

TEST_F(Sprites, TargetsMayBeGoneWhenTheyArrive) {
    UIExtension::SetSprite(image, "late", "late", true);
    UIExtension::SetSprite(nullptr, "late", "late");
    SceneObject::Destroy(image->sceneObject);
    LetLoadsEnd();
    EXPECT_EQ(CountLogged("callback of"), 0);
}

} // namespace
} // namespace GameFrame
