#include "game/game_frame_load.h"
#include "kernel/global_data.h"
#include "kernel/services.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

class ReloadScene : public ResourcesTest {
protected:
    struct Host : SdkServices {
        std::function<void(const std::string&)> startGame;
        int collectionsShown = 0;
        void AdddStartGameAction(std::function<void(const std::string&)> action) override { startGame = action; }
        void ShowUnionGame(int, const std::string&) override { ++collectionsShown; }
    };
    void SetUp() override {
        ResourcesTest::SetUp();
        before = &Services::Sdk();
        Services::Install<SdkServices>(&host);
        StoreLists();
    }
    void TearDown() override {
        GlobalData::MineAppName = "-1";
        Services::Install(before);
        ResourcesTest::TearDown();
    }
    static void Enter() {
        SceneObject::Create("load")->AddComponent<GameFrameLoad>();
        RunFrame(0.1);
    }

    Host host;
    SdkServices* before = nullptr;
};

TEST_F(ReloadScene, WaitsForTheHostToNameAGameOnlyOnce) {
    Enter();
    EXPECT_EQ(host.collectionsShown, 0);
    host.startGame("Velmira2");
    RunUntil([&] { return CountLogged("模块Initialize完成") == 1; });
    EXPECT_EQ(AppSetting::MineGameName(), "Velmira2");
    EXPECT_TRUE(GameFrameEntry::IsStarted);

    GlobalData::MineAppName = "-1";
    Enter();
    EXPECT_EQ(host.collectionsShown, 1);
    EXPECT_FALSE(GameFrameEntry::HaveModule<ResourcesModule>());
}

} // namespace
} // namespace GameFrame
