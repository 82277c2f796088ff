#include "kernel/text/string_tools.h"
#include "kernel/time/time_helper.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/utils.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

using testing::Optional;

TEST(Texts, NumbersHaveFewDigitsAndALateExponent) {
    const std::pair<float, const char*> floats[] = {
        {0.5f, "0.5"},
        {0.1f, "0.1"},
        {-2, "-2"},
        {1e-5f, "0.00001"},
        {1e-6f, "1E-06"},
        {1234567, "1234567"},
        {12345678, "1.234568E+07"},
        {-0.000012f, "-0.000012"},
        {1 / 3.0f, "0.3333333"},
        {1e20f, "1E+20"},
        {INFINITY, "Infinity"},
        {0, "0"},
    };
    for (auto& [number, text] : floats) EXPECT_EQ(NumberText(number), text);
    EXPECT_EQ(NumberText(0.1), "0.1");
    EXPECT_EQ(NumberText(123456789012345.0), "123456789012345");
    EXPECT_EQ(NumberText(1234567890123456.0), "1.23456789012346E+15");
}

TEST(Texts, PathPartsFollowTheirOldRules) {
    using namespace FilePathHelper;
    EXPECT_THAT(GetExName("dir/archive.tar.gz"), Optional(std::string("gz")));
    EXPECT_THAT(GetExName("dir/abc"), Optional(std::string("c")));
    EXPECT_THAT(GetExName("x/ab/c"), Optional(std::string("c")));
    EXPECT_EQ(GetExName("dir/ab"), std::nullopt);
    EXPECT_EQ(FilePathHelper::RemoveExName("name.tar.gz"), "name");
    EXPECT_THAT(GetFileName("a/b/c.txt"), Optional(std::string("c.txt")));
    EXPECT_THAT(GetTableName("x\\tbl.json"), Optional(std::string("tbl")));

    EXPECT_THAT(StringTools::GetExName("archive.tar.gz"), Optional(std::string("gz")));
    EXPECT_EQ(StringTools::RemoveExName("archive.tar.gz"), "archive.tar");
    EXPECT_EQ(StringTools::RemoveExName(".hidden"), ".hidden");
}

TEST(Texts, ToolsHandleTheirEdges) {
    EXPECT_EQ(StringTools::SplitStr("a||b|", '|'), (Texts{"a", "", "b", ""}));
    EXPECT_THAT(StringTools::Split("a,b,,c", ","), Optional(Texts{"a", "b", "", "c"}));
    EXPECT_THAT(StringTools::Replace("a.b", "(a)\\.", "$1\\n$"), Optional(std::string("a\\n$b")));
    EXPECT_EQ(StringTools::Format("{0}{0} {5}", {"a", "b", "c", "d", "e", "f"}), "aa {5}");
    EXPECT_EQ(StringTools::SubstringIndexOf("a.b.c", '.', 0), "a");
    EXPECT_EQ(StringTools::SubstringIndexOf("a.b.c", '.', 5), "a.b");
    for (auto* text : {"-12", "3.", "3.25"}) EXPECT_TRUE(StringTools::IsNumber(text)) << text;
    for (auto* text : {"+1", ".5", "1e3", "", "-"}) EXPECT_FALSE(StringTools::IsNumber(text)) << text;
    EXPECT_TRUE(StringTools::isNeedUpdata("1.2.10", "1.2.9"));
    EXPECT_FALSE(StringTools::isNeedUpdata("1.2", "1.2.0"));
    EXPECT_ANY_THROW(StringTools::isNeedUpdata("1.2b", "1.2"));
    EXPECT_EQ(StringTools::String2Unicodes("A你"), (std::vector<int>{65, 0x4F60}));
    EXPECT_EQ(StringTools::Encode("你", "UTF-16LE"), "\x60\x4F");
}

TEST(Texts, DurationsReadAsCountdowns) {
    EXPECT_EQ(TimeHelper::ToHHMMSS(90000), "25:00:00");
    EXPECT_EQ(TimeHelper::ToDDHHMMSS(3725), "01h02m05s");
    EXPECT_EQ(TimeHelper::ToDDHHMMSS(90061), "1d01h01m");
    EXPECT_EQ(TimeHelper::MSecondToString(59999), "59.999");
    EXPECT_EQ(TimeHelper::MSecondToString(65123), "1:05.123");
    EXPECT_EQ(TimeHelper::ToTimestampLong(LocalTime(std::chrono::milliseconds(8 * 3600000 + 1500))), 1500);
    EXPECT_EQ(Utils::Float(1.234), 1.23f);
    EXPECT_EQ(Utils::Int(2.5), 2);
}

class TaggedLog : public KernelTest {
protected:
    void TearDown() override {
        CLog::IsShowLog = true;
        CLog::ActiveTags = 16777215;
        KernelTest::TearDown();
    }
};

TEST_F(TaggedLog, LinesCarryTimeFrameTagAndColour) {
    CLog::SetMainThread();
    CLog::FrameworkLog("text", nullptr, 0.5f, true);
    CLog::NetLog("text");
    CLog::PermissionLog("p");
    CLog::Sys("s");
    const std::string at = "[" + TimeHelper::ToSDKNotificationformat(Time::Local()).substr(11) + ":00:000-" +
                           std::to_string(Time::Frame()) + "]";
    EXPECT_EQ(log, (Texts{at + "<color=#F1EB0C>[GFDefault:] </color>text, null, 0.5, True",
                          at + "<color=#D95BA5>[NetWork:]text</color>",
                          at + "<color=#F1EB0C>[AssetBundles, Audio, Config, Download:] </color>p",
                          "<color=#FF8000>[SYS:]s</color>"}));
}

TEST_F(TaggedLog, GatesStopOrdinaryLinesAndWarningsNeverErrors) {
    CLog::Log(LogTAG::AssetBundlesDetailed, "detail");
    CLog::ActiveLogTag(LogTAG(7)); // Download is missing
    CLog::PermissionLog("p");
    EXPECT_EQ(log, Texts());
    CLog::IsShowLog = false;
    CLog::Warning("w");
    CLog::Error("e");
    ASSERT_EQ(log.size(), 1u);
    EXPECT_TRUE(log[0].ends_with("]e"));
}

} // namespace
} // namespace GameFrame
