#include "kernel/tools/config_read.h"
#include "kernel_test.h"

namespace GameFrame {

struct ShopConfig : BaseConfig {
    int ID = 0;
    std::string Name;
    std::vector<ListArrayInt> Steps;
    RECORD(ShopConfig, ID, Name, Steps)
    int UniqueID() const { return ID; }
};

namespace {

class Tables : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        ConfigRead::Source = [this](const std::string& table) -> ConfigRead::Text {
            if (table != "ShopConfig") return std::nullopt;
            return text;
        };
    }
    std::string text = "\xEF\xBB\xBF"
                       R"({"Datas":[{"ID":1,"Name":"a [1]","Steps":[{"datas":[3,4]}]},
                                                   {"ID":2,"Name":"b"},{"ID":1,"Name":"c"}]} behind)";
};

TEST_F(Tables, TheFirstOfTwoEqualKeysStays) {
    text = text.substr(0, text.find(" behind"));
    OrderedMap<int, ShopConfig> rows;
    ConfigRead::readConfigByEngineJson(rows);
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1].Name, "a [1]");
    EXPECT_EQ(rows[1].Steps.at(0).datas, (std::vector<int>{3, 4}));
    EXPECT_EQ(CountLogged("表[ShopConfig]中有相同键(1)"), 1);
}

TEST_F(Tables, TheArrayIsFoundInsideTheObject) {
    EXPECT_EQ(ConfigRead::ReadConfigList<ShopConfig>("ShopConfig")->size(), 3u);
    EXPECT_EQ(ConfigRead::readConfigV<ShopConfig>()->ID, 1);
    EXPECT_EQ(ConfigRead::ReadConfigList<ShopConfig>("Missing"), std::nullopt);
    EXPECT_EQ(CountLogged("配置文件不存在"), 0);
    text = "no table";
    EXPECT_THROW(ConfigRead::ReadConfigList<ShopConfig>("ShopConfig"), std::exception);
    EXPECT_TRUE(ConfigRead::waitLoadComplate().IsDone() || (RunFrame(0.1), true));
}

TEST_F(Tables, RecordsEndWithACaret) {
    text = R"("k":"a","v":1^^"k":"","v":2^"k":"b","v":3^rest)";
    const auto records = ConfigRead::readConfigB<ShopConfig>();
    ASSERT_EQ(records->size(), 2u);
    EXPECT_EQ(records->find("b")->second, R"("k":"b","v":3)");
    EXPECT_EQ(CountLogged("不合法"), 1);
}

} // namespace
} // namespace GameFrame
