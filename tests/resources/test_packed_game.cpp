// The packer's small test content, loaded as the game loads its own.

#include "engine/drawing/graphic.h"
#include "resources/bundles/load_helper.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/package/res_load_group.h"
#include "resources_test.h"

namespace GameFrame {
namespace {

using testing::HasSubstr;

class PackedGame : public ResourcesTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        AppSetting::IsReleaseAB = true;
        const auto pack = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "pack";
        const std::string command = "'" + pack.string() + "'" + GetParam() + " tests/pack/content " + content.string();
        ASSERT_EQ(std::system(command.c_str()), 0);
        Start();
    }
    void TearDown() override {
        ResourcesTest::TearDown();
        AppSetting::IsReleaseAB = false;
    }
    template <class T> static T Wait(Task<T> task) {
        RunUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    using ResourcesTest::Wait;
};

TEST_P(PackedGame, AssetsComeWithAllTheyDependOn) {
    auto tables = Wait([](auto done) { ResLoadHelper::LoadAsset("data/config", done); });
    EXPECT_THAT(tables->LoadAsset<TextAsset>("BannerMoudleAConfig")->text, HasSubstr("Datas"));

    auto menu = Wait([](auto done) { ResLoadHelper::LoadPrefabOri("UI/Main/MenuUI", done); })->Instantiate(false);
    EXPECT_EQ(menu->name, "MenuUI");
    EXPECT_FALSE(menu->IsActive());
    EXPECT_EQ(menu->GetComponent<RawImage>()->texture->Height(), 200);
    EXPECT_GT(menu->ChildAt("BtnPlay")->GetComponent<Image>()->sprite->texture->Width(), 0);

    auto wall = Wait([](auto done) { ResLoadHelper::LoadTexture("UI/Wall.png", done); });
    EXPECT_EQ(wall->LoadSprite()->rect, (Rect{0, 0, 100, 200}));
    EXPECT_TRUE(Wait([](auto done) { ResLoadHelper::LoadPrefab("Toy", done); })->Instantiate());

    std::vector<float> progress;
    EXPECT_FALSE(Wait([&](auto done) {
        ResLoadHelper::LoadScene("Room", done, false, [&](float value) {
            progress.push_back(value);
            throw std::runtime_error("a fault of the listener");
        });
    }));
    EXPECT_EQ(progress.back(), 1);
    EXPECT_TRUE(SceneObject::Find("Light"));
}

TEST_P(PackedGame, TasksAnswerWithTheAsset) {
    auto sprite = Wait(LoadHelper::LoadSprite("UI/Wall"));
    EXPECT_EQ(sprite->pivot, Vec2());
    EXPECT_EQ(sprite->rect, (Rect{0, 0, 100, 200}));
    EXPECT_EQ(Wait(LoadHelper::LoadSprite("UI/Wall")), sprite);
    EXPECT_TRUE(Wait(LoadHelper::LoadSpriteForAll("Textures/UI/Wall.png")));
    EXPECT_TRUE(Wait(LoadHelper::LoadSound("audio/once/Tick.ogg")));
    EXPECT_TRUE(Wait(ResLoadHelper::LoadSpriteAtlasAsync("common"))->GetSprite("star"));
    EXPECT_EQ(Wait(LoadHelper::LoadPrefab("Toy"))->name, "Toy");
    EXPECT_EQ(Wait(LoadHelper::LoadTexture2DForAtlas("common", "star"))->Width(), 64);

    EXPECT_FALSE(Wait(LoadHelper::LoadTexture("UI/Sea")));
    EXPECT_THROW(Wait(LoadHelper::LoadSprite("UI/Sea")), std::runtime_error);
    EXPECT_THROW(Wait(LoadHelper::LoadPrefab("Sea")), std::invalid_argument);
    EXPECT_THROW(Wait(LoadHelper::LoadScene("Sea")), std::runtime_error);
    EXPECT_EQ(CountLogged("加载资源失败:textures/ui/sea.png.bundle  AssName:Sea"), 2);

    // What is known answers within the call.
    std::vector<int> numbers;
    auto number = [&](int id) { numbers.push_back(id); };
    LoadHelper::LoadPrefab(
        "Toy", [&](int id, Ref<SceneObject>) { numbers.push_back(id); }, number);
    ASSERT_EQ(numbers.size(), 2u);
    EXPECT_EQ(numbers[0], numbers[1]);
}

TEST_P(PackedGame, GroupTellsItsProgress) {
    std::vector<float> progress;
    auto group = New<ResLoadGroup>([&](float value) {
        progress.push_back(value);
        if (value == 1) GameFrameEntry::GetModule<ResourcesModule>()->UnloadUnusedBundle("data/config");
    });
    for (auto path : {"Textures/UI/Wall.png", "textures/ui/wall.png", "data/config", "data/none"}) {
        group->AddResLoad(path);
    }
    Wait(group->WaiteComplete());
    EXPECT_EQ(progress.size(), 3u);
    EXPECT_EQ(progress.back(), 1);
    const auto waiting = group->WaiteComplete(); // for the one that is gone
    EXPECT_FALSE(waiting.IsDone());
    ResLoadHelper::LoadAsset("data/config", nullptr);
    Wait(waiting);
    EXPECT_TRUE(New<ResLoadGroup>()->WaiteComplete().IsDone());
}

INSTANTIATE_TEST_SUITE_P(Bundles, PackedGame, testing::Values("", " --cipher"),
                         [](auto& options) { return *options.param ? "Enciphered" : "Plain"; });

} // namespace
} // namespace GameFrame
