#include "engine/system/preferences.h"
#include "kernel/kernel_test.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/lang/lang_module.h"
#include "zip_file.h"

namespace GameFrame {
namespace {

using enum ELangType;

class Language : public KernelTest {
protected:
    struct Host : SdkServices {
        int code = 0;
        int GetLocaleLanguageCode() override { return code; }
    };
    void SetUp() override {
        KernelTest::SetUp();
        Install<SdkServices>(&host);
        Preferences::Reload();
    }
    Host host;
};

TEST_F(Language, IsThePlayersElseTheDevicesIfTheBuildCarriesIt) {
    const int simplified = LibraryOf(ZH_CN), traditional = LibraryOf(ZH_TW), english = LibraryOf(EN);
    struct {
        int stored, code, library;
        ELangType appDefault, chosen;
    } cases[] = {
        {-1, 1, simplified | english, EN, ZH_CN},
        {-1, 0, simplified | english, ZH_CN, EN},
        {-1, 1, traditional | english, EN, ZH_TW}, // the nearest
        {-1, 1, english, EN, EN},
        {-1, 18, simplified, ZH_CN, ZH_CN}, // no language has this number
        {-1, 99, english, EN, EN},
        {-1, -1, english, EN, EN},
        {int(Ge), 1, english, EN, Ge},
        {LanguageCount, 1, simplified | english, EN, ZH_CN}, // stored by something that knows more languages
    };
    for (auto& c : cases) {
        c.stored == -1 ? Preferences::Delete("ELangType") : Preferences::SetInt("ELangType", c.stored);
        host.code = c.code;
        EXPECT_EQ(LangModule::GetAPPLangType(c.library, c.appDefault), c.chosen)
            << "stored " << c.stored << ", device " << c.code << ", library " << c.library;
    }
}

TEST_F(Language, TextsAreReadOnceTheTablesAreThere) {
    auto module = GameFrameEntry::GetModule<LangModule>();
    EXPECT_EQ(module->Get("hello"), "hello");
    ConfigRead::Source = [](const std::string& table) -> ConfigRead::Text {
        if (table == "LanguageConfig") return R"([{"id":"hello","en":"Hi\\n{0}!","zh_cn":"你好"}])";
        return R"([{"id":"logo","en":["logo_en","Title"]}])";
    };
    EXPECT_EQ(module->Get("hello", EN), "Hi\\n{0}!");
    EXPECT_EQ(module->GetFormat("hello", EN, "Ann"), "Hi\nAnn!");
    EXPECT_EQ(module->Get("hello", Fr), "");
    EXPECT_EQ(module->Get("hello", ELangType(LanguageCount)), "hello");
    EXPECT_THAT(module->GetImageData("logo", EN), testing::ElementsAre("logo_en", "Title"));
    EXPECT_THAT(module->GetImageData("logo", Fr), testing::ElementsAre("", ""));
}

TEST_F(Language, TheFrameworksTextsFallBackToEnglish) {
    const auto content = Application::Get().persistentData / "content";
    Files::Write(content / "builtin.zip", Zip({{"Config/GFLanguageConfig.json",
                                                R"([{"id":"hello","EN":"Hello","RU":"Привет","Ge":"Hallo","Th":"สวัสดี",
        "Ni":"Hoi"},{"id":"hello","EN":"Hello again"}])"}}));
    const auto before = std::exchange(Application::Get().content, content);
    // The table's columns that nobody reads yet, and languages that it lacks; a cell that is empty stays so.
    const std::pair<ELangType, const char*> texts[] = {{RU, "Привет"}, {Ge, "Hallo"}, {Fr, ""},     {Th, "Hello"},
                                                       {Nl, "Hello"},  {AR, "Hello"}, {Cs, "Hello"}};
    for (auto& [language, text] : texts) EXPECT_EQ(GameFrameLang::Get("hello", language), text);
    EXPECT_EQ(GameFrameLang::Get("nothing", RU), "nothing");
    const auto chosen = std::exchange(LangModule::LangTypeStatic, RU);
    EXPECT_EQ(GameFrameLang::Get("hello"), "Привет");
    EXPECT_EQ(GameFrameLang::Get(GameFrameLangKey::IapBuySuc), "payment successful");
    EXPECT_EQ(GameFrameLang::Get(GameFrameLangKey::AntiAddictionTips), "");
    EXPECT_EQ(GameFrameLang::Get(GameFrameLangKey(18)), "");
    LangModule::LangTypeStatic = KO;
    EXPECT_EQ(GameFrameLang::Get(GameFrameLangKey::IapBuySuc), "결제 성공");
    LangModule::LangTypeStatic = chosen;
    Application::Get().content = before;
}

} // namespace
} // namespace GameFrame
