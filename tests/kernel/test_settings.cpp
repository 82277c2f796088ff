#include "kernel/saving/data_manager.h"
#include "kernel/saving/global_data.h"
#include "kernel/text/json.h"
#include "kernel/text/platform_json.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

class Settings : public KernelTest {
protected:
    static std::string File() { return GamePath::Instance().UserDataPath + "UserData.txt"; }
    static std::string Text() { return FileManager::Instance().ReadFileText(File()); }
    static void Restart() {
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
    }
};

TEST_F(Settings, OneEntryHasThreeSlots) {
    UserDataPrefs::SetInt("k", 1);
    EXPECT_FALSE(UserDataPrefs::HasKey("k")); // not loaded yet
    UserDataPrefs::OnInit();
    UserDataPrefs::SetInt("k", 5);
    UserDataPrefs::SetString("k", "a");
    EXPECT_EQ(UserDataPrefs::GetInt("k", 9), 5);
    EXPECT_EQ(UserDataPrefs::GetFloat("k", 2), 0);
    EXPECT_EQ(UserDataPrefs::GetInt("none", 7), 7);

    EXPECT_EQ(GlobalData::MusicGameVolume(), 1);
    EXPECT_EQ(GlobalData::LastShowEvaluateUIDay(), -1);
    GlobalData::SetIsSynLocalData(1);
    GlobalData::SetLoginUserID("77");
    EXPECT_EQ(GlobalData::IsSynLocalData(), 1);
    EXPECT_EQ(GlobalData::LoginUserID(), "77");
}

TEST_F(Settings, TheFileKeepsItsBytesAndIsWrittenWhenItChanged) {
    UserDataPrefs::OnInit();
    UserDataPrefs::SetFloat("MusicGameVolume", 0.5f);
    UserDataPrefs::OnSave();
    EXPECT_EQ(Text(), R"({"UserDataList":[{"Key":"MusicGameVolume","StrVar":null,"IntVar":0,"FloatVar":0.5}]})");
    FileManager::Instance().DeleteFile(File());
    UserDataPrefs::OnSave();
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(CountLogged("UserData数据没有发生变化，不存储"), 1);
}

TEST_F(Settings, AnyTextComesBack) {
    const std::string text = "a \"quoted\"\r\n C:\\new\\u1234 你";
    UserDataPrefs::OnInit();
    UserDataPrefs::SetString("text", text);
    UserDataPrefs::SetInt("number", -2147483647 - 1);
    UserDataPrefs::OnSave();
    EXPECT_NE(Text().find(R"("a \u0022quoted\u0022\u000d\u000a C:\new\u1234 你")"), std::string::npos);
    Restart();
    EXPECT_EQ(UserDataPrefs::GetString("text"), text);
    EXPECT_EQ(UserDataPrefs::GetInt("number"), -2147483647 - 1);
}

TEST_F(Settings, WhatCantBeReadIsSetAsideNotWrittenOver) {
    for (const std::string damaged : {"", "no json", R"({"UserDataList":[{"Key":"a","IntVar":"x"}]})",
                                      R"({"UserDataList":[{"Key":"a","IntVar":99999999999}]})"}) {
        FileManager::Instance().SaveFile(File(), damaged);
        Restart();
        EXPECT_FALSE(UserDataPrefs::HasKey("a"));
        UserDataPrefs::SetInt("b", 1);
        UserDataPrefs::OnSave();
        EXPECT_NE(Text(), damaged);
        EXPECT_EQ(FileManager::Instance().ReadFileText(File() + ".unreadable"), damaged);
        FileManager::Instance().DeleteFile(File() + ".unreadable");
    }
}

TEST_F(Settings, OneWrongBitCostsOneValueOrLeavesACopy) {
    UserDataPrefs::OnInit();
    for (const std::string key : {"a", "d", "g"}) UserDataPrefs::SetString(key, key);
    UserDataPrefs::OnSave();
    const std::string whole = Text();
    for (const char bit : {0x20, 0x01}) { // the first makes "}" of "]" and "{" of "["
        for (size_t i = 0; i < whole.size(); ++i) {
            std::string text = whole;
            text[i] ^= bit;
            FileManager::Instance().SaveFile(File(), text);
            Restart();
            int kept = 0;
            for (const std::string key : {"a", "d", "g"}) kept += UserDataPrefs::GetString(key) == key;
            EXPECT_TRUE(kept >= 2 || FileManager::Instance().ReadFileText(File() + ".unreadable") == text) << text;
            FileManager::Instance().DeleteFile(File() + ".unreadable");
        }
    }
    EXPECT_FALSE(Json::ToObject(std::string(20000, '[')));
    EXPECT_TRUE(Json::ToObject(std::string(100, '[')));
}

TEST_F(Settings, NoNameLeadsOutOfTheDataFolder) {
    auto& paths = GamePath::Instance();
    const struct {
        std::string game, user, folder;
    } cases[] = {{"Velmira2", "77", "Velmira2/77/"},
                 {"Velmira2", "../../../x", "Velmira2/"},
                 {"Other game 1", "guest-7", "Other game 1/guest-7/"},
                 {"..", "..", "Velmira2/"},
                 {"../../x", "", "Velmira2/"}};
    UserDataPrefs::OnInit();
    for (auto& c : cases) {
        AppSetting::SetMineGameName("Velmira2");
        AppSetting::SetMineGameName(c.game);
        GlobalData::SetLoginUserID(c.user);
        paths.FindMineGamePath();
        EXPECT_EQ(paths.MineGameDataPath, paths.RootPath + c.folder) << c.game << " " << c.user;
    }
}

TEST_F(Settings, TheReaderIsLenient) {
    struct Row {
        int number = 3;
        std::vector<float> list{7};
        std::string text;
        bool flag = false;
        OrderedMap<int, std::optional<std::string>> names;
        RECORD(Row, number, list, text, flag, names)
    };
    const auto row =
        Json::ToObject<Row>("{ \"number\": \"12\",\n \"list\":[1,null,2.5,], \"text\":4.50, \"flag\":tRuE");
    ASSERT_TRUE(row);
    EXPECT_EQ(row->number, 12);
    EXPECT_EQ(row->list, (std::vector<float>{1, 2.5f}));
    EXPECT_EQ(row->text, "4.5");
    EXPECT_TRUE(row->flag);
    EXPECT_EQ(Json::ToObject<Row>("{\"number\":null}")->number, 3);
    EXPECT_FALSE(Json::ToObject<Row>("{\"number\":1x}"));
    EXPECT_THROW(Json::ToObject<Row>("{\"list\":[\"1x\"]}"), std::exception);
    EXPECT_TRUE(Json::ToObject<Row>("{\"flag\":\"True\"}")->flag);
    EXPECT_EQ(Json::ToObject<Row>("{\"number\":\t4}")->number, 4);
    for (auto value : {"\"a\"", "{}", "[]", "true", "null"}) {
        EXPECT_FALSE(Json::ToObject("{\"a\":\t" + std::string(value) + "}")) << value;
    }

    const std::string names = R"("names":{7:"b",-1:"a"}})";
    auto named = *Json::ToObject<Row>("{" + names);
    named.names[3]; // nothing, which isn't written
    const std::string written = Json::ToJson(named);
    EXPECT_TRUE(written.ends_with(names)) << written;
    EXPECT_THROW(Json::ToJson(std::vector<std::optional<int>>{1, std::nullopt}), std::invalid_argument);
    const auto saved = PlatformJson::Write(*Json::ToObject<Row>("{" + names));
    EXPECT_EQ(PlatformJson::Read<Row>(saved).names.find(-1)->second, "a") << saved;

    const auto tree = Json::ToObject("{\"a\":[1, null, \"x\\\"], \"b\":true, \"a\":2, \"c\":nothing, \"d\":[]}");
    EXPECT_EQ(Json::ToJson(tree), "{\"a\":2,\"b\":true,\"c\":null,\"d\":[]}");
    EXPECT_EQ(tree->Get("a")->ToInt(), 2);
    const std::string quoted = R"({"a\u0022b":1})";
    EXPECT_EQ(Json::ToJson(Json::ToObject(quoted)), quoted);

    JsonData made{.Type = DataType::OBJECT};
    for (auto key : {"number", "text", "flag", "list"}) made.SetValue(key, std::make_shared<JsonData>());
    made.Get("number")->SetValue(0.5);
    made.Get("text")->SetValue("a");
    made.Get("flag")->SetValue(true);
    made.Get("list")->SetValue(std::vector{made.Get("number")});
    EXPECT_EQ(Json::ToJson(std::make_shared<JsonData>(made)), R"({"number":0.5,"text":"a","flag":true,"list":[0.5]})");
}

TEST_F(Settings, ANewDayIsToldOnce) {
    struct Calendar : SdkServices {
        int DaysByFirstLaunch() override { return 5; }
    } calendar;
    Install<SdkServices>(&calendar);
    UserDataPrefs::OnInit();
    GlobalData::SetDay(3);
    std::vector<int> days;
    MsgDispatcher::AddEventListener(GlobalEventType::GameEnterNewDay, [&](const Args& arguments) {
        for (auto& day : arguments) days.push_back(day.Or<int>());
    });
    GlobalData::CheckNewDay();
    GlobalData::CheckNewDay();
    EXPECT_EQ(days, (std::vector<int>{5, 3}));
}

} // namespace
} // namespace GameFrame
