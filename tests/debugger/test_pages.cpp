#include "debugger_test.h"

#include "debugger/information/input_pages.h"
#include "debugger/information/machine_pages.h"
#include "debugger/information/program_pages.h"
#include "debugger/memory/runtime_memory_information_window.h"
#include "debugger/memory/runtime_memory_summary_window.h"
#include "engine/drawing/texture.h"
#include "engine/widgets/sensors.h"
#include "kernel/tools/utils.h"

namespace CommonGameModule::Debugger {
namespace {

using testing::ElementsAre, testing::HasSubstr;

class Pages : public DebuggerTest {
protected:
    void SetUp() override {
        DebuggerTest::SetUp();
        dpi = std::exchange(Utility::Converter::ScreenDpi, 96);
    }
    void TearDown() override {
        Utility::Converter::ScreenDpi = dpi;
        Sensors::Get() = {};
        DebuggerTest::TearDown();
    }
    static std::string Value(const std::vector<InformationSection>& sections, const std::string& title) {
        for (auto& section : sections) {
            for (auto& row : section.rows) {
                if (row.title == title) return row.value;
            }
        }
        return "no such row";
    }
    static std::string Value(const InformationWindow& page, const std::string& title) {
        return Value(page.Sections(), title);
    }

private:
    float dpi = 0;
};

// Pages

Texts PathsBelow(DebuggerSystem& host, const std::string& path) {
    const auto group = host.GetDebuggerWindow(path).As<DebuggerWindowGroup>();
    if (!group) return {path};
    Texts all;
    for (auto& name : group->GetDebuggerWindowNames()) {
        for (auto& below : PathsBelow(host, path + "/" + name)) all.push_back(below);
    }
    return all;
}

TEST_F(Pages, AllOfThemDrawAtEveryScaleAndInAnEmptyProgram) {
    const auto host = Start();
    host->ShowFullWindow = true;
    Texts paths;
    for (auto* name : {"游戏日志", "Information", "Profiler", "Other"}) {
        for (auto& path : PathsBelow(*host, name)) paths.push_back(path);
    }
    EXPECT_EQ(paths.size(), 30u);
    for (float scale : {0.5f, 1.0f, 4.0f}) {
        host->WindowScale = scale;
        for (auto& path : paths) {
            ASSERT_TRUE(host->SelectDebuggerWindow(path)) << path;
            Frames(2);
        }
    }
    EXPECT_EQ(CountLogged("a page of the debugger"), 0);
}

TEST_F(Pages, NoRowInventsWhatNobodyTells) {
    const auto system = SystemInformationWindow::Sections(Machine{});
    for (auto* title : {"Device Unique ID", "Device Model", "Processor Frequency", "Battery Status", "Battery Level"})
        EXPECT_EQ(Value(system, title), "Unavailable") << title;
    const auto screen = ScreenInformationWindow::Sections(Display{});
    EXPECT_EQ(Value(screen, "Screen DPI"), "Unavailable");
    EXPECT_EQ(Value(screen, "Support Resolutions"), "Unavailable");
    EXPECT_EQ(Value(screen, "Screen Width"), "720 px / 7.50 in / 19.05 cm");
    const auto graphics = GraphicsInformationWindow::Sections(GraphicsCard{});
    EXPECT_EQ(graphics[0].rows.size(), 46u);
    EXPECT_EQ(Value(graphics, "Shader Level"), "Unavailable");
    EXPECT_EQ(Value(graphics, "Supports Compute Shader"), "False");
    EXPECT_EQ(Value(EnvironmentInformationWindow(), "Game Identifier"), "Unavailable");
    EXPECT_EQ(Value(EnvironmentInformationWindow(), "Internet Reachability"), "Not Reachable");
}

TEST_F(Pages, ShowWhatTheMachineTells) {
    EXPECT_EQ(SystemInformationWindow::GetBatteryLevelText(0), "0%");
    EXPECT_EQ(SystemInformationWindow::GetBatteryLevelText(1), "100%");
    const Display display{.current = DisplayMode{1080, 1920, 60}, .modes = {{1080, 1920, 60}, {720, 1280, 59}}};
    EXPECT_EQ(Value(ScreenInformationWindow::Sections(display), "Support Resolutions"),
              "1080 x 1920 @ 60Hz; 720 x 1280 @ 59Hz");
    const auto graphics = GraphicsInformationWindow::Sections(
        {.major = 3, .minor = 1, .extensions = {"GL_EXT_copy_image", "GL_EXT_texture_mirror_clamp_to_edge"}});
    EXPECT_EQ(Value(graphics, "Shader Level"), "Shader Model 3.1");
    EXPECT_EQ(Value(graphics, "Copy Texture Support"), "Full");
    EXPECT_EQ(Value(graphics, "Supports Texture Wrap Mirror Once"), "1");
    EXPECT_EQ(Value(graphics, "Supports Cubemap Array Textures"), "False");
    for (auto& [scale, text] : {std::pair(0.0f, "0 [Pause]"),
                                {-1.0f, "-1 [Pause]"},
                                {0.5f, "0.5 [Slower]"},
                                {1.0f, "1 [Normal]"},
                                {2.0f, "2 [Faster]"}})
        EXPECT_EQ(TimeInformationWindow::GetTimeScaleText(scale), text);
}

TEST_F(Pages, InputShowsFingersAndTheSensorsOfADeviceThatHasSome) {
    EXPECT_EQ(Value(InputTouchInformationWindow(), "Touches"), "");
    Input::FingerDown(0, {10, 20});
    Input::FingerDown(1, {30, 40.5f});
    Frames(1);
    EXPECT_EQ(Value(InputTouchInformationWindow(), "Touches"),
              "10, 20, 0, 0, 10, 20, 1, Began; 30, 40.5, 0, 0, 30, 40.5, 1, Began");

    auto& sensors = Sensors::Get();
    for (auto* sensor :
         {static_cast<Sensors::Switch*>(&sensors.gyroscope), static_cast<Sensors::Switch*>(&sensors.compass)})
        sensor->Enable(true);
    sensors.location.Start();
    EXPECT_EQ(Value(InputGyroscopeInformationWindow(), "Enabled"), "False");
    EXPECT_EQ(Value(InputLocationInformationWindow(), "Status"), "Failed");
    EXPECT_EQ(Value(InputLocationInformationWindow(), "Latitude"), "no such row");
    sensors.gyroscope.isThere = true;
    sensors.gyroscope.gravity = {0, -9.5f, 0};
    sensors.location.status = Sensors::Status::Running;
    sensors.location.latitude = 48.25f;
    EXPECT_EQ(Value(InputGyroscopeInformationWindow(), "Gravity"), "0, -9.5, 0");
    EXPECT_EQ(Value(InputLocationInformationWindow(), "Latitude"), "48.25");
}

// Memory

TEST_F(Pages, AMemorySampleIsSortedAndMarksWhatMayBeDoubled) {
    auto text = [](const char* name, size_t size) {
        auto made = New<TextAsset>();
        made->name = name;
        made->text = std::string(size, 'x');
        return made;
    };
    const std::vector texts{text("small", 1),  text("twice", 64), text("large", 128),
                            text("twice", 64), text("twice", 64), text("Other", 64)};
    auto page = RuntimeMemoryInformationWindow::Of<TextAsset>();
    page->TakeSample();
    Texts names;
    for (auto& record : page->Records()) names.push_back(record.Name + (record.Highlight ? "!" : ""));
    EXPECT_THAT(names, ElementsAre("large", "Other", "twice", "twice!", "twice!", "small"));
    EXPECT_THAT(page->Summary(), testing::StartsWith("6 TextAssets ("));
    EXPECT_THAT(page->Summary(), HasSubstr("while 2 TextAssets ("));

    RuntimeMemorySummaryWindow summary;
    summary.TakeSample();
    const auto found = std::ranges::find(summary.Records(), "TextAsset", &RuntimeMemorySummaryWindow::TypeRecord::Name);
    ASSERT_NE(found, summary.Records().end());
    EXPECT_EQ(found->Count, 6);
    EXPECT_EQ(found->Size, int64_t(6 * sizeof(TextAsset) + 1 + 4 * 64 + 128));
}

struct Bytes : ScrollableDebuggerWindowBase {
    using ScrollableDebuggerWindowBase::FormatByteLength;
};

TEST(Bytes, ReadInTheLargestUnitThatFits) {
    const std::pair<int64_t, const char*> cases[] = {
        {-5, "-5 Bytes"},       {1023, "1023 Bytes"},   {1536, "1.50 KB"},     {1 << 20, "1.00 MB"},
        {5LL << 30, "5.00 GB"}, {3LL << 49, "1.50 PB"}, {1LL << 62, "4.00 EB"}};
    for (auto& [bytes, text] : cases) EXPECT_EQ(Bytes::FormatByteLength(bytes), text);
}

// Layout of the debugger's own windows

TEST_F(Pages, TheLayoutIsKeptWhileItsPageIsSelectedAndNobodyDrags) {
    auto host = Start();
    host->ShowFullWindow = true;
    host->SelectDebuggerWindow("Other/Settings");
    Frames(2);
    EXPECT_FALSE(Preferences::Has("Debugger.Window.X"));
    Drag({300, 30}, {320, 130}, false);
    EXPECT_FALSE(Preferences::Has("Debugger.Window.X")) << "the finger is still down";
    Input::FingerUp(0, At({320, 130}));
    Frames(2);
    EXPECT_EQ(Preferences::GetFloat("Debugger.Window.X"), 30);
    host->WindowScale = 1.25f;
    Frames(1);

    SceneObject::Destroy(host->sceneObject);
    Frames(1);
    Preferences::Reload();
    host = Start();
    EXPECT_EQ(host->WindowRect, (Rect{30, 110, 640, 600}));
    EXPECT_EQ(host->WindowScale, 1.25f);
    host->ResetLayout();
    EXPECT_EQ(host->WindowRect, DebuggerSystem::DefaultWindowRect);
}

// A new scale moves the slider away below the finger.
TEST_F(Pages, TheScaleSliderCountsWhenTheFingerLifts) {
    const auto host = Start();
    host->ShowFullWindow = true;
    host->SelectDebuggerWindow("Other/Settings");
    Frames(2);
    const Vec2 slider = At({400, 372});
    Input::FingerDown(0, slider);
    Frames(20);
    EXPECT_EQ(host->WindowScale, 1);
    Input::FingerUp(0, slider);
    Frames(1);
    const float chosen = host->WindowScale;
    EXPECT_GT(chosen, 1.5f);
    Frames(5);
    EXPECT_EQ(host->WindowScale, chosen);
}

} // namespace
} // namespace CommonGameModule::Debugger
