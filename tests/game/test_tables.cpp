#include "engine/content/web_request.h"
#include "engine/system/files.h"
#include "game/progress/config_lookups.h"
#include "game_test.h"
#include "presentation/lang/lang_type.h"
#include "sdk/tools/sdk_tool_manager.h"

#include <nlohmann/json.hpp>

namespace Velmira2 {
namespace {

using namespace GameFrame;

class Tables : public GameTest {
protected:
    // Every member is read and none goes by another name.
    template <class Row> void ExpectAsWritten(const ConfigTable<Row>& table) const {
        std::vector<Row> rows;
        for (auto& [id, row] : table) rows.push_back(row);
        const std::string name(Row::TypeInfo().Name());
        EXPECT_EQ(nlohmann::json::parse(PlatformJson::Write(rows)), nlohmann::json::parse(*TableText(name))["Datas"])
            << name;
    }
    void SetParameter(const std::string& name, const std::string& text) {
        host->answers["getOnlineConfigParams(Velmira2_" + name + ")"] = text;
    }
    static std::string CharacterNames() {
        std::string names;
        for (auto& [id, row] : ConfigMgr::Instance().dicCharacterModel) names += row.ModelName + " ";
        return names;
    }
};

TEST_F(Tables, TheGamesOwnAreReadWhole) {
    const auto& tables = ConfigMgr::Instance();
    const auto check = [this](auto&... all) { (ExpectAsWritten(all), ...); };
    check(tables.dicABTest, tables.dicMaterialScore, tables.dicScoreStandard, tables.dicScoreStar,
          tables.dicCharacterModel, tables.dicMakeupItem, tables.dicMakeupStepParam, tables.dicShop,
          tables.dicChristmasSystem, tables.dicPhotoBg, tables.dicBannerMoudleA, tables.dicBodyPartMixSystem,
          tables.dicWhiteList, tables.dicBlackList, tables.dicManicureItem, tables.dicDiyColor, tables.dicManicureStep,
          tables.dicProp, tables.dicParentRandomSystem, tables.dicAudioAttribute);
    EXPECT_EQ(CountLogged("表["), 0);
}

TEST_F(Tables, TheChannelChoosesTheVariant) {
    texts["MakeupItemBConfig"] = R"({"Datas":[{"ID":7,"UnlockCondition":[{"datas":[1,1003]}],"IsNewMaterial":true}]})";
    texts["BannerMoudleBConfig"] = R"({"Datas":[{"id":3,"condition":[{"datas":[3,2]}]}]})";
    const size_t own = ConfigMgr::Instance().dicMakeupItem.size();
    for (int channel : {0, 1, 5}) {
        host->answers["getAppChannelId"] = channel;
        Start();
        const auto* held = &ConfigMgr::Instance().dicMakeupItem.begin()->second;
        const int id = held->ID;
        ConfigMgr::Instance().InitChanelData();
        EXPECT_EQ(ConfigMgr::Instance().dicMakeupItem.size(), channel == 1 ? 1 : own);
        EXPECT_EQ(held->ID, id); // a screen's row outlives its table
    }
    host->answers["getAppChannelId"] = 1;
    Start();
    ConfigMgr::Instance().InitChanelData();
    const auto* item = ConfigMgr::Instance().dicMakeupItem.Get(7);
    EXPECT_EQ(item->UnlockCondition.at(0).datas, (std::vector{1, 1003}));
    EXPECT_TRUE(item->IsNewMaterial);
    EXPECT_EQ(ConfigMgr::Instance().dicBannerMoudleA.Get(3)->condition.at(0).datas, (std::vector{3, 2}));
}

TEST_F(Tables, OnlineParametersReplaceThem) {
    auto& tables = ConfigMgr::Instance();
    host->answers["getDeviceId"] = "device-1";
    SetParameter("ABTest", "no table");
    SetParameter("InsertAD", "[null]");
    SetParameter("ADWhiteList", R"([{"id":1,"UserName":["device-2","device-1"]}])");
    SetParameter("BlackList", R"([{"id":1},{"id":2,"BlackUserNameList":["device-1"]}])");
    tables.InitChanelData();
    EXPECT_EQ(tables.dicABTest.size(), 1u);
    EXPECT_NE(tables.dicABTest.Get(1)->CristmasActivityOpen, std::vector{1});
    EXPECT_TRUE(tables.IsUserInWhiteList());
    EXPECT_FALSE(tables.IsUserInBlackList()); // only the first row counts

    SetParameter("ABTest", R"(x[{"ID":1,"CristmasActivityOpen":[1]},{"ID":1}])");
    SetParameter("InsertAD", R"([{"id":4},{"id":2}])");
    tables.InitChanelData();
    EXPECT_EQ(tables.dicABTest.Get(1)->CristmasActivityOpen, std::vector{1});
    EXPECT_EQ(CountLogged("表[vrqm_prop]中有相同键(1)"), 1);
    EXPECT_EQ(tables.dicBannerMoudleA.begin()->first, 4);
}

// The content network is a folder here.
class Downloads : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        host->answers["getGameCDNDomainStatic"] = "file://" + Application::PersistentDataPath() + "/network";
    }
    static std::filesystem::path Network() {
        return Application::PersistentDataPath() + "/network/app-vy/Release/Velmira2/Android/Config/";
    }
    static std::filesystem::path Cache() { return AppSetting::PersistentDataPath() + "Velmira2/Config/"; }
    static std::string Row(int character, const char* id = "7") {
        return Format(R"({"ID":{0},"ModelIndex":{1},"ModelName":"Character_00{1}"})", id, character);
    }
    // Names of the characters after a start with this version.
    std::string StartWith(const std::string& version) {
        SetParameter("CharacterModel", version);
        Start();
        ConfigMgr::Instance().InitChanelData();
        while (WebRequest::IsBusy()) RunFrame(0.02);
        for (int frame = 0; frame < 3; ++frame) RunFrame(0.02);
        return CharacterNames();
    }
};

TEST_F(Downloads, TheLastGoodCopyStays) {
    const std::string own = CharacterNames();
    const std::string noTables[] = {"<html>",
                                    "[]",
                                    "[null]",
                                    R"({"errors":[{"message":"Log in"}]})",
                                    "[" + Row(1, "0") + "]",
                                    "[" + Row(9) + "]",
                                    R"([{"ID":1,"ModelIndex":1}])"};
    for (size_t i = 0; i < std::size(noTables); ++i) {
        Files::Write(Network() / Format("page{0}.bytes", i), noTables[i]);
    }
    Files::Write(Network() / "v1.bytes", "[" + Row(1) + "]");
    Files::Write(Network() / "v2.bytes", "[" + Row(2) + "," + Row(3) + "]");
    Files::Write(Application::PersistentDataPath() + "/outside.bytes", "[" + Row(3) + "]");

    EXPECT_EQ(StartWith(""), own);
    EXPECT_EQ(StartWith("missing"), own);
    EXPECT_EQ(StartWith("v1"), "Character_001 ");
    Texts versions{"", "missing", "../../../outside", "/etc/hostname", ".."};
    for (size_t i = 0; i < std::size(noTables); ++i) versions.push_back(Format("page{0}", i));
    for (auto& version : versions) {
        EXPECT_EQ(StartWith(version), "Character_001 ") << version;
        EXPECT_EQ(Files::Read(Cache() / "Velmira2_CharacterModel_Version.txt"), "v1") << version;
    }
    std::filesystem::remove_all(Network() / "v1.bytes");
    EXPECT_EQ(StartWith("v1"), "Character_001 "); // not asked for again

    EXPECT_EQ(StartWith("v2"), "Character_002 "); // the first of two rows with one id
    EXPECT_EQ(CountLogged("表[vrqm_prop]中有相同键(7)"), 1);
    EXPECT_FALSE(std::filesystem::exists(Cache() / "v1.bytes"));

    // A copy that never was a table goes, and is brought anew.
    Files::Write(Cache() / "v2.bytes", noTables[3]);
    EXPECT_EQ(StartWith(""), own);
    EXPECT_FALSE(std::filesystem::exists(Cache() / "v2.bytes"));
    EXPECT_EQ(StartWith("v2"), "Character_002 ");

    Files::Write(Cache() / "Velmira2_CharacterModel_Version.txt", "../../../outside");
    EXPECT_EQ(StartWith(""), own);
    VexSDK::SDKToolManager::Instance->IsDebugVer = true; // test builds keep to their own tables
    EXPECT_EQ(StartWith("v2"), own);
}

TEST_F(Tables, EveryTextStandsInEveryLanguage) {
    // What the program replaces in a text stands in its translations, too.
    const auto marks = [](const std::string& text) {
        return std::pair(text.find("{0}") != text.npos, std::ranges::count(text, '#'));
    };
    for (const std::string table :
         {"tables/LanguageConfig", "builtin/Config/GFLanguageConfig", "builtin/Config/HostTexts"}) {
        const auto file = nlohmann::json::parse(*Files::Read("content/" + table + ".json"));
        for (auto& row : file.is_array() ? file : file["Datas"]) {
            const bool isWhole = row.contains("en"); // the framework's own texts have fewer languages
            EXPECT_EQ(row.size(), isWhole ? 1u + GameFrame::LanguageCount : 21u) << row["id"];
            const std::string english = row[isWhole ? "en" : "EN"];
            for (auto& [language, text] : row.items()) {
                if (language == "id") continue;
                EXPECT_FALSE(text.get<std::string>().empty()) << row["id"] << " " << language;
                EXPECT_EQ(marks(text), marks(english)) << row["id"] << " " << language;
            }
        }
    }
}

TEST_F(Tables, CharactersHaveNeighbours) {
    const auto& characters = CharacterModelConfigManager::Instance();
    const struct { int character, previous, next; } cases[] = {{1, 4, 2}, {2, 1, 3}, {3, 2, 4}, {5, 4, 1}, {77, 4, 2}};
    for (auto& c : cases) {
        EXPECT_EQ(characters.GetPrevOrNextModelIndexByIndex(c.character, true), c.previous) << c.character;
        EXPECT_EQ(characters.GetPrevOrNextModelIndexByIndex(c.character, false), c.next) << c.character;
    }
    ConfigMgr::Instance().dicCharacterModel.Replace({});
    EXPECT_EQ(characters.GetPrevOrNextModelIndexByIndex(3, true), 3);
    EXPECT_EQ(characters.getLastestModelIndex(), 1);
}

TEST_F(Tables, ItemsOfAPackageAreFoundByTheirPlace) {
    texts["PropConfig"] = R"({"Datas":[
        {"id":1,"type":1,"PropParameter":[{"datas":[9]},{"datas":[2]},{"datas":[7]},{"datas":[3]}]},
        {"id":2,"type":6,"PropParameter":[{"datas":[9]},{"datas":[1]},{"datas":[1]},{"datas":[1]}]},
        {"id":3,"type":1,"PropParameter":[{"datas":[9]},{"datas":[4]}]},
        {"id":4,"type":1,"PropParameter":[{"datas":[9]},{"datas":[99]}]}]})";
    Start();
    const auto items = MakeupItemConfigManager::Instance().GetUnbuyMakeupItemListBuyType(PropType::Package);
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[0]->ID, 20703);
    EXPECT_EQ(items[1]->ID, 40703); // what the row leaves out is as before
    EXPECT_EQ(items[2], nullptr);
}

} // namespace
} // namespace Velmira2
