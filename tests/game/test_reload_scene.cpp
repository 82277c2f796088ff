#include "game/start/game_frame_load.h"
#include "kernel/saving/global_data.h"
#include "resources/resources_test.h"
#include "sdk/sdk_test.h"

namespace GameFrame {
namespace {

class ReloadScene : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        host = VexSDK::RecordingHost::Install();
        StoreLists();
        std::ofstream(content / "builtin.zip", std::ios::binary)
            << Zip({{"scenes/MineGameMain.scene", R"(<scene><node name="Game"/></scene>)"}});
    }
    void TearDown() override {
        GlobalData::MineAppName = "-1";
        ResourcesTest::TearDown();
        Host::Install(nullptr);
    }
    static void Enter() {
        SceneObject::Create("load")->AddComponent<GameFrameLoad>();
        RunFrame(0.1);
    }
    VexSDK::RecordingHost* host = nullptr;
};

TEST_F(ReloadScene, WaitsForTheHostToNameAGameOnlyOnce) {
    Enter();
    EXPECT_TRUE(host->Take("showUnionGame").empty());
    Host::Post("showEngineGame", R"({"gameName":"Velmira2"})");
    RunUntil([&] { return CountLogged("模块Initialize完成") == 1; });
    EXPECT_EQ(AppSetting::MineGameName(), "Velmira2");
    EXPECT_TRUE(GameFrameEntry::IsStarted);
    RunUntil([] { return bool(SceneObject::Find("Game")); });

    GlobalData::MineAppName = "-1";
    Enter();
    EXPECT_EQ(host->Take("showUnionGame").size(), 1u);
    EXPECT_FALSE(GameFrameEntry::HaveModule<ResourcesModule>());
}

TEST_F(ReloadScene, AGameThatWasRunningHandsOverAtOnce) {
    GameFrameEntry::IsStarted = true;
    Enter();
    EXPECT_EQ(host->Take("showUnionGame").size(), 1u);
}

} // namespace
} // namespace GameFrame
