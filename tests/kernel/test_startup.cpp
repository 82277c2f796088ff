#include "frames.h"
#include "kernel/application/game_start_entry.h"
#include "kernel/application/mine_game_logic_module.h"
#include "kernel/events/update_manager.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/keyword_encryption.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel_test.h"

namespace GameFrame {

namespace {
Texts steps;
}

// The modules of the layers above, as far as the start needs them.
struct UpperModule : GameFrameModule {
    void OnModuleInit(const Args&) override {
        steps.push_back(std::string(GetType().Name()));
        CompleteInit();
    }
    void OnModuleStart() override {}
    void OnModuleUpdate(float, float) override {}
    void OnModuleShutdown() override {}
};
#define UPPER_MODULE(name)                                                                                             \
    struct name : UpperModule {                                                                                        \
        TYPE(name, GameFrameModule)                                                                                    \
    };
UPPER_MODULE(VersionMondule)
UPPER_MODULE(AssetbundleModule)
UPPER_MODULE(ResourcesModule)
UPPER_MODULE(UIModule)
UPPER_MODULE(LangModule)
UPPER_MODULE(EffectModule)
UPPER_MODULE(ObjectPoolManager)

class SmallGame : public IGameStart {
public:
    TYPE(SmallGame, IGameStart)
    void InitConfig(Ptr<Counted>) override {
        steps.push_back("tables");
        InitConfigOver();
    }
    void RegisterLogicCtr() override { steps.push_back("controllers"); }
    void StartGame() override { steps.push_back("play"); }
};

namespace {

class Startup : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        content = Application::PersistentDataPath() + "/content";
        Application::Get().content = content;
        steps.clear();
    }
    // Whether the routine comes to its end.
    static bool Ends(Routine routine) {
        auto run = UpdateManager::Instance()->StartRoutine(std::move(routine));
        return RunFramesUntil([&] { return run.IsDone(); });
    }
    std::string content;
};

TEST_F(Startup, GoesOnWithoutAReadableKeywordMap) {
    const std::string file = content + "/Android/buildpackege";
    EXPECT_TRUE(Ends(KeywordEncryption::LoadKeywordMap())); // none
    FileManager::Instance().SaveFile(file, "damaged");
    EXPECT_TRUE(Ends(KeywordEncryption::LoadKeywordMap()));
    EXPECT_EQ(CountLogged("关键字："), 2);
    EXPECT_EQ(KeywordEncryption::GetValue("plain"), "plain");

    LocalDataCipher::EncryptTextToFile(file, "plain|build \r\nplain|other\n spaced|x\na|b|c\n\nalone");
    EXPECT_TRUE(Ends(KeywordEncryption::LoadKeywordMap()));
    EXPECT_EQ(KeywordEncryption::GetValue("plain"), "build");
    EXPECT_EQ(KeywordEncryption::GetValue("spaced"), "spaced");
    EXPECT_EQ(KeywordEncryption::GetValue("a"), "a");
}

TEST_F(Startup, GoesOnWithoutReadableProjectSettings) {
    FileManager::Instance().SaveFile(content + "/ProjectSetting.json", "{\"langLibrary\":");
    EXPECT_TRUE(Ends(AppSetting::LoadProjectSetting()));
    EXPECT_FALSE(AppSetting::PSetting);
    EXPECT_EQ(CountLogged("工程设置："), 1);

    const std::tuple<int, int, bool> cases[] = {{-1, 0, true},     {32766, 14, true}, {0, 0, false}, {-2, 0, false},
                                                {32767, 0, false}, {1, 15, false},    {1, -1, false}};
    for (auto& [library, language, isValid] : cases) {
        EXPECT_EQ((ProjectSetting{library, language}.VerifyLangValue()), isValid) << library << " " << language;
    }
}

TEST_F(Startup, BringsTheGameUpStepByStepAndSavesWhenFocusIsLost) {
    GameStartEntry::LoadConfigBundle = [](auto loaded) { loaded(nullptr); };
    auto object = SceneObject::CreateHeld("start");
    object->AddComponent<SmallGame>();
    object->AddComponent<GameStartEntry>()->AppName = "Velmira2";
    object->Release();
    EXPECT_EQ(steps, (Texts{"VersionMondule", "AssetbundleModule", "ResourcesModule", "UIModule", "LangModule",
                            "EffectModule", "ObjectPoolManager", "tables", "controllers", "play"}));
    const std::string file = GamePath::Instance().UserDataPath + "UserData.txt";
    World::Get().Focus(false);
    EXPECT_FALSE(FileManager::Instance().IsFileExists(file)); // play isn't under way
    World::Get().Focus(true);
    GameStartEntry::EnterGame = true;
    World::Get().Focus(false);
    EXPECT_TRUE(FileManager::Instance().IsFileExists(file));
    World::Get().Focus(true);

    MsgDispatcher::SendMessage(GlobalEventType::ExitGame);
    EXPECT_FALSE(object);
    EXPECT_FALSE(GameStartEntry::EnterGame);
    EXPECT_FALSE(MsgDispatcher::HasEventListener(GlobalEventType::ExitGame));
}

} // namespace
} // namespace GameFrame
